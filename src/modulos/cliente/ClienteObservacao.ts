import { BaseDados } from '@/dados/db/BaseDados'

/** A customer's observation, for the screen that only shows it. */
export const ClienteObservacao = {
  carregar: (idCliente: number) => BaseDados.buscarPrimeiro('ClienteObservacao', { idCliente }),
}
