/*
 * Sums the sales of the chosen period into a single block, and can open the same period day by
 * day.
 */
import { navegacao } from '@/base/navegacao/navegacao'
import type { Bloco } from '@/componentes/consulta/blocos'
import { criaConsulta } from '@/componentes/consulta/criaConsulta'
import { RelatorioEstatistico } from '@/modulos/relatorio/RelatorioEstatistico'
import { criaPeriodoGuardado } from './periodoGuardado'
import { valoresVendas } from './valoresVendas'

/** The sales of a period of the representative's choice, in one sum. */
export function RelatorioPeriodoVendasController() {
  const lista = criaConsulta(async (): Promise<Bloco[]> => {
    const linhas = await RelatorioEstatistico.busca(periodo.aplicado)
    // A period without sales gives an empty list, not a block of zeros.
    return linhas.length ? [{ titulo: 'Resultado', valores: valoresVendas(linhas) }] : []
  })
  const periodo = criaPeriodoGuardado('', lista.carrega)

  return {
    lista,
    periodo,

    vaiRelatorioEstatisticoDiario(): void {
      // Two dates and no `data` make the daily screen take them as a range.
      const { dataInicial, dataFinal } = periodo.aplicado
      navegacao.vai('home-menu-lateral.relatorio-estatistico-diario', { dataInicial, dataFinal })
    },
  }
}
