/** Each record ties a payment term to a price list, with the percentage that the term gives on that list. */
import { equivale } from '@/base/utils/limites'
import { BaseDados } from '@/dados/db/BaseDados'
import { buscaVarios } from '@/dados/db/buscaVarios'
import type { CondicaoListaPrecoProduto as RegistroVinculo } from '@/dados/model/precos'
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
  buscaCondicao(listasPreco: readonly IdLista[]): Promise<RegistroVinculo[]> {
    const idListaPrecoProduto = listasPreco.map((lista) => lista.idListaPrecoProduto)
    return buscaVarios('CondicaoListaPrecoProduto', { idListaPrecoProduto })
  },

  /** The ties of a term; without a term, all of them. */
  buscaLista(idCondicaoPagamento?: number): Promise<RegistroVinculo[]> {
    return BaseDados.buscar('CondicaoListaPrecoProduto', idCondicaoPagamento ? { idCondicaoPagamento } : {})
  },

  busca(idCondicaoPagamento?: number, idListaPrecoProduto?: number): Promise<RegistroVinculo[]> {
    return BaseDados.buscar('CondicaoListaPrecoProduto', { idCondicaoPagamento, idListaPrecoProduto })
  },

  /** Reads a term's ties and returns a lookup of the discount by list: undefined for an untied list, or no term. */
  async buscaDescontos(idCondicaoPagamento?: number): Promise<(idLista?: number) => number | undefined> {
    const vinculos = idCondicaoPagamento ? await CondicaoListaPrecoProduto.buscaLista(idCondicaoPagamento) : []
    return (idLista) => {
      const vinculo = vinculos.find(({ idListaPrecoProduto }) => idListaPrecoProduto === idLista)
      // A tie holds a discount as a negative number. `0 - x`, because `-x` would turn 0 into -0.
      return vinculo && 0 - Number(vinculo.percentual ?? 0)
    }
  },

  /**
   * After an item's list has changed: where the company takes item discounts from the ties, gives it the discount of
   * the order's term on the new list, 0 without a tie. A typed discount stays, even 0. The caller recalculates the
   * item.
   *
   * `idListaAnterior` is the list that the present discount came from; undefined if the item had a former sale's price.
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

  /** Gives new items the discount of their list's tie, in one statement. An item without a tie keeps its own. */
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
