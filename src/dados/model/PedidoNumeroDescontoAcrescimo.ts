/**
 * Last position, counted from 0, of the lists of typed entries: each list has six entries, not five. Loops run up to
 * and including it.
 */
export const PedidoNumeroDescontoAcrescimo = 5
export const PedidoNumeroCondicaoPagamento = 5
export const PedidoNumeroDescontoAcrescimoItem = 5
