import { Falha } from '@/base/utils/Falha'
import { protegeTexto } from '@/base/utils/textoSimples'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { Coluna } from '@/dados/db/Coluna'
import type { Conexao } from '@/dados/db/Conexao'
import { gravaTodos } from '@/dados/db/gravaTodos'
import type { Processador, RegistroBaixado } from './Processador'

/**
 * Stores records with their lists of child records, which replace those stored before; a list that is missing leaves
 * them alone. All travel as a few texts, without a model each: a company has hundreds of thousands of prices.
 */
export async function gravaRegistros(
  entidade: string,
  { entidadesFilhas = [], chaveFilhas = [] }: Processador,
  registros: RegistroBaixado[],
  conexao: Conexao,
): Promise<void> {
  if (!registros.length) return
  for (const filha of entidadesFilhas) {
    const pais = registros.filter((registro) => registro[filha])
    await excluiFilhos(filha, chaveFilhas, pais, conexao)
  }
  await grava(entidade, registros, conexao)
  for (const filha of entidadesFilhas) {
    const filhos = registros.flatMap((registro) => {
      const doPai = Object.fromEntries([...chaveFilhas, 'idRepresentanteKnd'].map((campo) => [campo, registro[campo]]))
      return (registro[filha] ?? []).map((filho: RegistroBaixado) => ({ ...filho, ...doPai }))
    })
    await grava(filha, filhos, conexao)
  }
}

/** A value that can't be stored, such as a bad date, is a detail for the company's support: no title for the user. */
async function grava(entidade: string, registros: RegistroBaixado[], conexao: Conexao): Promise<void> {
  completaChaves(entidade, registros, conexao)
  try {
    await gravaTodos(entidade, registros, conexao)
  } catch (erro) {
    throw erro instanceof Falha ? new Error(`${entidade}: ${protegeTexto(erro.mensagem)}`, { cause: erro }) : erro
  }
}

/** Not every row says all that the company counts into a key: a key is never NULL. */
export const chaveAusente = (coluna: Coluna) => (coluna.isTipoDate() ? new Date(0) : 0)

function completaChaves(entidade: string, registros: RegistroBaixado[], conexao: Conexao): void {
  const { pk } = BaseDadosEntidade.get(entidade, conexao)
  if (pk.length < 2) return
  for (const registro of registros) {
    // A row without any key is no row of this entity: the write refuses it.
    if (!pk.some(({ variavel }) => registro[variavel])) continue
    for (const coluna of pk) registro[coluna.variavel] ??= chaveAusente(coluna)
  }
}

async function excluiFilhos(filha: string, chave: string[], pais: RegistroBaixado[], conexao: Conexao): Promise<void> {
  // A parent without a number is new and has no children yet.
  const chaves = pais.map((pai) => chave.map((campo) => pai[campo])).filter((valores) => !valores.includes(undefined))
  if (!chaves.length) return
  const colunas = nomesColunas(filha, chave, conexao)
  const valores = chave.map((_, i) => `value->>${i}`)
  await BaseDados.execute(
    `DELETE FROM ${filha} WHERE (${colunas}) IN (SELECT ${valores} FROM json_each(?))`,
    [JSON.stringify(chaves)],
    conexao,
  )
}

/** The columns of an entity that hold these properties, as a list for SQL. */
export function nomesColunas(entidade: string, campos: string[], conexao: Conexao): string {
  const info = BaseDadosEntidade.get(entidade, conexao)
  return campos.map((campo) => info.getColunaNomeVariavel(campo)?.nome).join(', ')
}
