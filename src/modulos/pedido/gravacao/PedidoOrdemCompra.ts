import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import type { ObjetoPedido } from '../ObjetoPedido'

/** Where the company uses one purchase order for a whole order, it is typed on the header and stored on the items. */
export const PedidoOrdemCompra = {
  /** After a load. An order that came from the company has the number on its header only. */
  async inicializa(pedido: ObjetoPedido): Promise<void> {
    const [primeiro] = pedido.itens
    if (!primeiro?.ordemCompra || !(await Configuracoes.isUtilizaOrdemCompraSim())) return
    pedido.ordemCompra = primeiro.ordemCompra
  },

  /** Before a save. */
  async inicializaItens(pedido: ObjetoPedido): Promise<void> {
    if (!(await Configuracoes.isUtilizaOrdemCompraSim())) return
    for (const item of pedido.itens) item.ordemCompra = pedido.ordemCompra
  },
}
