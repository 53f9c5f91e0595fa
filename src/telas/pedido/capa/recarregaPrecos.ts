import { Mensagem } from '@/base/mensagem/Mensagem'
import { Falha } from '@/base/utils/Falha'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { ListaPrecoCliente } from '@/modulos/lista-preco/ListaPrecoCliente'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import { ListaPrecoRepresentanteValidacao } from '@/modulos/lista-preco/ListaPrecoRepresentante'
import { preparaDescontosItens } from '@/modulos/pedido/condicoes/descontosItens'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'

/**
 * Gives every item the price that its list has now, and sums. After a failure no price has changed. An item without a
 * list keeps its price, which may be agreed with the customer.
 */
export async function recarregaPrecosListasItens(pedido: ObjetoPedido): Promise<void> {
  const isPossuiListas = await ListaPrecoRepresentanteValidacao.isUtilizaListaPrecoRepresentante(pedido.idRepresentante)
  const daLista = pedido.itens.filter((item) => item.idListaPrecoProduto)
  await ListaPrecoPedido.carregaValorListaItens(daLista, pedido, isPossuiListas)
  pedido.calculaValorTotal()
}

/**
 * Gives every item the header's list, with its price and the discount tied to it. After a failure none has changed.
 * A price agreed with the customer goes before any list's, and stays.
 */
async function aplicaListaCapaItens(pedido: ObjetoPedido): Promise<void> {
  const [isPossuiListas, atualizaDesconto, isAcordado] = await Promise.all([
    ListaPrecoRepresentanteValidacao.isUtilizaListaPrecoRepresentante(pedido.idRepresentante),
    preparaDescontosItens(pedido, pedido),
    ListaPrecoCliente.preparaItemAcordado(pedido),
  ])
  const itens = pedido.itens.filter((item) => !isAcordado(item))
  const anteriores = new Map(itens.map((item) => [item, item.idListaPrecoProduto]))
  for (const item of itens) item.idListaPrecoProduto = pedido.idListaPrecoProduto
  try {
    await ListaPrecoPedido.carregaValorNovaLista(itens, pedido, isPossuiListas)
  } catch (erro) {
    // Restore the lists, or the items would have the new list with the old one's prices.
    for (const [item, idLista] of anteriores) item.idListaPrecoProduto = idLista
    throw erro
  }
  for (const [item, idLista] of anteriores) atualizaDesconto(item, idLista)
  pedido.calculaValorTotal()
}

/** For a header whose list has changed since `idListaAnterior`. Priced by customer, the items cost the same in any. */
export async function ofereceNovosPrecos(pedido: ObjetoPedido, idListaAnterior: number | undefined): Promise<void> {
  const { idListaPrecoProduto, itens } = pedido
  const isAlterada = idListaPrecoProduto && idListaPrecoProduto !== idListaAnterior
  if (!isAlterada || !itens.length) return
  const lidas = await Configuracoes.busca('isRecarregaPrecosTrocaLista', 'isUtilizaListaPrecoCliente')
  if (!lidas.isRecarregaPrecosTrocaLista || lidas.isUtilizaListaPrecoCliente) return
  if (!(await Mensagem.confirmacao('A lista de preços foi alterada. Deseja recarregar o preço dos itens?'))) return
  try {
    await aplicaListaCapaItens(pedido)
  } catch (erro) {
    throw new Falha('Não foi possível recarregar o preço dos itens!', erro)
  }
}
