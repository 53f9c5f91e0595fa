/** Position of an order on the phone (`posicao`). */
export const PedidoPosicao = {
  /** Not yet sent. */
  PENDENTE: 1,
  /** Sent, or received from the server. */
  SINCRONIZADO: 2,
  /** Marked to be sent again. */
  AGUARDANDO_REENVIO: 3,
} as const
export type PedidoPosicao = (typeof PedidoPosicao)[keyof typeof PedidoPosicao]

/** Block positions in the ERP (`idPosicaoBloqueio`): ids of `PosicaoPedido`. */
export const PedidoPosicaoBloqueio = {
  BLOQUEADO: 41,
  PARCIALMENTE_BLOQUEADO: 42,
  LIBERADO: 43,
} as const
export type PedidoPosicaoBloqueio = (typeof PedidoPosicaoBloqueio)[keyof typeof PedidoPosicaoBloqueio]

/** Invoicing positions in the ERP (`idPosicaoPedido`): ids of `PosicaoPedido`. The `_SEM_PXN` ones are the older codes. */
export const PedidoPosicaoFaturamento = {
  FATURADO: 31,
  NAO_FATURADO: 32,
  PARCIALMENTE_FATURADO: 33,
  CANCELADO: 39,
  NAO_FATURADO_SEM_PXN: 1,
  BLOQUEADO_SEM_PXN: 2,
  RECUSADO_SEM_PXN: 3,
  FATURADO_SEM_PXN: 22,
  CANCELADO_SEM_PXN: 99,
} as const
export type PedidoPosicaoFaturamento = (typeof PedidoPosicaoFaturamento)[keyof typeof PedidoPosicaoFaturamento]

/** The positions offered in the order list's filter. */
export const PosicoesParaSelecao = {
  FATURADO: 31,
  NAO_FATURADO: 32,
  PARCIALMENTE_FATURADO: 33,
  CANCELADO: 39,
  BLOQUEADO: 41,
  PARCIALMENTE_BLOQUEADO: 42,
} as const
export type PosicoesParaSelecao = (typeof PosicoesParaSelecao)[keyof typeof PosicoesParaSelecao]
