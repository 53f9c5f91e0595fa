import { BaseDados } from '@/dados/db/BaseDados'
import { emOrdem } from '@/dados/model/ModeloDe'

/** A customer's contacts, for the screens that only show them. */
export const ClienteContato = {
  /** The active ones. */
  async busca(idCliente: number) {
    return emOrdem(await BaseDados.buscar('ClienteContato', { idCliente, ativo: true }), 'sequencia')
  },
}
