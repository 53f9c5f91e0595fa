/** The products on offer for an order: as the rows of the product browser, or in the groups that lead to it. */
import { ValidaException } from '@/base/utils/ValidaException'
import { BaseDadosFiltro, type Filtro, FiltroCondicao } from '@/dados/db/BaseDadosFiltro'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { ListaPreco } from '@/modulos/lista-preco/ListaPreco'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import { LISTA_CAPA_INVALIDA, SEM_CONDICAO, SEM_LISTAS } from '../validacao/validaCapa'
import { type LinhaProduto, type PedidoProdutos, PedidoVisaoDinamicaProduto } from './PedidoVisaoDinamicaProduto'

export const ProdutoBrowserItem = {
  /** The caller's filter stays as it is. */
  async busca(
    filtro: Filtro | undefined,
    agrupador: string | undefined,
    pedido: PedidoProdutos,
    bloqueiaSelecaoProdutosSemEstoque = false,
  ): Promise<LinhaProduto[]> {
    if (await isSemListas(pedido)) return []
    const ativos = BaseDadosFiltro.create(filtro).addFiltro('Produto.Inativo', FiltroCondicao.IGUAL, 0)
    if (bloqueiaSelecaoProdutosSemEstoque) ativos.addFiltro('Produto.Quantidade_Estoque', FiltroCondicao.MAIOR, 0)
    return PedidoVisaoDinamicaProduto.buscar(ativos, agrupador, pedido)
  },

  /** Says why `busca` would offer nothing, or only products without a price, for want of a valid price list. */
  async validaListas(pedido: PedidoProdutos & { idCondicaoPagamento?: number }): Promise<void> {
    if (await isListaCapaInvalida(pedido)) throw new ValidaException(LISTA_CAPA_INVALIDA)
    if (!(await isSemListas(pedido))) return
    const isSemCondicao = !pedido.idCondicaoPagamento && (await Configuracoes.isUtilizaListaPrecoCondicaoPagamento())
    throw new ValidaException(isSemCondicao ? SEM_CONDICAO : SEM_LISTAS)
  },
}

async function isSemListas({ listasPreco, idRepresentante }: PedidoProdutos): Promise<boolean> {
  return !listasPreco?.length && (await ListaPrecoPedido.consideraListaPreco(idRepresentante))
}

/** The customer or the company may have brought it. A product mix is priced by its own lists. */
async function isListaCapaInvalida({ listasPreco, idListaPrecoProduto, idRepresentante }: PedidoProdutos) {
  if (!idListaPrecoProduto || !listasPreco?.length) return false
  if (ListaPreco.containsListaPreco(listasPreco, idListaPrecoProduto)) return false
  return (await ListaPrecoPedido.consideraListaPreco(idRepresentante)) && !(await Configuracoes.isUtilizaMixProdutos())
}
