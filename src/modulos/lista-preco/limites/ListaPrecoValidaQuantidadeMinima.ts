/** The smallest quantity of a product that its list sells. Applies to sale items only. */
import { ficaAbaixo } from '@/base/utils/limites'
import { protegeTexto } from '@/base/utils/textoSimples'
import { ValidaException } from '@/base/utils/ValidaException'
import { TIPO_TRANSACAO_VENDA } from '@/dados/model/pedidos'
import { ItemListaPrecoProduto } from '../ItemListaPrecoProduto'
import type { ProdutoLista } from '../produtoLista'

export interface ItemQuantidadeMinima extends ProdutoLista {
  produto?: { descricao?: string }
  quantidade?: number
  tipoTransacao?: number
  /** Key of the product browser's row that the item was made from. */
  indice?: number | string
}

export const ListaPrecoValidaQuantidadeMinima = {
  /** Fails with a `ValidaException` below the minimum, and when the list's line can't be read. */
  async valida(item?: ItemQuantidadeMinima): Promise<void> {
    if (item?.tipoTransacao !== TIPO_TRANSACAO_VENDA) return
    const itemListaDe = await ItemListaPrecoProduto.buscaVarios([item])
    ListaPrecoValidaQuantidadeMinima.validaQuantidade(item, itemListaDe(item))
  },

  /** `valida` for a line that was read already. For many items, read with `ItemListaPrecoProduto.buscaVarios`. */
  validaQuantidade(item: ItemQuantidadeMinima, itemLista?: { quantidadeMinimaPedido?: number }): void {
    const minima = Number(itemLista?.quantidadeMinimaPedido ?? 0)
    if (item.tipoTransacao !== TIPO_TRANSACAO_VENDA || !minima || !ficaAbaixo(Number(item.quantidade), minima)) return
    const produto = `${item.idProduto} - ${protegeTexto(item.produto?.descricao ?? '')}`
    throw new ValidaException(
      `Quantidade do item ${produto}<br> é inferior a quantidade mínima: ${minima}`,
      item.indice,
    )
  },
}
