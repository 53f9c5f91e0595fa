import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'

/** Runs a query of `idBlv` and `id` whose last word is the column that must be one of the server ids given. */
export async function buscaIdsLocais(
  consulta: string,
  idsBlv: unknown[],
  conexao: Conexao,
): Promise<Map<unknown, number>> {
  // 0 stands for "not sent yet", which many rows may share. An id may come as a text, and is found under it.
  const procurados = [...new Set(idsBlv)].filter(Number)
  const sql = `${consulta} IN (SELECT value FROM json_each(?))`
  const linhas = await BaseDados.execute<{ idBlv: number; id: number }>(
    sql,
    [JSON.stringify(procurados.map(Number))],
    conexao,
  )
  const locais = new Map(linhas.map(({ idBlv, id }) => [idBlv, id]))
  return new Map(
    procurados.flatMap((idBlv) => {
      const id = locais.get(Number(idBlv))
      return id ? [[idBlv, id]] : []
    }),
  )
}
