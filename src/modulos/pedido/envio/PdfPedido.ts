import type { PerfilLogado } from '@/base/sessao/Sessao'
import { CONFIG } from '@/config'
import { type Pedido, PedidoPosicao } from '@/dados/model/pedidos'
import { PdfServidor } from '@/empresa/PdfServidor'
import { montaCorpoPedido } from './corpoPedido'

/** The two PDFs of a stored order. Both operations give the file's location. */
export const PdfPedido = {
  /** True for an unsent order, and for a sent one without `idPedidoBlv`, which the download needs. */
  isPreview: ({ posicao, idPedidoBlv }: Partial<Pedido>): boolean =>
    posicao !== PedidoPosicao.SINCRONIZADO || !idPedidoBlv,

  /** Rendered from what the phone holds. */
  async preview(perfil: PerfilLogado, { idPedido, dataEntrega }: Partial<Pedido>): Promise<string> {
    const corpo = { ...(await montaCorpoPedido(perfil, idPedido)), dataEntrega }
    return PdfServidor.preview(perfil, 'preview/pdf', corpo)
  },

  /** The order as the company holds it. */
  download(perfil: PerfilLogado, { idPedidoBlv }: Partial<Pedido>): Promise<string> {
    const caminho = `pedido/${idPedidoBlv}/${CONFIG.webServiceVersao}/download`
    return PdfServidor.download(perfil, caminho, 'pedido', { usuario: perfil.usuario ?? '' })
  },
}
