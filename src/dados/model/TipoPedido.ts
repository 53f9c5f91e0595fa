/** Type of an order (`tipoPedido`). */
export const TipoPedido = {
  CONSUMO: 1,
  INDUSTRIALIZACAO: 2,
  REVENDA: 3,
  REVENDA_CONSUMIDOR: 4,
} as const
export type TipoPedido = (typeof TipoPedido)[keyof typeof TipoPedido]

/** The order types as the user sees them; also the rows of table `TipoPedido`. */
export const tipoPedidoDisponiveis: readonly { idTipoPedido: TipoPedido; descricao: string }[] = [
  { idTipoPedido: TipoPedido.CONSUMO, descricao: 'Venda para consumo' },
  { idTipoPedido: TipoPedido.INDUSTRIALIZACAO, descricao: 'Venda para industrialização' },
  { idTipoPedido: TipoPedido.REVENDA, descricao: 'Venda para revenda' },
  { idTipoPedido: TipoPedido.REVENDA_CONSUMIDOR, descricao: 'Venda para revendedor não inscrito' },
]
