/** What an order item does with the goods (`tipoTransacao`). */
export const TIPO_TRANSACAO_VENDA = 1
export const TIPO_TRANSACAO_TROCA = 2
export const TIPO_TRANSACAO_BONIFICACAO = 3
export const TIPO_TRANSACAO_CONSIGNACAO = 4
export const TIPO_TRANSACAO_COMODATO = 5
export const TIPO_TRANSACAO_FEIRA = 6
