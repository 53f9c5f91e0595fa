/*
 * Finds product group records by their id and returns them as a list.
 */
import { BaseDados } from '@/dados/db/BaseDados'
import type { GrupoProduto as RegistroGrupo } from '@/dados/model/produtos'

export const GrupoProduto = {
  busca(idGrupoProduto: number): Promise<RegistroGrupo[]> {
    return BaseDados.buscar('GrupoProduto', { idGrupoProduto })
  },
}
