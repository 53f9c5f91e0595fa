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

/** Failures that belong to one row. Others, like a full disk, may have ended the transaction: nothing may follow. */
const ERRO_DE_LINHA = /constraint|mismatch/i

const GRAVADA: Resultado = { colunas: [], linhas: [], idInserido: 0, alteradas: 1 }

/**
 * Runs the requests in order between the statements `antes` and `depois`, up to the first failure.
 *
 * Inserts into one table travel and run as one: three times as fast as row by row. When one of them is refused, its rows
 * run again one by one, so that the failure finds its own row.
 */
export async function rodaPedidos(
  banco: Banco,
  pedidos: Pedido[],
  antes: string[] = [],
  depois: string[] = [],
): Promise<Andamento> {
  const feitos = new Map<Pedido, Resultado>()
  let inicio = antes.map(simples)
  let emMassa = true
  for (;;) {
    const grupos = agrupa(feitos.size ? pedidos.filter((pedido) => !feitos.has(pedido)) : pedidos, emMassa)
    const respostas = await banco.lote([...inicio, ...grupos.map(montaComando), ...depois.map(simples)])
    for (const [i, grupo] of grupos.entries()) {
      const resposta = respostas[inicio.length + i]
      if (!resposta || resposta instanceof ErroSQL) break
      for (const pedido of grupo) feitos.set(pedido, grupo.length > 1 ? GRAVADA : resposta)
    }
    const erro = respostas.at(-1)
    if (!(erro instanceof ErroSQL)) return { feitos }
    const recusados = grupos[respostas.length - 1 - inicio.length] ?? []
    if (recusados.length <= 1 || !ERRO_DE_LINHA.test(erro.mensagem)) return { feitos, erro, recusado: recusados[0] }
    inicio = []
    emMassa = false
  }
}

/** An insert may overtake those of other tables, but nothing that could read it or meet it in its own table. */
function agrupa(pedidos: Pedido[], emMassa: boolean): Pedido[][] {
  const grupos: Pedido[][] = []
  const abertos = new Map<string, Pedido[]>()
  for (const pedido of pedidos) {
    const { massa } = pedido
    const aberto = massa && emMassa ? abertos.get(massa.tabela) : undefined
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
