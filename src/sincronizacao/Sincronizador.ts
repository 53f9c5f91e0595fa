/** The two synchronisations that the user starts: the company's data, and its pictures. */

import { Network } from '@/base/aparelho/Network'
import { Log } from '@/base/log/Log'
import { Loading } from '@/base/mensagem/Loading'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { leData } from '@/base/utils/Data'
import { Desistencia } from '@/base/utils/Falha'
import { umaPorVez } from '@/base/utils/umaPorVez'
import { CONFIG } from '@/config'
import { BaseDados } from '@/dados/db/BaseDados'
import { ControleVersaoMobile } from '@/dados/versao/ControleVersaoMobile'
import { Dispositivo } from '@/empresa/integracao/Dispositivo'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'
import { ControleTrocaDispositivo } from '@/empresa/perfil/ControleTrocaDispositivo'
import { encerraPerfil } from '@/empresa/perfil/encerraPerfil'
import { Perfil } from '@/empresa/perfil/Perfil'
import { ClienteMarcador } from '@/modulos/cliente/ClienteMarcador'
import { DocumentoJaCadastrado } from '@/modulos/cliente/validacoes'
import type { RespostaHttp } from '@/plataforma/http'
import { sistema } from '@/plataforma/sistema'
import type { PedidoEnviar } from './exportacao/Exportacao'
import { ImportadorImagens } from './importacao/ImportadorImagens'
import { sincronizaDados } from './sincronizaDados'
import { trataErro } from './trataErro'

const SUCESSO = 'Sincronização realizada com sucesso!'
const IMAGENS = 'Sincronizando Imagens...'

/**
 * One run at a time: a second start ends at once and does nothing. A run also ends without a word when its login moves
 * to this phone or stays on another one.
 *
 * A failure is told by the screen that started the run: a `TrocaSenhaExigida`, `SemInternet`, a `Desistencia` when
 * the user said no, `DocumentoJaCadastrado` for a new customer whom he has to remove, or any other `Falha`.
 */
export const Sincronizador = {
  /** With a list, only these of the waiting orders are sent. */
  sincronizar(pedidosEnviar?: PedidoEnviar[]): Promise<void> {
    return executa('Sincronizando...', async (perfil) => {
      const inconsistencias = await sincronizaDados(perfil, pedidosEnviar)
      if (!inconsistencias.length) return SUCESSO
      return `Sincronização teminada com inconsistências! <br/><br/>${inconsistencias.join('<br/><br/>')}`
    })
  },

  sincronizarImagens(): Promise<void> {
    return executa(IMAGENS, async (perfil) => {
      if (!(await isRedeAceita())) return
      await ImportadorImagens.processa(BaseDados.getConexao(), perfil)
      // The pictures are here. At worst the next run asks for them again.
      await encerraImagens(perfil).catch(Log.error)
      return SUCESSO
    })
  },
}

/** Does the work and yields what the user reads when it is done, if anything. */
type Trabalho = (perfil: PerfilLogado) => Promise<string | undefined>

const executa = umaPorVez(async (mensagem: string, trabalho: Trabalho): Promise<void> => {
  const perfil = Sessao.perfil
  if (!perfil) return
  const liberaSono = sistema.mantemAceso()
  // The overlay is up from the start: meanwhile nobody may open another profile.
  const texto = await Loading.durante(mensagem, async () => {
    const { data } = await WebServiceBelvani.realizaVerificacaoLogin(perfil)
    await assumeRepresentante(perfil, data)
    return trabalhaNaBase(perfil, trabalho)
  }).finally(() => {
    liberaSono()
    ClienteMarcador.clearCacheDatas()
  })
  if (texto) void Mensagem.alerta(texto)
})

/** When the office has given the login to another representative, everything has to come anew, pictures too. */
async function assumeRepresentante(perfil: PerfilLogado, dados: RespostaHttp['data']): Promise<void> {
  const idRepresentante = Number(dados?.idRepresentante)
  if (!idRepresentante || idRepresentante === perfil.idRepresentante) return
  perfil.idRepresentante = idRepresentante
  perfil.tipoUsuario = Number(dados?.tipo) || perfil.tipoUsuario
  perfil.dataUltimaSincronizacao = undefined
  await ImportadorImagens.limpaSequenciaUltimaSincronizacaoImagens(perfil)
}

async function trabalhaNaBase(perfil: PerfilLogado, trabalho: Trabalho): Promise<string | undefined> {
  try {
    if (await ControleTrocaDispositivo.isTrocaDispositivo(perfil)) {
      await trocaDispositivo(perfil)
      return
    }
    const { data } = await WebServiceBelvani.get(perfil, CONFIG.webServiceDicionario)
    // An empty answer must not pass for the generic database, which has no dictionary.
    await ControleVersaoMobile.executa(data || {})
    return await trabalho(perfil)
  } catch (erro) {
    throw erro instanceof Desistencia || erro instanceof DocumentoJaCadastrado ? erro : await trataErro(erro)
  }
}

async function trocaDispositivo(perfil: PerfilLogado): Promise<void> {
  Loading.apagaLoading()
  try {
    if (await ControleTrocaDispositivo.confirmaAcessoUsuario(perfil)) encerraPerfil()
  } catch (erro) {
    Log.error(erro)
  }
}

async function isRedeAceita(): Promise<boolean> {
  if (Network.isWiFi() || Dispositivo.buscaDados().isEmulador()) return true
  Loading.apagaLoading()
  if (!(await Mensagem.confirmacaoWifi())) return false
  Loading.exibeLoading(IMAGENS)
  return true
}

async function encerraImagens(perfil: PerfilLogado): Promise<void> {
  const { data } = await WebServiceBelvani.executaFinalizacaoSincronizacaoImagens(perfil)
  if (!leData(data?.dataUltimaSincronizacaoImagens)) return
  perfil.dataUltimaSincronizacaoImagem = data.dataUltimaSincronizacaoImagens
  await Perfil.regravar(perfil)
}
