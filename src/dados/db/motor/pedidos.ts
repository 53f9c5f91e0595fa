import { type Comando, ErroSQL, type Resultado, type Valor } from '@/plataforma/sqlite'
import type { Banco } from './Banco'

/** A statement that someone waits for. */
export interface Pedido {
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
  feitos: Map<Pedido, Resultado>
  /** The first failure; nothing ran after it. */
  erro?: ErroSQL
  recusado?: Pedido
}

const GRAVADA: Resultado = { colunas: [], linhas: [], idInserido: 0, alteradas: 1 }

/**
 * Runs the requests in order between the statements `antes` and `depois`, up to the first failure.
 *
 * Inserts into one table travel and run as one: three times as fast as row by row. One refused row refuses them all.
 */
export async function rodaPedidos(
  banco: Banco,
  pedidos: Pedido[],
  antes: string[] = [],
  depois: string[] = [],
): Promise<Andamento> {
  const feitos = new Map<Pedido, Resultado>()
  const grupos = agrupa(pedidos)
  const respostas = await banco.lote([...antes.map(simples), ...grupos.map(montaComando), ...depois.map(simples)])
  for (const [i, grupo] of grupos.entries()) {
    const resposta = respostas[antes.length + i]
    if (!resposta) break
    if (resposta instanceof ErroSQL) return { feitos, erro: resposta, recusado: grupo[0] }
    for (const pedido of grupo) feitos.set(pedido, grupo.length > 1 ? GRAVADA : resposta)
  }
  const ultima = respostas.at(-1)
  return { feitos, erro: ultima instanceof ErroSQL ? ultima : undefined }
}

/** An insert may overtake those of other tables, but nothing that could read it or meet it in its own table. */
function agrupa(pedidos: Pedido[]): Pedido[][] {
  const grupos: Pedido[][] = []
  const abertos = new Map<string, Pedido[]>()
  for (const pedido of pedidos) {
    const { massa } = pedido
    const aberto = massa && abertos.get(massa.tabela)
    if (aberto && aberto[0]?.massa?.sql === massa?.sql) {
      aberto.push(pedido)
      continue
    }
    const grupo = [pedido]
    grupos.push(grupo)
    if (massa) abertos.set(massa.tabela, grupo)
    else abertos.clear()
  }
  return grupos
}

function montaComando(grupo: Pedido[]): Comando {
  const { sql, valores, massa } = grupo[0] as Pedido
  if (!massa || grupo.length === 1) return { sql, valores }
  return { sql: massa.sql, valores: [JSON.stringify(grupo.map((pedido) => pedido.valores))] }
}

function simples(sql: string): Comando {
  return { sql, valores: [] }
}
