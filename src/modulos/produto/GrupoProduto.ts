import { BaseDados } from '@/dados/db/BaseDados'
import type { GrupoProduto as RegistroGrupo } from '@/dados/model/registros'

export const GrupoProduto = {
  busca(idGrupoProduto: number): Promise<RegistroGrupo[]> {
    return BaseDados.buscar<RegistroGrupo>('GrupoProduto', { idGrupoProduto })
  },
}
