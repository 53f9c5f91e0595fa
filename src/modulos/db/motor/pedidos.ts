import { type Comando, ErroSQL, type Resultado, type Valor } from '@/plataforma/sqlite'
import type { Banco } from './Banco'

/** A statement that someone waits for. */
export interface Pedido {
  sql: string
  valores: Valor[]
  escreve: boolean
  /** The same insert for many rows at once, which come as one JSON text. */
  massa?: string
  /** Stays even if the transaction in which it runs is rolled back. */
  permanente: boolean
  resolve(resultado: Resultado): void
  reject(erro: unknown): void
}

export interface Andamento {
  /** Results of the requests that ran, in order. */
  resultados: Resultado[]
  /** Failure of the request after them. */
  erro?: ErroSQL
}

/** Failures that belong to one row. Others, like a full disk, may have ended the transaction: nothing may follow. */
const ERRO_DE_LINHA = /constraint|mismatch/i

const GRAVADA: Resultado = { colunas: [], linhas: [], idInserido: 0, alteradas: 1 }

/**
 * Runs the requests in order between the statements `antes` and `depois`, up to the first failure.
 *
 * Neighbouring inserts into one table travel and run as one: three times as fast as row by row. When one of them
 * is refused, its rows run again one by one, so that the failure finds its own row.
 */
export async function rodaPedidos(
  banco: Banco,
  pedidos: Pedido[],
  antes: string[] = [],
  depois: string[] = [],
): Promise<Andamento> {
  const resultados: Resultado[] = []
  let inicio = antes
  let emMassa = true
  for (;;) {
    const grupos = agrupa(pedidos.slice(resultados.length), emMassa)
    const comandos = [...inicio.map(simples), ...grupos.map((grupo) => grupo.comando), ...depois.map(simples)]
    const respostas = await banco.lote(comandos)
    const erro = respostas.at(-1)
    const feitos = erro instanceof ErroSQL ? respostas.length - 1 : respostas.length
    for (let i = inicio.length; i < feitos && i - inicio.length < grupos.length; i++) {
      const { quantidade } = grupos[i - inicio.length] as Grupo
      if (quantidade === 1) resultados.push(respostas[i] as Resultado)
      else for (let n = 0; n < quantidade; n++) resultados.push(GRAVADA)
    }
    if (!(erro instanceof ErroSQL)) return { resultados }
    const falho = grupos[feitos - inicio.length]
    if (!falho || falho.quantidade === 1 || !ERRO_DE_LINHA.test(erro.mensagem)) return { resultados, erro }
    inicio = []
    emMassa = false
  }
}

interface Grupo {
  comando: Comando
  quantidade: number
}

function agrupa(pedidos: Pedido[], emMassa: boolean): Grupo[] {
  const grupos: Grupo[] = []
  for (let i = 0; i < pedidos.length; ) {
    const { sql, valores, massa } = pedidos[i] as Pedido
    let fim = i + 1
    if (massa && emMassa) while (pedidos[fim]?.massa === massa) fim++
    const comando =
      massa && fim > i + 1
        ? { sql: massa, valores: [JSON.stringify(pedidos.slice(i, fim).map((pedido) => pedido.valores))] }
        : { sql, valores }
    grupos.push({ comando, quantidade: fim - i })
    i = fim
  }
  return grupos
}

function simples(sql: string): Comando {
  return { sql, valores: [] }
}
