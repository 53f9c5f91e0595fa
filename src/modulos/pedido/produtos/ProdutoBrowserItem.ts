/** The products on offer for an order: as the rows of the product browser, or in the groups that lead to it. */
import { BaseDadosFiltro, type Filtro, FiltroCondicao } from '@/dados/db/BaseDadosFiltro'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import { type LinhaProduto, type PedidoProdutos, PedidoVisaoDinamicaProduto } from './PedidoVisaoDinamicaProduto'

export const ProdutoBrowserItem = {
  /** The caller's filter stays as it is. */
  async busca(
    filtro: Filtro | undefined,
    agrupador: string | undefined,
    pedido: PedidoProdutos,
    bloqueiaSelecaoProdutosSemEstoque = false,
  ): Promise<LinhaProduto[]> {
    if (!pedido.listasPreco?.length && (await ListaPrecoPedido.consideraListaPreco(pedido.idRepresentante))) return []
    const ativos = BaseDadosFiltro.create(filtro).addFiltro('Produto.Inativo', FiltroCondicao.IGUAL, 0)
    if (bloqueiaSelecaoProdutosSemEstoque) ativos.addFiltro('Produto.Quantidade_Estoque', FiltroCondicao.MAIOR, 0)
    return PedidoVisaoDinamicaProduto.buscar(ativos, agrupador, pedido)
  },
}
