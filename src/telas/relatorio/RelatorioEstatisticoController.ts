/** The representative's sales: by month, and by day within a month or a range. */
import { endOfMonth } from 'date-fns'
import { navegacao } from '@/base/navegacao/navegacao'
import { type BlocoPeriodo, criaMes, type Mes, somaPor } from '@/componentes/consulta/blocos'
import { criaConsulta } from '@/componentes/consulta/criaConsulta'
import type { Intervalo } from '@/componentes/periodo/VornListFiltroMultiplo'
import type { RelatorioMobile } from '@/dados/model/faturamento'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { RelatorioEstatistico } from '@/modulos/relatorio/RelatorioEstatistico'
import { faturadas, valoresVendas } from './valoresVendas'

/**
 * Without an interval the read isn't limited to a period. The `data` of a month's block is what
 * the daily screen needs to show that month.
 */
export function RelatorioEstatisticoController() {
  return {
    // A month's quantity and weight leave the returns out; a day's count them too.
    lista: criaConsulta(() => somaVendas('mes', undefined, faturadas)),

    vaiRelatorioEstatisticoDiario({ data }: BlocoPeriodo): void {
      navegacao.vai('home-menu-lateral.relatorio-estatistico-diario', { data })
    },
  }
}

/**
 * Given a date, it shows the month around it and returns `mes` to change it; given a range, it
 * shows just that and returns no `mes`.
 */
export function RelatorioEstatisticoDiarioController(parametros: { data: Date } | Intervalo) {
  const somaDias = (intervalo: Intervalo) => somaVendas('dia', intervalo, (linhas) => linhas)
  if (!('data' in parametros)) return { titulo: 'Período Vendas', lista: criaConsulta(() => somaDias(parametros)) }

  // List and month need each other: `mes` is given the list, and the list reads `mes.inicio` when
  // it loads, once both exist. A month starting on 1 February 2023 ends on 28 February.
  const lista = criaConsulta(() => somaDias({ dataInicial: mes.inicio, dataFinal: endOfMonth(mes.inicio) }))
  const mes: Mes = criaMes(parametros.data, lista)
  return { titulo: 'Relatório Estatístico', lista, mes }
}

async function somaVendas(
  periodo: 'mes' | 'dia',
  intervalo: Intervalo | undefined,
  medidas: (linhas: RelatorioMobile[]) => RelatorioMobile[],
): Promise<BlocoPeriodo[]> {
  // Neither read needs the other, so they run together; if one fails, the whole sum fails.
  const [exibeMedidas, linhas] = await Promise.all([
    Configuracoes.isExibeQuantidadePesoMobile(),
    RelatorioEstatistico.busca(intervalo),
  ])
  // `medidas` picks the rows that count for quantity and weight; the other values come from the
  // whole group.
  return somaPor(
    periodo,
    linhas,
    ({ dataFaturamento }) => dataFaturamento,
    (grupo) => valoresVendas(grupo, exibeMedidas ? medidas(grupo) : undefined),
  )
}
