/** What was sold in a year: orders, invoices and statistics all tell of these sales. */
import { arredonda } from './arredonda'
import type { Cliente } from './clientes'
import { CONDICOES } from './condicoes'
import type { Produto } from './produtos'
import type { Sorteio } from './sorteio'

/** However many customers there are: their history is not what measurements are about. */
const NOTAS_NO_MAXIMO = 4_000

export interface Venda {
  /** Distance of the invoice's day from today; above 0 for what is still to be invoiced. */
  dia: number
  cliente: Cliente
  idRepresentante: number
  itens: { produto: Produto; idCombinacao: number | null; quantidade: number; padrao: number; preco: number }[]
  total: number
  condicao: (typeof CONDICOES)[number]
  numero: number
  /** Positions of the order: invoicing and block. */
  posicao: number
  bloqueio: number
}

export interface Materia {
  clientes: Cliente[]
  produtos: Produto[]
  /** Products that are ordered by colour. */
  coloridos: Set<number>
  representanteDe: Map<number, number>
}

export function criaVendas(sorteio: Sorteio, { clientes, produtos, ...ligacoes }: Materia): Venda[] {
  const vendaveis = produtos.filter(({ inativo }) => !inativo).slice(0, 3000)
  const porCliente = Math.min(6, NOTAS_NO_MAXIMO / clientes.length)
  const vendas: Venda[] = []
  for (const [posicao, cliente] of clientes.entries()) {
    // Every shop buys again what sells well there.
    const preferidos = sorteio.alguns(sorteio.um([vendaveis.slice(0, 60), vendaveis]), 14)
    const parado = posicao > 0 && sorteio.chance(0.15)
    const quantas = posicao ? Math.round(porCliente * (0.4 + sorteio.real() * 1.2)) : 12
    for (let feita = 0; feita < quantas; feita++) {
      // The latest sale of many is still on its way.
      const [inicio, fim] = parado ? [-364, -95] : feita ? [-364, 0] : [-50, 12]
      const dia = sorteio.inteiro(inicio, fim)
      vendas.push(criaVenda(sorteio, { dia, cliente, preferidos, ...ligacoes }))
    }
  }
  return vendas.sort((a, b) => a.dia - b.dia)
}

interface ReceitaVenda extends Pick<Materia, 'coloridos' | 'representanteDe'> {
  dia: number
  cliente: Cliente
  preferidos: Produto[]
}

function criaVenda(sorteio: Sorteio, receita: ReceitaVenda): Venda {
  const { dia, cliente, preferidos, coloridos, representanteDe } = receita
  const itens = sorteio.alguns(preferidos, sorteio.inteiro(2, 5)).map((produto) => {
    const passo = produto.quantidadeMultiplaVenda || (produto.idGrade ? 1 : 3)
    const quantidade = passo * sorteio.inteiro(1, 6)
    const desconto = sorteio.um([0, 0, 0, 0.03, 0.05, 0.08])
    return {
      produto,
      idCombinacao: coloridos.has(produto.idProduto) ? 1 + (cliente.idCliente % 2) : null,
      quantidade,
      padrao: produto.preco,
      preco: arredonda(produto.preco * (1 - desconto)),
    }
  })
  const aberta = dia > 0
  return {
    dia,
    cliente,
    idRepresentante: representanteDe.get(cliente.idCliente) ?? 1,
    itens,
    total: arredonda(itens.reduce((total, { quantidade, preco }) => total + quantidade * preco, 0)),
    condicao: CONDICOES.find(({ id }) => id === cliente.idCondicaoPagamento) ?? CONDICOES[1],
    numero: 0,
    posicao: aberta ? sorteio.um([32, 32, 32, 33, 39]) : 31,
    bloqueio: aberta ? sorteio.um([41, 42, 43, 43]) : 43,
  }
}

export const SERIE = '1'
/** Invoice numbers follow the order numbers, and differ from them. */
export const numeroNota = ({ numero }: Venda) => numero + 72_000

/** About so many entries of a list, from its beginning to its end. */
export function espalhados<T>(lista: T[], quantos: number): T[] {
  const passo = Math.ceil(lista.length / quantos)
  return lista.filter((_, posicao) => posicao % passo === 0)
}
