/** Commercial terms: payment, special discounts, outbound types and carriers. */

export interface CondicaoPagamento {
  idCondicaoPagamento: number
  descricao?: string
  formaPagamento?: string
  /** A `TIPO_VENCIMENTO`. */
  tipoVencimento?: number
  ativo?: number | boolean
  idLocalCobranca?: number
  quantidadeVencimentos?: number
  valorMinimoParcela?: number
}

export interface CondicaoPagamentoAcrescimo {
  idCondicaoPagamento: number
  percentual?: number
  sequencia?: number
}

export interface DescontoEspecial {
  idDescontoEspecial: number
  percentualDesconto?: number
  descricao?: string
}

export interface EspecieSaida {
  idEspecieSaida: number
  descricao?: string
  tipoPedido?: number
}

export interface Transportador {
  idTransportador: number
  descricao?: string
  telefone?: number
  ativo?: number
}

/** The `idCondicaoPagamento` of the term whose due dates are typed on the order. */
export const CONDICAO_DIGITADA = 999

/** Due kind of a payment term (`tipoVencimento`). */
export const TIPO_VENCIMENTO = {
  VENCIMENTOS: 1,
  A_VISTA: 2,
  APRESENTACAO: 3,
  /** Shipment or transport: the term of orders that are not sales. */
  REMESSA_TRANSPORTE: 4,
} as const
export type TIPO_VENCIMENTO = (typeof TIPO_VENCIMENTO)[keyof typeof TIPO_VENCIMENTO]

/** Whether the percentages of an order's header are surcharges or discounts. */
export const TipoPercentualCondicaoPagamento = {
  ACRESCIMO: 1,
  DESCONTO: 2,
} as const
export type TipoPercentualCondicaoPagamento =
  (typeof TipoPercentualCondicaoPagamento)[keyof typeof TipoPercentualCondicaoPagamento]
