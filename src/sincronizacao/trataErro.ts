/** Puts the failure of a synchronisation into the words that the user reads. */

import { Log } from '@/base/log/Log'
import { Falha } from '@/base/utils/Falha'
import { Dispositivo } from '@/empresa/integracao/Dispositivo'
import {
  type FalhaServidor,
  isStatusCodeClientErrorNaoTratado,
  isWebServiceIndisponivel,
  montaMensagemErroRequest,
} from '@/empresa/integracao/respostas'
import { ErroSQL, SQLITE_FULL } from '@/plataforma/sqlite'

const TITULO = 'Não foi possível executar sincronização!'
const SEM_ESPACO = '<br/><br/> Verifique o espaço disponível em disco.'
/** In gigabytes. */
const ESPACO_MINIMO = 0.5
/** SQLite's codes for a failure of any kind and for one of the storage. */
const CODIGOS_ESPACO = [1, 10]

/** Logs the failure. Never fails. */
export async function trataErro(erro: unknown): Promise<Falha> {
  Log.error(erro)
  // The database speaks to developers: its text is a detail, never the title.
  if (erro instanceof ErroSQL) return montaMensagemErro(TITULO, await explicaErroSql(erro))
  const { mensagem, status } = (erro ?? {}) as Partial<FalhaServidor>
  if (mensagem && status) {
    if (isWebServiceIndisponivel({ status })) return new Falha(mensagem)
    if (isStatusCodeClientErrorNaoTratado({ status })) {
      return new Falha(montaMensagemErroRequest(mensagem, erro as FalhaServidor))
    }
  }
  return montaMensagemErro(mensagem || TITULO, erro)
}

async function explicaErroSql(erro: ErroSQL): Promise<unknown> {
  // A browser's quota may be full on a disk that isn't.
  if (erro.sqliteCode === SQLITE_FULL) return SEM_ESPACO
  // The low byte is SQLite's primary code; the higher bits only add detail.
  if (!CODIGOS_ESPACO.includes(erro.sqliteCode & 0xff)) return erro
  try {
    return Number(await Dispositivo.espacoEmDisco()) < ESPACO_MINIMO ? SEM_ESPACO : erro
  } catch (falha) {
    return falha
  }
}

function montaMensagemErro(titulo: string, erro: unknown): Falha {
  const { mensagem, message } = (erro ?? {}) as { mensagem?: string; message?: string }
  const detalhe = mensagem || message || JSON.stringify(erro)
  return new Falha(detalhe === titulo ? titulo : `${titulo}<br/><br/>Erro: ${detalhe}`)
}
