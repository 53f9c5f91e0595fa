import { Log } from '@/base/log/Log'
import { BaseDadosEntidade } from './BaseDadosEntidade'
import type { Conexao } from './Conexao'
import type { Entidade } from './Entidade'
import type { Registro } from './Entidades'
import { valoresChave, valoresGravacao } from './registros'

/**
 * Writes records by the hundred as `BaseDados.gravarOuRegravar` writes one; those without a number get theirs. One
 * statement for any number of them: writes queued together share one too, but only a thousand at a time, and each new
 * number takes one of its own, which on a phone has its own way to the database and back.
 */
export async function gravaTodos(entidade: string, registros: Registro[], conexao: Conexao): Promise<void> {
  const info = BaseDadosEntidade.get(entidade, conexao)
  const numero = info.colunas[info.chaveNumerada]?.variavel
  if (!numero) {
    await insere(info, registros, conexao)
    return
  }
  const novos = registros.filter((registro) => !registro[numero])
  await insere(
    info,
    registros.filter((registro) => registro[numero]),
    conexao,
  )
  const ultimo = await insere(info, novos, conexao)
  // One statement numbers its rows without gaps.
  novos.forEach((registro, i) => {
    registro[numero] = ultimo - novos.length + i + 1
  })
}

/** Yields the number of the last row. */
async function insere(info: Entidade, registros: Registro[], conexao: Conexao): Promise<number> {
  if (!registros.length) return 0
  let recusado: Registro | undefined
  try {
    const linhas = registros.map((registro) => {
      recusado = registro
      return valoresGravacao(info, registro)
    })
    recusado = undefined
    const escrita = conexao.fila.enfileira(info.sql.insertOrUpdateMassa.sql, [JSON.stringify(linhas)], true)
    conexao.fila.descarrega().catch(() => {})
    return (await escrita).idInserido
  } catch (erro) {
    recusado ??= registros.find((registro) => valoresChave(info, registro).includes(null))
    Log.error(recusado ? { entidade: info.nome, registro: recusado } : `Falha na gravação de ${info.nome}`)
    throw erro
  }
}
