/** What was sold in a year: orders, invoices and statistics all tell of these sales. */
import { arredonda } from './arredonda'
import type { Carteiras, Cliente } from './clientes'
import { CONDICOES, type Condicao, percentualEspecial, REMESSA } from './condicoes'
import { EXEMPLO, ULTIMO_EXEMPLO } from './exemplos'
import { precoPadrao } from './precos'
import type { Produto } from './produtos'
import type { Sorteio } from './sorteio'

/** However many customers there are: their history is not what measurements are about. */
const NOTAS_NO_MAXIMO = 4_000

/** What becomes of the goods: 1 sold, 2 exchanged, 3 given, 4 consigned, 5 lent, 6 sold at a fair. */
const VENDA = 1
const BONIFICACAO = 3
const FEIRA = 6
const COM_COBRANCA = [VENDA, 4, FEIRA]

const FATURADO = 31
const PARCIALMENTE_FATURADO = 33
const CANCELADO = 39
const LIBERADO = 43

/** Positions of orders on their way: invoicing and block. */
const SITUACOES_ABERTAS = [
  [32, 41],
  [PARCIALMENTE_FATURADO, LIBERADO],
  [32, 42],
  [32, LIBERADO],
  [CANCELADO, LIBERADO],
]

/** Sales to those of whom the number tells something. */
const QUANTAS: Record<number, number> = { [EXEMPLO.SEM_PROBLEMAS]: 14, [EXEMPLO.SEM_COMPRAS]: 0 }

export interface ItemVenda {
  produto: Produto
  idCombinacao: number | null
  quantidade: number
  /** Unit price of the list. */
  padrao: number
  /** The item's own, in percent, after what the head of the order brings. */
  desconto: number
  /** Unit price in the end. */
  preco: number
  liquido: number
  ipi: number
  /** What is to pay for the item. */
  total: number
}

export interface Venda {
  /** Distance of the invoice's day from today; above 0 for what is still to be invoiced. */
  dia: number
  cliente: Cliente
  idRepresentante: number
  tipoTransacao: number
  itens: ItemVenda[]
  total: number
  condicao: Condicao
  /** In the back office. */
  numero: number
  /** The customer's own number for it. */
  ordemCompra: string | null
  posicao: number
  bloqueio: number
}

export interface Materia {
  clientes: Cliente[]
  carteiras: Carteiras
  produtos: Produto[]
  /** Products that are ordered by colour. */
  coloridos: Set<number>
}

export function criaVendas(sorteio: Sorteio, { clientes, carteiras, produtos, coloridos }: Materia): Venda[] {
  const vendaveis = produtos.filter(({ inativo, indiceCurso }) => !inativo && !indiceCurso).slice(0, 3000)
  const porCliente = Math.min(6, NOTAS_NO_MAXIMO / clientes.length)
  const vendas: Venda[] = []
  const atendidos = [...carteiras].flatMap(([idRepresentante, carteira]) =>
    carteira.map((cliente) => ({ idRepresentante, cliente })),
  )
  for (const { idRepresentante, cliente } of atendidos) {
    const { idCliente } = cliente
    // Every shop buys again what sells well there.
    const preferidos = sorteio.alguns(sorteio.um([vendaveis.slice(0, 60), vendaveis]), 14)
    const parado = idCliente > ULTIMO_EXEMPLO && sorteio.chance(0.15)
    const quantas = Math.round(porCliente * (0.4 + sorteio.real() * 1.2))
    const total = QUANTAS[idCliente] ?? (idCliente > ULTIMO_EXEMPLO ? quantas : 5)
    for (let feita = 0; feita < total; feita++) {
      // The latest sale of many is still on its way.
      const [inicio, fim] = parado ? [-364, -95] : feita ? [-364, 0] : [-50, 12]
      const dia = idCliente === EXEMPLO.EM_ATRASO && !feita ? -40 : sorteio.inteiro(inicio, fim)
      const avulsa = sorteio.chance(0.04) ? BONIFICACAO : VENDA
      const tipoTransacao = idCliente === EXEMPLO.SEM_PROBLEMAS && feita <= FEIRA ? feita || VENDA : avulsa
      vendas.push(criaVenda(sorteio, { dia, cliente, idRepresentante, tipoTransacao, preferidos, coloridos }))
    }
  }
  vendas.sort((a, b) => a.dia - b.dia)
  vendas.forEach((venda, posicao) => {
    venda.numero = 48_001 + posicao
  })
  vendas
    .filter(({ dia }) => dia > 0)
    .forEach((venda, posicao) => {
      ;[venda.posicao, venda.bloqueio] = SITUACOES_ABERTAS[posicao % SITUACOES_ABERTAS.length]
    })
  return vendas
}

