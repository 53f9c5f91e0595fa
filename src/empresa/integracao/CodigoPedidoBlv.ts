import type { Conexao } from '@/dados/db/Conexao'
import { buscaIdsLocais } from './buscaIdsLocais'

/** Translates the server's ids of orders to this database's. */
export const CodigoPedidoBlv = {
  /** The local ids of many orders at once, by server id; those that aren't on the phone are missing. */
  buscar(idsBlv: unknown[], conexao: Conexao): Promise<Map<unknown, number>> {
    return buscaIdsLocais(
      'SELECT id_Pedido_Blv AS idBlv, id_Pedido AS id FROM Pedido WHERE id_Pedido_Blv',
      idsBlv,
      conexao,
    )
  },
}
