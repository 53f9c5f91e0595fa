import { BaseDados } from '@/modulos/db/BaseDados'
import type { GrupoProduto as RegistroGrupo } from '@/modulos/model/registros'

export const GrupoProduto = {
  busca(idGrupoProduto: number): Promise<RegistroGrupo[]> {
    return BaseDados.buscar<RegistroGrupo>('GrupoProduto', { idGrupoProduto })
  },
}
