import type {
  FaixaListaPrecoProduto,
  ItemListaPrecoProduto,
  ListaPrecoProduto as RegistroLista,
} from '@/dados/model/precos'
import { TipoJuncao } from '@/empresa/configurador/TipoJuncao'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'
import { VisaoDinamicaJuncao } from '@/empresa/configurador/VisaoDinamicaJuncao'
import { ListaPrecoProduto, montaFiltroListas } from './ListaPrecoProduto'
import type { IdLista } from './produtoLista'

/** A range with the head and the line of its list. */
export interface FaixaLista extends FaixaListaPrecoProduto {
  listaPrecoProduto: Pick<RegistroLista, 'idListaPrecoProduto' | 'descricao' | 'dataValidade' | 'ativo'>
  itemListaPrecoProduto: Pick<ItemListaPrecoProduto, 'idListaPrecoProduto' | 'idProduto' | 'dataValidadePromocao'>
}

export const ListaPrecoVisaoDinamica = {
  /**
   * A product's ranges in `listas` (in all lists when there are none), sorted by list. `Ativo` and `Data_Validade` are
   * checked on the product's line, not on the list itself.
   */
  buscar(listas: readonly IdLista[] | undefined, produto: { idProduto?: number }): Promise<FaixaLista[]> {
    return ListaPrecoVisaoDinamica.buscaVarios(listas, [produto])
  },

  /** As `buscar` for any number of products, in one statement. */
  async buscaVarios(
    listas: readonly IdLista[] | undefined,
    produtos: readonly { idProduto?: number }[],
  ): Promise<FaixaLista[]> {
    const dados = VisaoDinamicaJuncao.create('FaixaListaPrecoProduto')
      .addJuncao(TipoJuncao.INNER, 'ListaPrecoProduto', ['id_Lista_Preco_Produto'])
      .addJuncaoColuna('descricao')
      .addJuncaoColuna('dataValidade')
      .addJuncaoColuna('ativo')
      .addJuncao(TipoJuncao.INNER, 'ItemListaPrecoProduto', ['id_Lista_Preco_Produto', 'id_Produto'])
      .addJuncaoColuna('dataValidadePromocao')
      .getDados()

    const filtro = montaFiltroListas(listas, 'FaixaListaPrecoProduto')
    filtro.addFiltroEm(
      'FaixaListaPrecoProduto.id_Produto',
      produtos.flatMap(({ idProduto }) => idProduto ?? []),
    )
    ListaPrecoProduto.adicionaFiltroListaAtiva(filtro, 'ItemListaPrecoProduto')

    const faixas = await VisaoDinamica.buscarVisao<FaixaLista>(dados, filtro)
    return faixas.sort((a, b) => a.idListaPrecoProduto - b.idListaPrecoProduto || a.sequencia - b.sequencia)
  },
}
