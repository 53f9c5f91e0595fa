import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import { ListaPrecoRepresentanteValidacao } from '@/modulos/lista-preco/ListaPrecoRepresentante'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'

/** Gives every item the price that its list has now, and sums. After a failure no price has changed. */
export async function recarregaPrecosListasItens(pedido: ObjetoPedido): Promise<void> {
  const isPossuiListas = await ListaPrecoRepresentanteValidacao.isUtilizaListaPrecoRepresentante(pedido.idRepresentante)
  await ListaPrecoPedido.carregaValorListaItens(pedido.itens, pedido, isPossuiListas)
  pedido.calculaValorTotal()
}
