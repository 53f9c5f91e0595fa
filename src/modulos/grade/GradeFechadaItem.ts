/** What the boxes of a product hold. */
import { BaseDados } from '@/dados/db/BaseDados'
import { buscaVarios } from '@/dados/db/buscaVarios'
import type { GradeFechada, GradeFechadaItem as RegistroItem } from '@/dados/model/produtos'

export type TamanhoGradeFechada = RegistroItem & Pick<GradeFechada, 'idGrade' | 'gradeFechada'>

export const GradeFechadaItem = {
  /** The sizes of one closed grid, or without its id those of all the product's, grid after grid. */
  async busca(idGradeFechada: number | undefined, idProduto: number): Promise<TamanhoGradeFechada[]> {
    const grades = await BaseDados.buscar('GradeFechada', idGradeFechada ? { idGradeFechada } : { idProduto })
    const tamanhos = await buscaVarios('GradeFechadaItem', { idGradeFechada: grades.map((g) => g.idGradeFechada) })
    return grades.flatMap(({ idGradeFechada: id, idGrade, gradeFechada }) =>
      tamanhos.filter((linha) => linha.idGradeFechada === id).map((linha) => ({ ...linha, idGrade, gradeFechada })),
    )
  },
}
