/** Remembers with which version of the app, and when, a profile was first opened, and tells the server. */

import { Log } from '@/base/log/Log'
import type { PerfilLogado } from '@/base/sessao/Sessao'
import { Data, leData } from '@/base/utils/Data'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'
import { aparelho } from '@/plataforma/aparelho'
import { ficha } from '@/plataforma/ficha'
import { relogio } from '@/plataforma/relogio'
import { Perfil } from './Perfil'

type AcessoVersao = Pick<PerfilLogado, 'primeiroAcessoVersao' | 'dataPrimeiroAcessoVersao'>

export const PrimeiroAcessoVersao = {
  /** What holds from this opening on, stored with the profile. Fails when the installed version can't be read. */
  async atualiza(perfil: PerfilLogado): Promise<AcessoVersao> {
    const { primeiroAcessoVersao, dataPrimeiroAcessoVersao } = perfil
    if (!aparelho.noTelefone) return { primeiroAcessoVersao, dataPrimeiroAcessoVersao }
    const versao = await ficha.versaoAplicativo()
    // An older version counts as another one too.
    if (versao === primeiroAcessoVersao) return { primeiroAcessoVersao, dataPrimeiroAcessoVersao }
    const acesso = { primeiroAcessoVersao: versao, dataPrimeiroAcessoVersao: relogio.agora() }
    await Perfil.regravar({ ...perfil, ...acesso }).catch(Log.error)
    return acesso
  },

  /** Sent in the background: the next synchronisation repeats it. */
  sincroniza(perfil: PerfilLogado): void {
    if (!aparelho.noTelefone) return
    const data = leData(perfil.dataPrimeiroAcessoVersao)
    const campos = { versao: perfil.primeiroAcessoVersao, data: data && Data.carimbo(data) }
    WebServiceBelvani.postForm(perfil, 'dispositivo/atualizacao', campos).catch(() => {})
  },
}
