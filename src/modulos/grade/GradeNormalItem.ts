/** The positions of a size grid. */
import { Log } from '@/base/log/Log'
import { BaseDados } from '@/dados/db/BaseDados'
import type { GradeItem } from '@/dados/model/produtos'

export const GradeNormalItem = {
  /** Includes the unused positions, whose `codigo` is ".". */
  async busca(idGrade: number | undefined): Promise<GradeItem[]> {
    return idGrade ? BaseDados.buscar('GradeItem', { idgrade: idGrade }) : []
  },

  /** False also where the grid can't be read. */
  async isPossuiGrade(idGrade: number | undefined): Promise<boolean> {
    try {
      return (await GradeNormalItem.busca(idGrade)).length > 0
    } catch (erro) {
      Log.error(erro)
      return false
    }
  },
}
