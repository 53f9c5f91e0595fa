/**
 * Writes a visit: on the server first, and on the phone once the server has accepted it. Nothing waits for a later
 * synchronisation.
 */
import { Network } from '@/base/aparelho/Network'
import { Loading } from '@/base/mensagem/Loading'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { type PerfilLogado, Sessao } from '@/base/sessao/Sessao'
import { Data } from '@/base/utils/Data'
import { Falha, SemInternet } from '@/base/utils/Falha'
import { ValidaException } from '@/base/utils/ValidaException'
import { type Atividade, AtividadeStatus } from '@/dados/model/atividades'
import { CodigoClienteBlv } from '@/empresa/integracao/CodigoClienteBlv'
import type { FalhaServidor } from '@/empresa/integracao/respostas'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'

/** A visit under edit, or the model of a stored one. */
type Gravavel = Partial<Atividade> & { gravar(): Promise<void>; regravar(): Promise<void> }

const NAO_SINCRONIZADA = 'Não foi possível sincronizar a atividade com o módulo de Belvani!'
const JA_PROCESSADA = 'Esta atividade já foi processada no módulo de Belvani!'
const DATAS = ['dataPrevistaInicial', 'dataPrevistaFinal', 'dataRealizadaInicial', 'dataRealizadaFinal'] as const

/**
 * Outcomes that got no answer, or that the phone may have failed to store, by visit and status. "Already processed" in
 * answer to a second try then means accepted, whatever was retyped in between.
 */
const desfechosEnviados = new WeakMap<PerfilLogado, string[]>()

/** When either operation fails, the user has already read why. With a demonstration profile both do nothing. */
export const ImportadorAtividade = {
  gravaEntidade(atividade: Gravavel): Promise<void> {
    return executa('Gravando Entidade...', async (perfil) => {
      atividade.usuarioCriador = perfil.usuario
      atividade.usuario ||= perfil.usuario
      // The server took it at an earlier try, and only the phone couldn't store it.
      if (atividade.idAtividadeBlv) await enviaAlteracao(atividade, perfil)
      else await enviaNova(atividade, perfil)
      await atividade.gravar()
    })
  },

  regravaEntidade(atividade: Gravavel): Promise<void> {
    return executa('Regravando Entidade...', async (perfil) => {
      await enviaAlteracao(atividade, perfil)
      await atividade.regravar()
    })
  },
}

/** The visit takes the server's number. */
async function enviaNova(atividade: Gravavel, perfil: PerfilLogado): Promise<void> {
  const envio = await montaEnvio(atividade)
  const { data } = await WebServiceBelvani.post(perfil, 'atividade', envio).catch((erro) => {
    throw new Falha(NAO_SINCRONIZADA, erro)
  })
  const idAtividade = Number(data?.idAtividade)
  if (idAtividade) Object.assign(atividade, { idAtividade, idAtividadeBlv: idAtividade })
}

async function enviaAlteracao(atividade: Gravavel, perfil: PerfilLogado): Promise<void> {
  const envio = { ...(await montaEnvio(atividade)), idClienteKnd: atividade.idCliente }
  const desfecho = `${atividade.idAtividadeBlv} ${atividade.status}`
  const enviados = desfechosEnviados.get(perfil) ?? []
  const anota = () => {
    if (atividade.status !== AtividadeStatus.PENDENTE) desfechosEnviados.set(perfil, [...enviados, desfecho])
  }
  await WebServiceBelvani.post(perfil, `atividade/${atividade.idAtividadeBlv}`, envio).then(anota, (erro) => {
    const processada = WebServiceBelvani.isStatusCodeAtividadeRegistrada(erro)
    if (processada && enviados.includes(desfecho)) return
    const falha = new Falha(processada ? JA_PROCESSADA : NAO_SINCRONIZADA, erro)
    if (isFalhaDeRede(falha)) anota()
    throw falha
  })
}

/** The write failed for want of a connection, known beforehand or not: the same data may go through later. */
export function isFalhaDeRede(falha: unknown): boolean {
  return falha instanceof SemInternet || (falha instanceof Falha && (falha.cause as FalhaServidor)?.status === -1)
}

async function executa(espera: string, escrita: (perfil: PerfilLogado) => Promise<void>): Promise<void> {
  const perfil = Sessao.perfil as PerfilLogado
  if (perfil.isTipoDemonstracao()) return
  try {
    if (Network.isOffline()) throw new SemInternet()
    await Loading.durante(espera, () => escrita(perfil))
  } catch (erro) {
    await mostraFalha(erro)
    throw erro
  }
}

/** The visit itself keeps its local customer id and its true instants. */
async function montaEnvio(atividade: Gravavel): Promise<object> {
  const idCliente = atividade.idCliente && (await CodigoClienteBlv.buscarCodigoBlv(atividade.idCliente))
  if (!idCliente) throw new ValidaException('O cliente ainda não foi sincronizado!')
  const envio: Record<string, unknown> = { ...atividade, idCliente, representante: undefined }
  for (const campo of DATAS) {
    const data = atividade[campo]
    if (data) envio[campo] = Data.formataISO(data)
  }
  return JSON.parse(JSON.stringify(envio))
}
