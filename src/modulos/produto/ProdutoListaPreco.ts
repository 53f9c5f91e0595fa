import { FiltroCondicao } from '@/dados/db/BaseDadosFiltro'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'
import { ListaPrecoProduto } from '@/modulos/lista-preco/ListaPrecoProduto'

const LINHAS = 'ItemListaPrecoProduto'

/** What a product costs in the price lists that the representative may use. */
export const ProdutoListaPreco = {
  async busca(idProduto: number) {
    const filtro = await ListaPrecoProduto.montaFiltroListaDisponivel(LINHAS)
    filtro.addFiltro(`${LINHAS}.id_Produto`, FiltroCondicao.IGUAL, idProduto)
    return VisaoDinamica.buscar('ProdutoListaPreco', filtro)
  },
}