interface ReceitaVenda extends Pick<Venda, 'dia' | 'cliente' | 'idRepresentante' | 'tipoTransacao'> {
  preferidos: Produto[]
  coloridos: Set<number>
}

function criaVenda(sorteio: Sorteio, receita: ReceitaVenda): Venda {
  const { preferidos, coloridos, ...venda } = receita
  const { cliente, tipoTransacao } = venda
  const dele = CONDICOES.find(({ id }) => id === cliente.idCondicaoPagamento) ?? CONDICOES[1]
  const condicao = COM_COBRANCA.includes(tipoTransacao) ? dele : REMESSA
  const fator = fatorDaCapa(condicao, cliente)
  const itens = sorteio.alguns(preferidos, sorteio.inteiro(2, 5)).map((produto) => {
    const passo = produto.quantidadeMultiplaVenda || (produto.idGrade ? 1 : 3)
    const quantidade = passo * sorteio.inteiro(1, 6)
    const padrao = precoPadrao(produto, quantidade)
    const desconto = sorteio.um([0, 0, 0, 3, 5, 8])
    const preco = arredonda(padrao * fator * (1 - desconto / 100), 4)
    const liquido = arredonda(quantidade * preco)
    const ipi = arredonda((liquido * produto.percentualIpi) / 100)
    return {
      produto,
      idCombinacao: coloridos.has(produto.idProduto) ? 1 + (cliente.idCliente % 2) : null,
      quantidade,
      padrao,
      desconto,
      preco,
      liquido,
      ipi,
      total: arredonda(liquido + ipi),
    }
  })
  return {
    ...venda,
    itens,
    total: soma(itens),
    condicao,
    numero: 0,
    ordemCompra: sorteio.chance(0.2) ? `OC-${sorteio.inteiro(1000, 9999)}` : null,
    posicao: FATURADO,
    bloqueio: LIBERADO,
  }
}

/** What the payment term and the customer's special discounts make of a price. */
function fatorDaCapa({ percentuais = [] }: Condicao, { idDescontoEspecial, idDescontoEspecial2 }: Cliente): number {
  const especiais = [-percentualEspecial(idDescontoEspecial), -percentualEspecial(idDescontoEspecial2)]
  return [...percentuais, ...especiais].reduce((fator, percentual) => fator * (1 + percentual / 100), 1)
}

const soma = (itens: ItemVenda[]) => arredonda(itens.reduce((soma, { total }) => soma + total, 0))

/** Whether the goods of an item have left with an invoice. */
export const faturado = ({ posicao }: Venda, indice: number) =>
  posicao === FATURADO || (posicao === PARCIALMENTE_FATURADO && indice === 0)

/** What is still to be invoiced. */
export const valorAberto = (venda: Venda) =>
  venda.posicao === CANCELADO ? 0 : soma(venda.itens.filter((_, indice) => !faturado(venda, indice)))

/** The sales as far as they are invoiced. */
export function criaFaturadas(vendas: Venda[]): Venda[] {
  return vendas.flatMap((venda) => {
    const itens = venda.itens.filter((_, indice) => faturado(venda, indice))
    return itens.length ? { ...venda, dia: Math.min(venda.dia, 0), itens, total: soma(itens) } : []
  })
}

export const SERIE = '1'
/** Invoice numbers follow the order numbers, and differ from them. */
export const numeroNota = ({ numero }: Venda) => numero + 72_000

/** About so many entries of a list, from its beginning to its end. */
export function espalhados<T>(lista: T[], quantos: number): T[] {
  const passo = Math.ceil(lista.length / quantos)
  return lista.filter((_, posicao) => posicao % passo === 0)
}
