/** The ties between payment terms and price lists, each with the percentage that the term gives on the list. */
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

  /**
   * Where the company takes item discounts from the ties, gives the item the discount of the order's term on its list.
   * Without such a tie the item keeps its own. The caller computes the item again.
   */
  inicializaPercentualCondicaoPagamentoLista(item: ItemDescontoCondicao, pedido: PedidoCondicao): Promise<void> {
    return CondicaoListaPrecoProduto.inicializaPercentualItens([item], pedido)
  },

  /** The same for any number of items, in one statement. */
  async inicializaPercentualItens(itens: readonly ItemDescontoCondicao[], pedido: PedidoCondicao): Promise<void> {
    const { idCondicaoPagamento } = pedido
    if (!idCondicaoPagamento || !(await Configuracoes.isPercentualDescontoItemListaPrecoCondicaoPagamento())) return
    const vinculos = await CondicaoListaPrecoProduto.buscaLista(idCondicaoPagamento)
    const isAceitaBotaoCalculo = await Configuracoes.isAceitaBotaoCalculo().catch(() => false)
    for (const item of itens) {
      const vinculo = vinculos.find(({ idListaPrecoProduto }) => idListaPrecoProduto === item.idListaPrecoProduto)
      if (!vinculo) continue
      // A tie holds a discount as a negative number. Subtracting never gives -0.
      item.percentualDesconto = 0 - Number(vinculo.percentual ?? 0)
      const primeiro = item.itensDesconto?.[0]
      if (isAceitaBotaoCalculo && primeiro) primeiro.percentual = item.percentualDesconto
    }
  },
}
