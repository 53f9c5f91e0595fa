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

/** Gives every item the header's list, with its price and the discount tied to it. After a failure none has changed. */
export async function aplicaListaCapaItens(pedido: ObjetoPedido): Promise<void> {
  const [isPossuiListas, atualizaDesconto] = await Promise.all([
    ListaPrecoRepresentanteValidacao.isUtilizaListaPrecoRepresentante(pedido.idRepresentante),
    preparaDescontosItens(pedido, pedido),
  ])
  const anteriores = new Map(pedido.itens.map((item) => [item, item.idListaPrecoProduto]))
  for (const item of pedido.itens) item.idListaPrecoProduto = pedido.idListaPrecoProduto
  try {
    await ListaPrecoPedido.carregaValorNovaLista(pedido.itens, pedido, isPossuiListas)
  } catch (erro) {
    // Restore the lists, or the items would have the new list with the old one's prices.
    for (const [item, idLista] of anteriores) item.idListaPrecoProduto = idLista
    throw erro
  }
  for (const [item, idLista] of anteriores) atualizaDesconto(item, idLista)
  pedido.calculaValorTotal()
}
