/** Writes the outcome of a visit. When a write fails, the user has already read why. */
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { Sessao } from '@/base/sessao/Sessao'
import { ModelFactory } from '@/dados/db/ModelFactory'
import { AcaoRegistro, type Atividade, AtividadeStatus } from '@/dados/model/atividades'
import { type AtividadeEmEdicao, criaAtividade } from './AtividadeEmEdicao'
import { ImportadorAtividade } from './ImportadorAtividade'
import type { RegistroVisita } from './registro'

export const STATUS_DA_ACAO: Record<AcaoRegistro, AtividadeStatus> = {
  [AcaoRegistro.NAO_REALIZADO]: AtividadeStatus.NAO_REALIZADO,
  [AcaoRegistro.REALIZADO]: AtividadeStatus.REALIZADO,
  [AcaoRegistro.CANCELADO]: AtividadeStatus.CANCELADO,
}

/** A visit not done takes two writes: its own, and that of the pending visit which replaces it. */
export async function executaRegistroAtividade(idAtividade: number, registro: RegistroVisita): Promise<void> {
  const guardada = ModelFactory.create('Atividade')
  await guardada.carregar({ idAtividade }).catch(async (erro) => {
    await mostraFalha(erro)
    throw erro
  })
  // A second try, after the connection was lost between the two writes, has only the new visit left to send.
  if (guardada.status === AtividadeStatus.PENDENTE) {
    await ImportadorAtividade.regravaEntidade(Object.assign(guardada, desfecho(registro)))
  }
  if (registro.acaoRegistrada !== AcaoRegistro.NAO_REALIZADO) return
  const { idCliente, descricao } = guardada
  const { dataPrevistaInicial, dataPrevistaFinal, cliente } = registro
  // A supervisor registers his representatives' visits; anyone else his own, even if his login was renamed since.
  const usuario = Sessao.perfil?.isSupervisor() ? guardada.usuario : undefined
  const nova = criaAtividade({ idCliente, descricao, dataPrevistaInicial, dataPrevistaFinal, usuario }, cliente)
  await ImportadorAtividade.gravaEntidade(nova)
}

/** A visit that nobody had planned is created with its outcome. */
export function gravaAtividadeRegistrada(atividade: AtividadeEmEdicao, registro: RegistroVisita): Promise<void> {
  return ImportadorAtividade.gravaEntidade({ ...atividade, ...desfecho(registro) })
}

/** What the outcome changes in the visit; an empty observation leaves the stored one. */
function desfecho(registro: RegistroVisita): Partial<Atividade> {
  const { acaoRegistrada, dataRealizadaInicial, dataRealizadaFinal } = registro
  const { checkinRealizado, latitudeCheckin, longitudeCheckin } = registro
  const realizada = { dataRealizadaInicial, dataRealizadaFinal, checkinRealizado, latitudeCheckin, longitudeCheckin }
  const observacao = registro.observacao?.trim()
  return {
    status: STATUS_DA_ACAO[acaoRegistrada],
    ...(observacao && { observacao }),
    ...(acaoRegistrada === AcaoRegistro.REALIZADO && realizada),
  }
}
