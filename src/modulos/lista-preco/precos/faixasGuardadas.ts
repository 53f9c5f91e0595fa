/** The ranges read so far, so that a changed quantity is priced without a trip to the database. */
import { ConexaoConfiguracao } from '@/dados/db/ConexaoConfiguracao'
import { FaixaListaPrecoProduto, type FaixaPreco } from '../FaixaListaPrecoProduto'
import { chaveDe, type ProdutoLista } from '../produtoLista'

let cacheFaixaPreco = new Map<string, FaixaPreco[]>()

export const faixasGuardadas = {
  /** Reads the ranges not yet cached and returns a lookup by item. The items must not change during the read. */
  async busca(itens: readonly ProdutoLista[]): Promise<(item: ProdutoLista) => FaixaPreco[]> {
    // If `esquece` runs during the read, the stale ranges go into the old map, not the new one.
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

// Forget at each login: another company's lists have the same ids.
ConexaoConfiguracao.addEventListner(faixasGuardadas.esquece)
