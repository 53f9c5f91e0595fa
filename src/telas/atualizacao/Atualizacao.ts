/** Tells whether the company's server knows a newer version of the app, or demands one, and leads to the app store. */

import { Browser } from '@/base/aparelho/Browser'
import { Network } from '@/base/aparelho/Network'
import { Log } from '@/base/log/Log'
import { dialogos } from '@/base/mensagem/dialogos'
import { Mensagem } from '@/base/mensagem/Mensagem'
import type { PerfilLogado } from '@/base/sessao/Sessao'
import { CONFIG } from '@/config'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'
import { aparelho } from '@/plataforma/aparelho'
import { ficha } from '@/plataforma/ficha'
import { comparaVersoes } from './comparaVersoes'

const MODAIS = {
  nova: { titulo: 'NOVA VERSÃO DISPONÍVEL', texto: 'Atualize agora e acesse os recursos mais recentes' },
  minima: { titulo: 'ATUALIZAÇÃO OBRIGATÓRIA', texto: 'A versão atual é inferior a mínima exigida' },
}

export const Atualizacao = {
  /** Whether a newer version than the installed one is released. False also when nobody could tell. */
  versaoNova(perfil: PerfilLogado): Promise<boolean> {
    return isInstaladaMenor(perfil, 'liberado/versao', 'versao')
  },

  /** Whether the installed version is below the one that the server demands. False also when nobody could tell. */
  versaoMinima(perfil: PerfilLogado): Promise<boolean> {
    return isInstaladaMenor(perfil, 'liberado/versaoMinima', 'versaoMinima')
  },

  /** Invites the user to update, now or later: the app goes on in both cases. */
  async exibeModalVersao(qual: keyof typeof MODAIS): Promise<void> {
    const { default: componente } = await import('./convite-atualizacao.vue')
    const atualiza = await dialogos.abre({
      titulo: 'ATUALIZAÇÃO',
      componente,
      propriedades: MODAIS[qual],
      botoes: [
        { texto: 'ATUALIZAR', valor: true },
        { texto: 'LEMBRAR-ME MAIS TARDE', valor: false },
      ],
    })
    if (atualiza) await Atualizacao.versaoAtualizar()
  },

  async versaoAtualizar(): Promise<void> {
    if (Network.isOnline()) Browser.open(CONFIG.enderecoLojaAplicativo)
    else await Mensagem.alertaSemInternet()
  },
}

async function isInstaladaMenor(perfil: PerfilLogado, caminho: string, campo: string): Promise<boolean> {
  if (aparelho.plataforma !== 'android' || !Network.isOnline()) return false
  try {
    const { data } = await WebServiceBelvani.get(perfil, caminho)
    return comparaVersoes(await ficha.versaoAplicativo(), data[campo]) < 0
  } catch (erro) {
    Log.error(erro)
    return false
  }
}
