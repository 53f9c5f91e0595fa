import { BaseDados } from '@/modulos/db/BaseDados'
import { BaseDadosEntidade } from '@/modulos/db/BaseDadosEntidade'
import type { Conexao } from '@/modulos/db/Conexao'
import type { Entidade } from '@/modulos/db/Entidade'
import { valoresGravacao } from '@/modulos/db/registros'
import { Log } from '@/modulos/log/Log'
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
  await grava(info, registros, conexao)
  for (const filha of filhas) {
    const filhos = registros.flatMap((registro) =>
      (registro[filha] ?? []).map((filho: Registro) => ({
        ...filho,
        ...chaveDe(info, registro),
        idRepresentanteKnd: registro.idRepresentanteKnd,
      })),
    )
    await grava(BaseDadosEntidade.get(filha, conexao), filhos, conexao)
  }
}

async function excluiFilhos(pai: Entidade, filha: string, registros: Registro[], conexao: Conexao): Promise<void> {
  const chaves = registros
    .filter((registro) => registro[filha] && registro[pai.pk[0]?.variavel ?? ''])
    .map((registro) => Object.values(chaveDe(pai, registro)))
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

/** Records without a number get the ones that the database gives them. */
async function grava(info: Entidade, registros: Registro[], conexao: Conexao): Promise<void> {
  const numero = info.colunas[info.chaveNumerada]?.variavel
  const novos = numero ? registros.filter((registro) => !registro[numero]) : []
  await insere(info, novos.length ? registros.filter((registro) => numero && registro[numero]) : registros, conexao)
  const ultimo = await insere(info, novos, conexao)
  novos.forEach((registro, i) => {
    // One statement numbers its rows without gaps.
    registro[numero as string] = ultimo - novos.length + i + 1
  })
}

/** Yields the number of the last row. */
async function insere(info: Entidade, registros: Registro[], conexao: Conexao): Promise<number> {
  if (!registros.length) return 0
  try {
    const linhas = JSON.stringify(registros.map((registro) => valoresGravacao(info, registro)))
    const { idInserido } = await BaseDados.consulta(info.sql.insertOrUpdateMassa.sql, [linhas], conexao)
    return idInserido
  } catch (erro) {
    Log.error(`Falha na gravação de ${registros.length} registros de ${info.nome}`)
    throw erro
  }
}
