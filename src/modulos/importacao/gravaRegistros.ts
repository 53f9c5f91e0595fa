import { BaseDados } from '@/modulos/db/BaseDados'
import { BaseDadosEntidade } from '@/modulos/db/BaseDadosEntidade'
import type { Conexao } from '@/modulos/db/Conexao'
import type { Entidade } from '@/modulos/db/Entidade'
import { gravaTodos } from '@/modulos/db/gravaTodos'
import type { Registro } from './Processador'

/**
 * Stores records with their lists of child records, which replace those stored before; a list that is missing leaves
 * them alone. All travel as a few texts, without a model each: a company has hundreds of thousands of prices.
 */
export async function gravaRegistros(
  entidade: string,
  filhas: string[],
  registros: Registro[],
  conexao: Conexao,
): Promise<void> {
  if (!registros.length) return
  const info = BaseDadosEntidade.get(entidade, conexao)
  for (const filha of filhas) await excluiFilhos(info, filha, registros, conexao)
  await gravaTodos(entidade, registros, conexao)
  for (const filha of filhas) {
    const filhos = registros.flatMap((registro) =>
      (registro[filha] ?? []).map((filho: Registro) => ({
        ...filho,
        ...chaveDe(info, registro),
        idRepresentanteKnd: registro.idRepresentanteKnd,
      })),
    )
    await gravaTodos(filha, filhos, conexao)
  }
}

async function excluiFilhos(pai: Entidade, filha: string, registros: Registro[], conexao: Conexao): Promise<void> {
  const chaves = registros
    .filter((registro) => registro[filha])
    .map((registro) => Object.values(chaveDe(pai, registro)))
    // One without a number is new and has no children yet.
    .filter((chave) => !chave.includes(undefined))
  if (!chaves.length) return
  const valores = pai.pk.map((_, i) => `value->>${i}`)
  await BaseDados.execute(
    `DELETE FROM ${filha} WHERE (${pai.getPkNome()}) IN (SELECT ${valores} FROM json_each(?))`,
    [JSON.stringify(chaves)],
    conexao,
  )
}

function chaveDe({ pk }: Entidade, registro: Registro): Registro {
  return Object.fromEntries(pk.map(({ variavel }) => [variavel, registro[variavel]]))
}
