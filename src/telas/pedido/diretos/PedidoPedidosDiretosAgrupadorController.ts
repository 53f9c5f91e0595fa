/** The list of direct orders: all of them, or as a notification the unread ones with their read marks. */
import { reactive } from 'vue'
import { Log } from '@/base/log/Log'
import { navegacao } from '@/base/navegacao/navegacao'
import { criaLista } from '@/componentes/lista/Lista'
import { type PedidoDireto, PedidosDiretos } from '@/modulos/pedido/PedidosDiretos'

export function PedidoPedidosDiretosAgrupadorController(action?: 'notificacao') {
  const notificacao = action === 'notificacao'
  const lista = criaLista<PedidoDireto>({
    entidade: 'PedidosDiretosAgrupador',
    async busca() {
      const pedidos = await PedidosDiretos.buscaPedidos(notificacao ? { lido: 0 } : {})
      for (const pedido of pedidos) pedido.lido = false
      return pedidos
    },
  })

  return {
    notificacao,
    lista,

    /** The mark changes at once; the write follows. */
    atualizaPedido(pedido: PedidoDireto): Promise<void> {
      pedido.lido = !pedido.lido
      return PedidosDiretos.atualizaPedido(pedido, pedido.lido).catch(Log.error)
    },

    async navegaItensPedido(pedido: PedidoDireto) {
      try {
        if (notificacao) await PedidosDiretos.atualizaPedido(pedido, true)
        pedido.lido = notificacao
        navegacao.vai('home-menu-lateral.pedido-pedidos-diretos', { pedido: pedido.pedidoDravik })
      } catch (erro) {
        Log.error(erro)
      }
    },

    async atualizaPedidoTodos() {
      try {
        await PedidosDiretos.atualizaTodosPedido()
        for (const pedido of lista.linhas ?? []) reactive(pedido).lido = true
      } catch (erro) {
        Log.error(erro)
      }
    },
  }
}
