/**
 * The price chain: from an item's gross price to its net price, totals, margin and flexible amount.
 *
 * The company's server works these figures out again, so the order of the operations is part of the result, and only
 * the margin and the price per unit of measure are rounded.
 */
import { TipoPercentualCondicaoPagamento } from '@/dados/model/condicoes'
import { TIPO_TRANSACAO_VENDA } from '@/dados/model/pedidos'
import type { Produto } from '@/dados/model/produtos'
import { CalculadorDescontoAcrescimoFlexivel } from '@/modulos/controle-flex/CalculadorDescontoAcrescimoFlexivel'
import { arredonda, arredondaPreco, type Digitado, numero } from './numeros'

export interface EntradaPreco {
  tipoTransacao?: number
  quantidade?: Digitado
  valorUnitarioPadrao?: number
  valorUnitario?: Digitado
  percentualAcrescimo?: Digitado
  percentualDesconto?: Digitado
  valorAcrescimo?: Digitado
  valorDesconto?: Digitado
  indiceCurso?: number
  curso?: Digitado
  /** The course value (`indiceCurso` × `curso`) that the last calculation added to an untyped `valorUnitario`. */
  valorCursoAplicado?: number
  produto?: Pick<Produto, 'custoMercadoria' | 'quantidadePorUnidade' | 'casasDecimaisPreco'>
}

/** What the order's header does to every item's price. */
export interface CondicoesPreco {
  percentualDescontoAcrescimoCondPgto?: number
  tipoPercentualCondicaoPagamento?: number
  percentualDescontoEspecial?: number
  percentualDescontoEspecial2?: number
  segundoDescontoCumulativo?: boolean
}

/** Prices this close count as equal: the server sends prices back rounded to five decimals. */
const MESMO_PRECO = 0.000006

export function calculaCadeiaPreco(item: EntradaPreco, condicoes: CondicoesPreco) {
  const quantidade = numero(item.quantidade)
  const padrao = numero(item.valorUnitarioPadrao)
  const valorCursoAplicado = calculaCursoValor(item)
  const base = calculaDescontoEspecial(calculaValorUnitarioLiquidoBase(item, condicoes), condicoes)
  const valorUnitario = calculaValorUnitario(item)
  // For display, both are percentages of `base`; the net price itself takes the discount after the surcharge.
  const acrescimo = percentualDe(base, item.percentualAcrescimo)
  const desconto = percentualDe(base, item.percentualDesconto)
  const valorUnitarioLiquido = calculaValorUnitarioLiquido(base, item)
  const valorTotalLiquido = valorUnitarioLiquido * quantidade
  const { receitaLiquida, margemLucro } = calculaMargemLucro(valorUnitarioLiquido, item)
  return {
    valorCursoAplicado,
    valorUnitario,
    acrescimo,
    desconto,
    valorAcrescimoTotal: quantidade * acrescimo + numero(item.valorAcrescimo),
    valorDescontoTotal: quantidade * desconto + numero(item.valorDesconto),
    valorUnitarioLiquido,
    valorTotalBruto: valorUnitario * quantidade,
    valorTotalLiquido,
    receitaLiquida,
    margemLucro,
    saldoDescontoAcrescimoFlexivel: CalculadorDescontoAcrescimoFlexivel.calcula(valorTotalLiquido, padrao, quantidade),
    valorUnitarioLiquidoPorUnidade: calculaValorUnitarioLiquidoPorUnidade(valorUnitarioLiquido, item),
  }
}

/** The net unit price that the limits of discount and surcharge look at. */
export function calculaValorSemDescontoEspecial(item: EntradaPreco, condicoes: CondicoesPreco): number {
  return calculaValorUnitarioLiquido(calculaValorUnitarioLiquidoBase(item, condicoes), item)
}

/** The totals that the server taxes. They leave out `valorDesconto`, which the server's answer overwrites. */
export function calculaTotaisTributaveis(item: EntradaPreco, condicoes: CondicoesPreco) {
  const quantidade = numero(item.quantidade)
  const base = calculaDescontoEspecial(calculaValorUnitarioLiquidoBase(item, condicoes), condicoes)
  return {
    liquido: calculaValorUnitarioLiquido(base, item, 0) * quantidade,
    bruto: calculaValorUnitario(item) * quantidade,
  }
}

export function calculaCursoValor({ indiceCurso, curso }: EntradaPreco): number {
  return numero(indiceCurso) * numero(curso)
}

/** The typed price as it is, or else `valorUnitarioPadrao` plus the course value. */
function calculaValorUnitario(item: EntradaPreco): number {
  return isPrecoDigitado(item) ? numero(item.valorUnitario) : numero(item.valorUnitarioPadrao) + calculaCursoValor(item)
}

/** A price counts as typed when it differs from `valorUnitarioPadrao`, both with and without the course value. */
export function isPrecoDigitado(item: EntradaPreco): boolean {
  const acimaDoPadrao = numero(item.valorUnitario) - numero(item.valorUnitarioPadrao)
  const cursos = [0, calculaCursoValor(item), numero(item.valorCursoAplicado)]
  return cursos.every((curso) => Math.abs(acimaDoPadrao - curso) > MESMO_PRECO)
}

/** The gross price without the course value, with the payment term's percentage. */
function calculaValorUnitarioLiquidoBase(item: EntradaPreco, condicoes: CondicoesPreco): number {
  const preco = numero(isPrecoDigitado(item) ? item.valorUnitario : item.valorUnitarioPadrao)
  const parte = percentualDe(preco, condicoes.percentualDescontoAcrescimoCondPgto)
  return condicoes.tipoPercentualCondicaoPagamento === TipoPercentualCondicaoPagamento.ACRESCIMO
    ? preco + parte
    : preco - parte
}

function calculaDescontoEspecial(preco: number, condicoes: CondicoesPreco): number {
  const primeiro = percentualDe(preco, condicoes.percentualDescontoEspecial)
  const baseSegundo = condicoes.segundoDescontoCumulativo ? preco - primeiro : preco
  return preco - (primeiro + percentualDe(baseSegundo, condicoes.percentualDescontoEspecial2))
}

/** The course value is added after the header's percentages, so they don't apply to it. */
function calculaValorUnitarioLiquido(
  base: number,
  item: EntradaPreco,
  valorDesconto = numero(item.valorDesconto),
): number {
  const quantidade = numero(item.quantidade)
  let preco = base + calculaCursoValor(item)
  preco += percentualDe(preco, item.percentualAcrescimo)
  preco -= percentualDe(preco, item.percentualDesconto)
  if (!quantidade) return preco
  return preco + numero(item.valorAcrescimo) / quantidade - valorDesconto / quantidade
}

/** A markup on the cost. Only sales above a known cost have one. */
function calculaMargemLucro(preco: number, { tipoTransacao, produto }: EntradaPreco) {
  const custo = numero(produto?.custoMercadoria)
  if (tipoTransacao !== TIPO_TRANSACAO_VENDA || !custo || custo >= preco) return { receitaLiquida: 0, margemLucro: 0 }
  const receitaLiquida = preco - custo
  return { receitaLiquida, margemLucro: arredonda((receitaLiquida * 100) / custo, 2) }
}

function calculaValorUnitarioLiquidoPorUnidade(preco: number, { produto }: EntradaPreco): number {
  const unidades = numero(produto?.quantidadePorUnidade)
  return unidades ? arredondaPreco(preco / unidades, produto) : 0
}

export function percentualDe(valor: number, percentual: unknown): number {
  return valor * (numero(percentual) / 100)
}
