import { Log } from '@/base/log/Log'
import { BaseDados } from '@/dados/db/BaseDados'

/** Orders that the company entered in its ERP for the representative's customers. */
export const PedidosDiretos = {
  /** Whether one of them is still unread; a failed look counts as none. */
  async isExistePedidosDiretos(): Promise<boolean> {
    try {
      return (await BaseDados.execute('SELECT 1 FROM ViewPedidosDiretos WHERE Lido = 0 LIMIT 1')).length > 0
    } catch (erro) {
      Log.error(erro)
      return false
    }
  },

  /** Number of orders with unread lines. */
  async buscaQuantidadePedidos(): Promise<number> {
    const [linha] = await BaseDados.execute<{ quantidade: number }>(
      'SELECT COUNT(DISTINCT Pedido_Dravik) AS quantidade FROM ViewPedidosDiretos WHERE Lido = 0',
    )
    return linha?.quantidade ?? 0
  },
}
