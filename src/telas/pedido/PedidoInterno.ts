import type { PerfilLogado } from '@/base/sessao/Sessao'
import { ofereceAcoesPdf } from '@/componentes/ofereceAcoesPdf'
import type { Pedido } from '@/dados/model/pedidos'
import { PdfPedido } from '@/modulos/pedido/envio/PdfPedido'

/** The PDF of a stored order, offered for viewing and sharing. */
export const PedidoInterno = {
  /** Shows its own overlay and its own failures, being offline among them; ends when the pop-up is closed. */
  gera(perfil: PerfilLogado, pedido: Partial<Pedido>): Promise<void> {
    const isPreview = PdfPedido.isPreview(pedido)
    return ofereceAcoesPdf({
      espera: isPreview ? 'Gerando Preview do Pedido...' : 'Gerando Pedido...',
      busca: () => (isPreview ? PdfPedido.preview(perfil, pedido) : PdfPedido.download(perfil, pedido)),
      assunto: 'Pedido',
    })
  },
}
