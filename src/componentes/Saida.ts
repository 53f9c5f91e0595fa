/** The questions asked before something is left; on "Sim" each one leaves it. */

import { Mensagem, paragrafos } from '@/base/mensagem/Mensagem'
import { navegacao } from '@/base/navegacao/navegacao'
import { encerraPerfil } from '@/empresa/perfil/encerraPerfil'

export const Saida = {
  /** Closes the profile; the app itself keeps running. */
  async sairAplicativo(): Promise<void> {
    if (!(await Mensagem.confirmacao('Deseja encerrar o aplicativo?'))) return
    navegacao.proximaVoltando()
    encerraPerfil()
  },

  /** Leaves the order for the pending ones, so that the next order is built anew. */
  async sairPedido(): Promise<void> {
    if (!(await Mensagem.confirmacao('Deseja encerrar o pedido?'))) return
    navegacao.vai('home-menu-lateral.pedido-home.pedido-home-pendentes', {}, { volta: true })
  },

  async sairBrowserProduto(): Promise<void> {
    const aviso = 'Já foi informada quantidade para alguns itens. Ao acionar o voltar estes itens serão perdidos!'
    if (await Mensagem.confirmacao(paragrafos(aviso, 'Deseja realmente voltar?'))) navegacao.volta()
  },
}
