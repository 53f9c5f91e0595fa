interface ItemFlexivel {
  valorTotalLiquido?: number
  valorUnitarioPadrao?: number
  quantidade?: number | ''
}

export interface PedidoFlexivel {
  itens: readonly ItemFlexivel[]
  /** The order's amount as it is stored; 0 for a new order. */
  descontoAcrescimoFlexivelInicial: number
}

/** How far items were sold from their standard price, in money: negative for a discount. Nothing is rounded. */
export const CalculadorDescontoAcrescimoFlexivel = {
  calcula(valorTotalLiquido = 0, valorUnitarioPadrao = 0, quantidade: number | '' = 0): number {
    return valorTotalLiquido - valorUnitarioPadrao * (quantidade || 0)
  },

  getDescontoAcrescimoFlexivelPedido({ itens }: Pick<PedidoFlexivel, 'itens'>): number {
    let saldo = 0
    for (const { valorTotalLiquido, valorUnitarioPadrao, quantidade } of itens) {
      saldo += CalculadorDescontoAcrescimoFlexivel.calcula(valorTotalLiquido, valorUnitarioPadrao, quantidade)
    }
    return saldo
  },

  /** What a save of the order adds to the phone's balance. */
  calculaPedido(pedido: PedidoFlexivel): number {
    const atual = CalculadorDescontoAcrescimoFlexivel.getDescontoAcrescimoFlexivelPedido(pedido)
    return atual - pedido.descontoAcrescimoFlexivelInicial
  },
}
