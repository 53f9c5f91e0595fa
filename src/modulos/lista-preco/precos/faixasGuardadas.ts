/** The ranges read so far, so that a changed quantity is priced without a trip to the database. */
import { ConexaoConfiguracao } from '@/dados/db/ConexaoConfiguracao'
import { FaixaListaPrecoProduto, type FaixaPreco } from '../FaixaListaPrecoProduto'
import { chaveDe, type ProdutoLista } from '../produtoLista'

let cacheFaixaPreco = new Map<string, FaixaPreco[]>()

export const faixasGuardadas = {
  /** Reads what is missing for any number of items, which must not change meanwhile; the result gives their ranges. */
  async busca(itens: readonly ProdutoLista[]): Promise<(item: ProdutoLista) => FaixaPreco[]> {
    // A read that `esquece` overtakes fills the cache that was dropped, not the new one.
    const cache = cacheFaixaPreco
    const faltam = itens.filter((item) => !cache.has(chaveDe(item)))
    const faixasDe = await FaixaListaPrecoProduto.buscaVarios(faltam)
    for (const item of faltam) cache.set(chaveDe(item), faixasDe(item))
    return (item) => cache.get(chaveDe(item)) ?? []
  },

  esquece(): void {
    cacheFaixaPreco = new Map()
  },
}

// Every login names its database, and list 1 of another company is another list.
ConexaoConfiguracao.addEventListner(faixasGuardadas.esquece)
