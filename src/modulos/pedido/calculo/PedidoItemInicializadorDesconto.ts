import type { EntradaPreco } from './cadeiaPreco'
import { arredonda, type Digitado, numero } from './numeros'

/** An item or a row of the product browser. */
type LinhaPreco = Pick<EntradaPreco, 'valorUnitarioPadrao' | 'quantidade' | 'percentualAcrescimo'>

const DECIMAIS = { DESCONTO: 2, ACRESCIMO: 5 }

/** Converts a typed net price, or a surcharge in money, into the percentages of the price chain, and back. */
export const PedidoItemInicializadorDesconto = {
  /** A net price below the standard one is reached by a discount; any other becomes the gross price. */
  calculaPerdentualDesconto(produto: LinhaPreco, valorUnitarioLiquido: number) {
    const padrao = numero(produto.valorUnitarioPadrao)
    const percentualDesconto = padrao && arredonda(100 - (valorUnitarioLiquido * 100) / padrao, DECIMAIS.DESCONTO)
    return percentualDesconto > 0
      ? { valorUnitario: padrao, percentualDesconto }
      : { valorUnitario: valorUnitarioLiquido, percentualDesconto: 0 }
  },

  /** The net unit price that a discount gives. */
  calculaPercentualValorLiquido(produto: LinhaPreco, percentualDesconto: number): number {
    const padrao = numero(produto.valorUnitarioPadrao)
    return arredonda(padrao - arredonda((percentualDesconto * padrao) / 100, DECIMAIS.ACRESCIMO), DECIMAIS.ACRESCIMO)
  },

  /** A surcharge in money for the whole line as a percentage, and the money that the rounded percentage gives. */
  calculaAcrescimoVirtual(produto: LinhaPreco, valorAcrescimoVirtual: Digitado | undefined) {
    const padrao = numero(produto.valorUnitarioPadrao)
    const quantidade = numero(produto.quantidade)
    if (!padrao || !quantidade) return { valorAcrescimo: 0, percentualAcrescimo: 0 }
    const porUnidade = numero(valorAcrescimoVirtual) / quantidade
    const percentualAcrescimo = arredonda((porUnidade * 100) / padrao, DECIMAIS.ACRESCIMO)
    const valorAcrescimo = arredonda((padrao * percentualAcrescimo * quantidade) / 100, DECIMAIS.ACRESCIMO)
    return { valorAcrescimo, percentualAcrescimo }
  },

  /** The line's surcharge percentage in money, unrounded. */
  calculaValorAcrescimo(item: LinhaPreco): number {
    return (numero(item.quantidade) * numero(item.percentualAcrescimo) * numero(item.valorUnitarioPadrao)) / 100
  },
}
