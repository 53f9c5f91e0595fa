import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import { buscaIdsLocais } from './buscaIdsLocais'

/**
 * Translates between the server's ids of customers and this database's. Nothing is remembered: an id found before a
 * rollback, or in another profile's database, would be another customer's.
 */
export const CodigoClienteBlv = {
  /** The local ids of many customers at once, by server id; those that aren't on the phone are missing. */
  buscar(idsBlv: unknown[], conexao: Conexao): Promise<Map<unknown, number>> {
    return buscaIdsLocais('SELECT id_Blv AS idBlv, id_Cliente AS id FROM Cliente WHERE id_Blv', idsBlv, conexao)
  },

  /** The server's id of a customer; 0 until it was sent. */
  async buscarCodigoBlv(idCliente: number, conexao?: Conexao): Promise<number> {
    return (await BaseDados.buscarPrimeiro('Cliente', { idCliente }, conexao))?.idBlv ?? 0
  },
}
