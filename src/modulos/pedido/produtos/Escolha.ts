/** What the representative has set for one product, or one combination: all that its order items will be made of. */
import type { Combinacao, Produto } from '@/dados/model/produtos'
import type { EntradaGrade } from '@/modulos/grade/rateio'
import type { Preco } from '@/modulos/lista-preco/faixas'
import { type Percentual, seisEntradas } from '../calculo/cascata'
import { soma } from '../calculo/numeros'
import { TRANSACOES, type Transacao } from '../transacoes'

export type Quantidades = Record<Transacao['quantidade'], number>

export interface Escolha extends Quantidades {
  /** The product's id; for a combination "CMB" with both ids. */
  readonly key: number | string
  readonly idProduto: number
  readonly idCombinacao?: number
  readonly produto: Produto
  readonly combinacao?: Combinacao
  /** The order's transaction type. */
  readonly tipoTransacao: number
  /** The split by size, of all types together. With closed grids, each entry has its `idGradeFechada`. */
  itensGrade: EntradaGrade[]

  /** 0 without a list. */
  idListaPrecoProduto: number
  valorUnitarioPadrao: number
  valorUnitario: number
  /** `valorUnitario`, if it was typed in the product's pop-up. A past sale's price doesn't count as typed. */
  precoDigitado?: number
  carregadoPrecoPromocional: boolean
  precoSugeridoVenda: number
  /** The `valorUnitario` that was taken over from a former sale, in place of the list's. */
  precoHistorico?: number

  percentualDesconto: number
  itensDesconto: Percentual[]
  percentualAcrescimo: number
  valorAcrescimo: number
  /** Absent until the product's pop-up was confirmed. */
  valorAcrescimoVirtual?: number
  curso?: number
  ordemCompra?: string
  dataEntrega?: Date
  observacao: string

  /** This field and the next five are calculated by `avaliaEscolha`. */
  valorUnitarioLiquido: number
  valorUnitarioLiquidoPorUnidade: number
  margemLucro: number
  margemLucroEnquadramento: number
  saldoDescontoAcrescimoFlexivel: number
  /** The net total of its sale items. */
  valorVenda: number

  /** The sale quantity is off the product's multiple, or below its minimum, where the company only warns of that. */
  produtoAlerta?: boolean
  produtoAlertaQuantidadeMinima?: boolean
}

export const SEM_QUANTIDADE: Readonly<Quantidades> = {
  quantidade: 0,
  quantidadeTroca: 0,
  quantidadeBonificacao: 0,
  quantidadeConsignacao: 0,
  quantidadeComodato: 0,
  quantidadeFeira: 0,
}

/** Without quantity, list or price. */
export function criaEscolha(produto: Produto, tipoTransacao: number): Escolha {
  return {
    key: produto.idProduto,
    idProduto: produto.idProduto,
    produto,
    tipoTransacao,
    ...SEM_QUANTIDADE,
    itensGrade: [],
    idListaPrecoProduto: 0,
    valorUnitarioPadrao: 0,
    valorUnitario: 0,
    carregadoPrecoPromocional: false,
    precoSugeridoVenda: 0,
    percentualDesconto: 0,
    itensDesconto: seisEntradas().map(() => ({ percentual: 0 })),
    percentualAcrescimo: 0,
    valorAcrescimo: 0,
    observacao: '',
    valorUnitarioLiquido: 0,
    valorUnitarioLiquidoPorUnidade: 0,
    margemLucro: 0,
    margemLucroEnquadramento: 0,
    saldoDescontoAcrescimoFlexivel: 0,
    valorVenda: 0,
  }
}

/** A combination starts with its product's list and standard price; once it has a quantity, its own range prices it. */
export function criaEscolhaCombinacao(doProduto: Escolha, combinacao: Combinacao): Escolha {
  const { produto, tipoTransacao, idListaPrecoProduto, valorUnitarioPadrao } = doProduto
  const { carregadoPrecoPromocional, precoSugeridoVenda } = doProduto
  return {
    ...criaEscolha(produto, tipoTransacao),
    key: chaveCombinacao(combinacao),
    idCombinacao: combinacao.idCombinacao,
    combinacao,
    idListaPrecoProduto,
    valorUnitarioPadrao,
    valorUnitario: valorUnitarioPadrao,
    carregadoPrecoPromocional,
    precoSugeridoVenda,
    ...condicoesDe(doProduto),
  }
}

export function chaveCombinacao({ idProduto, idCombinacao }: Combinacao): string {
  return `CMB${idProduto}_${idCombinacao}`
}

/** The fields that a combination always copies from its product. */
export function condicoesDe(doProduto: Escolha) {
  const { ordemCompra, dataEntrega, curso, observacao } = doProduto
  const { valorAcrescimo, percentualDesconto, percentualAcrescimo } = doProduto
  const itensDesconto = seisEntradas(doProduto.itensDesconto)
  return {
    ordemCompra,
    dataEntrega,
    curso,
    observacao,
    valorAcrescimo,
    percentualDesconto,
    percentualAcrescimo,
    itensDesconto,
  }
}

/** What `valorAcrescimoVirtual` is spread over: the product, or all its chosen combinations at their mean price. */
export function baseAcrescimo(doProduto: Escolha, combinacoes: readonly Escolha[]) {
  const quantidade = soma(combinacoes, (combinacao) => combinacao.quantidade)
  if (!quantidade) return doProduto
  const valor = soma(combinacoes, (combinacao) => combinacao.quantidade * combinacao.valorUnitarioPadrao)
  return { quantidade, valorUnitarioPadrao: valor / quantidade }
}

export function produtoPossuiQuantidade(quantidades: Quantidades): boolean {
  return TRANSACOES.some(({ quantidade }) => quantidades[quantidade] !== 0)
}

/** The split of one type's quantity. */
export function tamanhosDe({ itensGrade, tipoTransacao }: Escolha, tipo: number): EntradaGrade[] {
  return itensGrade.filter((entrada) => (entrada.tipoTransacao ?? tipoTransacao) === tipo)
}

/** Overwrites a typed price too. */
export function definePreco(escolha: Escolha, { preco, isPromocional, precoSugeridoVenda }: Preco): void {
  escolha.valorUnitarioPadrao = preco
  escolha.valorUnitario = preco
  escolha.precoDigitado = undefined
  escolha.carregadoPrecoPromocional = isPromocional
  escolha.precoSugeridoVenda = precoSugeridoVenda
  escolha.precoHistorico = undefined
}
