import { agrupa } from '@/base/utils/agrupa'
import { FiltroCondicao } from '@/dados/db/BaseDadosFiltro'
import { buscaVarios } from '@/dados/db/buscaVarios'
import { emOrdem } from '@/dados/model/ModeloDe'
import type { ItemListaPrecoProduto, FaixaListaPrecoProduto as RegistroFaixa } from '@/dados/model/precos'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'
import { ItemListaPrecoProduto as Itens } from './ItemListaPrecoProduto'
import { ListaPrecoProduto } from './ListaPrecoProduto'
import { chaveDe, chavesDe, type ProdutoLista } from './produtoLista'

/** A range with the line of its list, which tells until when the promotional price applies. */
export interface FaixaPreco extends RegistroFaixa {
  itemListaPreco?: Partial<ItemListaPrecoProduto>
}

/** The prices of a list by quantity. */
export const FaixaListaPrecoProduto = {
  /** The ranges of one product in one list, by `sequencia`. */
  async busca(idListaPrecoProduto: number, idProduto: number): Promise<FaixaPreco[]> {
    const item = { idListaPrecoProduto, idProduto }
    return (await FaixaListaPrecoProduto.buscaVarios([item]))(item)
  },

  /**
   * `busca` for many items, in two statements and without the `faixasGuardadas` cache. Returns a lookup by item:
   * `escolheFaixa(faixasDe(item), item.quantidade)` is the range that prices it.
   */
  async buscaVarios(itens: readonly ProdutoLista[]): Promise<(item: ProdutoLista) => FaixaPreco[]> {
    const [itemListaDe, faixas] = await Promise.all([
      Itens.buscaVarios(itens),
      buscaVarios('FaixaListaPrecoProduto', chavesDe(itens)),
    ])
    const porChave = agrupa(emOrdem(faixas, 'sequencia'), chaveDe)
    return (item) =>
      (porChave.get(chaveDe(item)) ?? []).map((faixa) => ({ ...faixa, itemListaPreco: itemListaDe(item) }))
  },

  /** The ranges of a list, for the products that may be sold. */
  buscaVisaoDinamica(idListaPrecoProduto: number, limite?: number) {
    const filtro = ListaPrecoProduto.montaFiltroListaAtiva('ItemListaPrecoProduto')
      .addFiltro('ItemListaPrecoProduto.id_Lista_Preco_Produto', FiltroCondicao.IGUAL, idListaPrecoProduto)
      .addFiltro('Produto.Inativo', FiltroCondicao.IGUAL, 0)
      .setLimit(limite)
    return VisaoDinamica.buscar<RegistroFaixa>('FaixaListaPrecoProduto', filtro)
  },
}
