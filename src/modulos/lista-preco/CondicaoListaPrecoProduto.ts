/** The ties between payment terms and price lists, each with the percentage that the term gives on the list. */
import { equivale } from '@/base/utils/limites'
import { BaseDados } from '@/dados/db/BaseDados'
import { buscaVarios } from '@/dados/db/buscaVarios'
import type { CondicaoListaPrecoProduto as Vinculo } from '@/dados/model/precos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import type { IdLista } from './produtoLista'

/** An order item, or a row of the product browser. */
export interface ItemDescontoCondicao {
  idListaPrecoProduto?: number
  percentualDesconto?: number | ''
  itensDesconto?: { percentual?: number | '' }[]
}

interface PedidoCondicao {
  idCondicaoPagamento?: number
}

export const CondicaoListaPrecoProduto = {
  /** The ties of any of the lists; none without lists. */
  buscaCondicao(listasPreco: readonly IdLista[]): Promise<Vinculo[]> {
    const idListaPrecoProduto = listasPreco.map((lista) => lista.idListaPrecoProduto)
    return buscaVarios('CondicaoListaPrecoProduto', { idListaPrecoProduto })
  },

  /** The ties of a term; without a term, all of them. */
  buscaLista(idCondicaoPagamento?: number): Promise<Vinculo[]> {
    return BaseDados.buscar('CondicaoListaPrecoProduto', idCondicaoPagamento ? { idCondicaoPagamento } : {})
  },

  busca(idCondicaoPagamento?: number, idListaPrecoProduto?: number): Promise<Vinculo[]> {
    return BaseDados.buscar('CondicaoListaPrecoProduto', { idCondicaoPagamento, idListaPrecoProduto })
  },

  /** Reads the ties of a term; the result gives the discount on a list, if they are tied. Without a term none is. */
  async buscaDescontos(idCondicaoPagamento?: number): Promise<(idLista?: number) => number | undefined> {
    const vinculos = idCondicaoPagamento ? await CondicaoListaPrecoProduto.buscaLista(idCondicaoPagamento) : []
    return (idLista) => {
      const vinculo = vinculos.find(({ idListaPrecoProduto }) => idListaPrecoProduto === idLista)
      // A tie holds a discount as a negative number. Subtracting never gives -0.
      return vinculo && 0 - Number(vinculo.percentual ?? 0)
    }
  },

  /**
   * Where the company takes item discounts from the ties, gives an item whose list was changed the discount of the
   * order's term on the new one, 0 without a tie. A typed discount stays, 0 too. The caller computes the item again.
   *
   * `idListaAnterior` is the list whose tie the item has taken: none for one that had the price of a former sale.
   */
  async inicializaPercentualCondicaoPagamentoLista(
    item: ItemDescontoCondicao,
    pedido: PedidoCondicao,
    idListaAnterior: number | undefined,
  ): Promise<void> {
    const vinculos = await buscaVinculos(pedido)
    if (!vinculos) return
    const atual = Number(item.percentualDesconto || 0)
    if (!equivale(atual, vinculos.descontoDe(idListaAnterior) ?? 0)) return
    defineDesconto(item, vinculos.descontoDe(item.idListaPrecoProduto) ?? 0, vinculos.isAceitaBotaoCalculo)
  },

  /** The discount with which any number of items start, in one statement. Without a tie an item keeps its own. */
  async inicializaPercentualItens(itens: readonly ItemDescontoCondicao[], pedido: PedidoCondicao): Promise<void> {
    const vinculos = await buscaVinculos(pedido)
    if (!vinculos) return
    for (const item of itens) {
      const desconto = vinculos.descontoDe(item.idListaPrecoProduto)
      if (desconto !== undefined) defineDesconto(item, desconto, vinculos.isAceitaBotaoCalculo)
    }
  },
}

/** Nothing where the company takes no item discounts from the ties, or the order has no term. */
async function buscaVinculos({ idCondicaoPagamento }: PedidoCondicao) {
  if (!idCondicaoPagamento || !(await Configuracoes.isPercentualDescontoItemListaPrecoCondicaoPagamento())) return
  return {
    descontoDe: await CondicaoListaPrecoProduto.buscaDescontos(idCondicaoPagamento),
    isAceitaBotaoCalculo: await Configuracoes.isAceitaBotaoCalculo().catch(() => false),
  }
}

function defineDesconto(item: ItemDescontoCondicao, desconto: number, isAceitaBotaoCalculo: boolean): void {
  item.percentualDesconto = desconto
  const primeiro = item.itensDesconto?.[0]
  if (isAceitaBotaoCalculo && primeiro) primeiro.percentual = desconto
}
