import { agrupa } from '@/base/utils/agrupa'
import { BaseDados } from '@/dados/db/BaseDados'
import { buscaVarios } from '@/dados/db/buscaVarios'
import type { ItemListaPrecoProduto as RegistroItem } from '@/dados/model/precos'
import { chaveDe, chavesDe, type ProdutoLista } from './produtoLista'

export type ItemListaDe = (item: ProdutoLista) => Partial<RegistroItem> | undefined

/** The lines of the price lists: one for each product, whatever its combination. */
export const ItemListaPrecoProduto = {
  busca(idListaPrecoProduto: number, idProduto: number): Promise<RegistroItem[]> {
    return BaseDados.buscar('ItemListaPrecoProduto', { idListaPrecoProduto, idProduto })
  },

  /** Reads the lines of any number of items in one statement. The result gives each one's line, if its list has one. */
  async buscaVarios(itens: readonly ProdutoLista[]): Promise<ItemListaDe> {
    const linhas = agrupa(await buscaVarios('ItemListaPrecoProduto', chavesDe(itens)), chaveDe)
    return (item) => linhas.get(chaveDe(item))?.[0]
  },
}
