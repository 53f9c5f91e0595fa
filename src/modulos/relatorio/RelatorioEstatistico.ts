/** What was invoiced and returned on each day, as the server summed it at the last synchronisation. */
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosFiltro } from '@/dados/db/BaseDadosFiltro'
import type { RelatorioMobile } from '@/dados/model/faturamento'

export const TipoFaturamento = { FATURADO: 1, DEVOLVIDO: 2 } as const

export const RelatorioEstatistico = {
  /** Every row, or those from the first day of a period to its last. */
  busca(periodo?: { dataInicial: Date; dataFinal: Date }): Promise<RelatorioMobile[]> {
    const filtro = BaseDadosFiltro.create()
    if (periodo) filtro.addPeriodo('Data_Faturamento', periodo.dataInicial, periodo.dataFinal)
    return BaseDados.buscar('RelatorioMobile', filtro)
  },

  /** Whatever wasn't invoiced is subtracted, also a kind that the reports have no line for. */
  calculaTotal(linhas: readonly RelatorioMobile[]): number {
    return linhas.reduce(
      (total, { tipo, valorTotal = 0 }) => total + (tipo === TipoFaturamento.FATURADO ? valorTotal : -valorTotal),
      0,
    )
  },
}
