import { BaseDados } from '@/dados/db/BaseDados'
import type { GrupoCadastro } from '@/dados/model/clientes'

/** The registration groups, which bring a new customer his price list. */
export const ClienteGrupoCadastro = {
  /** An empty record when there is no such group. */
  async busca(idGrupoCadastro?: number): Promise<Partial<GrupoCadastro>> {
    return (await BaseDados.buscarPrimeiro('GrupoCadastro', { idGrupoCadastro })) ?? {}
  },
}
