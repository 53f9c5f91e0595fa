import { BaseDados } from '@/dados/db/BaseDados'
import type { ItemListaPrecoProduto as RegistroItem } from '@/dados/model/precos'

/** The lines of the price lists: one for each product, whatever its combination. */
export const ItemListaPrecoProduto = {
  busca(idListaPrecoProduto: number, idProduto: number): Promise<RegistroItem[]> {
    return BaseDados.buscar('ItemListaPrecoProduto', { idListaPrecoProduto, idProduto })
  },
}
