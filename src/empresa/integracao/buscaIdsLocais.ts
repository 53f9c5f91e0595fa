import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'

/** Runs a query of `idBlv` and `id` whose last word is the column that must be one of the server ids given. */
export async function buscaIdsLocais(
  consulta: string,
  idsBlv: unknown[],
  conexao: Conexao,
): Promise<Map<unknown, number>> {
  // 0 stands for "not sent yet", which many rows may share.
  const procurados = JSON.stringify([...new Set(idsBlv)].filter(Boolean))
  const sql = `${consulta} IN (SELECT value FROM json_each(?))`
  const linhas = await BaseDados.execute<{ idBlv: number; id: number }>(sql, [procurados], conexao)
  return new Map(linhas.map(({ idBlv, id }) => [idBlv, id]))
}
