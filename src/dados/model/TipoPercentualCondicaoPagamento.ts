/** Whether the percentages of an order's header are surcharges or discounts. */
export const TipoPercentualCondicaoPagamento = {
  ACRESCIMO: 1,
  DESCONTO: 2,
} as const
export type TipoPercentualCondicaoPagamento =
  (typeof TipoPercentualCondicaoPagamento)[keyof typeof TipoPercentualCondicaoPagamento]
