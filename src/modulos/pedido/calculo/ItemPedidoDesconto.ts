import { cascata, type Percentual, seisEntradas } from './cascata'
import { arredonda, type Digitado } from './numeros'

/** An item, a row of the product browser, or the record of a discount pop-up. */
export interface ComDescontos {
  itensDesconto: Percentual[]
  percentualDesconto?: Digitado
}

/** The six successive discounts of an item. */
export const ItemPedidoDesconto = {
  inicializaDesconto(item: Partial<ComDescontos>): void {
    item.itensDesconto = seisEntradas().map(() => ({ percentual: 0 }))
  },

  calculaDesconto(item: ComDescontos): void {
    item.percentualDesconto = arredonda(cascata(item.itensDesconto), 5)
  },
}
