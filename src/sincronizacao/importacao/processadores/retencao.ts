/** How much history stays on the phone. */

import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosFiltro, FiltroCondicao } from '@/dados/db/BaseDadosFiltro'
import type { Conexao } from '@/dados/db/Conexao'
import { doServidor } from '@/dados/db/Entidades'
import { relogio } from '@/plataforma/relogio'

/**
 * Keeps the rows of the newest one's month and of the given number of months before it; all, when that is no number.
 * The phone's clock may run ahead, and the server wouldn't send again what it has deleted: it only limits rows that are
 * dated in the future.
 */
export async function mantemMeses(entidade: string, coluna: string, meses: number, conexao: Conexao): Promise<void> {
  if (Number.isNaN(meses)) return
  const { linhas } = await BaseDados.consulta(`SELECT max(${coluna}) FROM ${entidade}`, [], conexao)
  const hoje = relogio.agora().getTime()
  const ultima = new Date(Math.min(Date.parse(String(linhas[0]?.[0])) || hoje, hoje))
  const corte = new Date(ultima.getFullYear(), ultima.getMonth() - meses, 1)
  const antigas = BaseDadosFiltro.create().addFiltro(coluna, FiltroCondicao.MENOR, corte)
  await Promise.all([BaseDados.excluirAll(doServidor(entidade), antigas, conexao), BaseDados.flushBash(conexao)])
}

/** Keeps the newest rows of each customer; all, when the quantity is no number. */
export async function mantemRecentes(
  entidade: string,
  coluna: string,
  quantidade: number,
  conexao: Conexao,
): Promise<void> {
  if (Number.isNaN(quantidade)) return
  const lugares = `SELECT rowid AS linha, ROW_NUMBER() OVER (PARTITION BY id_Cliente ORDER BY ${coluna} DESC) AS lugar FROM ${entidade}`
  await BaseDados.execute(
    `DELETE FROM ${entidade} WHERE rowid IN (SELECT linha FROM (${lugares}) WHERE lugar > ?)`,
    [quantidade],
    conexao,
  )
}
