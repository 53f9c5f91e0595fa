import { type Comando, ErroSQL, type Resultado, type Valor } from '@/plataforma/sqlite'
import type { Banco } from './Banco'

/** A statement that someone waits for. */
export interface Instrucao {
  sql: string
  valores: Valor[]
  escreve: boolean
  massa?: Massa
  /** Stays even if the transaction in which it runs is rolled back. */
  permanente: boolean
  resolve(resultado: Resultado): void
  reject(erro: unknown): void
}

/** An insert for many rows at once, which come as one JSON text. */
export interface Massa {
  tabela: string
  sql: string
}

export interface Andamento {
  feitos: Map<Instrucao, Resultado>
  /** The first failure; nothing ran after it. */
  erro?: ErroSQL
  recusado?: Instrucao
}

const GRAVADA: Resultado = { colunas: [], linhas: [], idInserido: 0, alteradas: 1 }

/**
 * Runs the requests in order between the statements `antes` and `depois`, up to the first failure.
 *
 * Inserts into one table travel and run as one: three times as fast as row by row. One refused row refuses them all.
 */
export async function rodaInstrucoes(
  banco: Banco,
  instrucoes: Instrucao[],
  antes: string[] = [],
  depois: string[] = [],
): Promise<Andamento> {
  const feitos = new Map<Instrucao, Resultado>()
  const grupos = agrupa(instrucoes)
  const respostas = await banco.lote([...antes.map(simples), ...grupos.map(montaComando), ...depois.map(simples)])
  for (const [i, grupo] of grupos.entries()) {
    const resposta = respostas[antes.length + i]
    if (!resposta) break
    if (resposta instanceof ErroSQL) return { feitos, erro: resposta, recusado: grupo[0] }
    for (const instrucao of grupo) feitos.set(instrucao, grupo.length > 1 ? GRAVADA : resposta)
  }
  const ultima = respostas.at(-1)
  return { feitos, erro: ultima instanceof ErroSQL ? ultima : undefined }
}

/** An insert may overtake those of other tables, but nothing that could read it or meet it in its own table. */
function agrupa(instrucoes: Instrucao[]): Instrucao[][] {
  const grupos: Instrucao[][] = []
  const abertos = new Map<string, Instrucao[]>()
  for (const instrucao of instrucoes) {
    const { massa } = instrucao
    const aberto = massa && abertos.get(massa.tabela)
    if (aberto && aberto[0]?.massa?.sql === massa?.sql) {
      aberto.push(instrucao)
      continue
    }
    const grupo = [instrucao]
    grupos.push(grupo)
    if (massa) abertos.set(massa.tabela, grupo)
    else abertos.clear()
  }
  return grupos
}

function montaComando(grupo: Instrucao[]): Comando {
  const { sql, valores, massa } = grupo[0] as Instrucao
  if (!massa || grupo.length === 1) return { sql, valores }
  return { sql: massa.sql, valores: [JSON.stringify(grupo.map((instrucao) => instrucao.valores))] }
}

function simples(sql: string): Comando {
  return { sql, valores: [] }
}
