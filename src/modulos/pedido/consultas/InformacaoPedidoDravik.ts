/** What the ERP reports about an order that was sent: its markers and its observation. */
import { buscaVarios } from '@/dados/db/buscaVarios'
import type { ViewInformacaoPedidoDravik } from '@/dados/model/faturamento'

export const InformacaoPedidoDravik = {
  /** By the order's id on the server. Empty for an order that was never sent, or of which the ERP says nothing. */
  async busca(idPedidoBlv?: number): Promise<Partial<ViewInformacaoPedidoDravik>> {
    const [informacao = {}] = await buscaVarios('ViewInformacaoPedidoDravik', { idPedido: [idPedidoBlv] })
    return informacao
  },
}
