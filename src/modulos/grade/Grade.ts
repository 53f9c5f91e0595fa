import { BaseDados } from '@/dados/db/BaseDados'

/** The head of a size grid; its sizes are `GradeNormalItem`'s. */
export const Grade = {
  carregar: async (idGrade?: number) => (idGrade ? BaseDados.buscarPrimeiro('Grade', { idGrade }) : undefined),
}
