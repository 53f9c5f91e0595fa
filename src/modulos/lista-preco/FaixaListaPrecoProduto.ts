import { BaseDados } from '@/dados/db/BaseDados'
import { FiltroCondicao } from '@/dados/db/BaseDadosFiltro'
import type { ItemListaPrecoProduto, FaixaListaPrecoProduto as RegistroFaixa } from '@/dados/model/precos'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'
import { ItemListaPrecoProduto as Itens } from './ItemListaPrecoProduto'
import { ListaPrecoProduto } from './ListaPrecoProduto'

/** A range with the line of its list, which tells until when the promotional price applies. */
export interface FaixaPreco extends RegistroFaixa {
  itemListaPreco?: ItemListaPrecoProduto
}

/** The prices of a list by quantity. */
export const FaixaListaPrecoProduto = {
  async busca(idListaPrecoProduto: number, idProduto: number): Promise<FaixaPreco[]> {
    const chave = { idListaPrecoProduto, idProduto }
    const [[itemListaPreco], faixas] = await Promise.all([
      Itens.busca(idListaPrecoProduto, idProduto),
      BaseDados.buscar('FaixaListaPrecoProduto', chave),
    ])
    return faixas.map((faixa) => ({ ...faixa, itemListaPreco }))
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
