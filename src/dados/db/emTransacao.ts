import { Log } from '@/base/log/Log'
import { BaseDados } from './BaseDados'
import type { Conexao } from './Conexao'

/** Runs a piece of work on a transaction handle of its own: all that it writes holds, or nothing. */
export async function emTransacao<T>(trabalho: (conexao: Conexao) => Promise<T>): Promise<T> {
  const conexao = await BaseDados.criaConexaoTransacao()
  try {
    const resultado = await trabalho(conexao)
    await BaseDados.commit(conexao)
    return resultado
  } catch (erro) {
    await BaseDados.rollback(conexao).catch(Log.error)
    throw erro
  } finally {
    await BaseDados.close(conexao).catch(Log.error)
  }
}
