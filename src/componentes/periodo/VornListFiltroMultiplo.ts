/** The periods that list and report screens offer. Reports keep the chosen number in the profile: it never changes. */
import {
  addWeeks,
  endOfDay,
  endOfMonth,
  endOfWeek,
  startOfDay,
  startOfMonth,
  startOfWeek,
  subDays,
  subMonths,
} from 'date-fns'
import { relogio } from '@/plataforma/relogio'

export interface Periodo {
  nome: string
  valor: number
}

export interface Intervalo {
  /** 00:00 of the first day. */
  dataInicial: Date
  /** The last millisecond of the last day. */
  dataFinal: Date
}

/** In the order of their numbers, which begin with 1. Weeks begin on Sunday; the last N days come before today. */
const PERIODOS: { nome: string; dias: (hoje: Date) => [Date, Date] }[] = [
  // No period chosen: a range wide enough for every date.
  { nome: 'Selecione uma opção', dias: () => [new Date(1901, 0, 1), new Date(2050, 11, 31)] },
  { nome: '3 Últimos Dias', dias: ultimosDias(3) },
  { nome: '7 Últimos Dias', dias: ultimosDias(7) },
  { nome: '15 Últimos Dias', dias: ultimosDias(15) },
  { nome: '30 Últimos Dias', dias: ultimosDias(30) },
  { nome: '45 Últimos Dias', dias: ultimosDias(45) },
  { nome: '60 Últimos Dias', dias: ultimosDias(60) },
  { nome: 'Mês Atual', dias: mes },
  { nome: 'Mês Anterior', dias: (hoje) => mes(subMonths(hoje, 1)) },
  { nome: 'Semana Atual', dias: semana },
  { nome: 'Semana Anterior', dias: (hoje) => semana(addWeeks(hoje, -1)) },
]

export const VornListFiltroMultiplo = {
  /** No period chosen, or dates entered by hand. */
  PERIODO_SELECIONE_OPCAO: 1,
  PERIODO_7_ULTIMOS_DIAS: 3,

  montaPeriodos: (): Periodo[] => PERIODOS.map(({ nome }, posicao) => ({ nome, valor: posicao + 1 })),

  buscaPeriodo: (indice?: number): Periodo | undefined =>
    VornListFiltroMultiplo.montaPeriodos().find(({ valor }) => valor === indice),

  /** First and last day of a period as of today; an unknown number means the widest one. */
  inicializa(indice?: number): Intervalo {
    const { dias } = (PERIODOS[(indice ?? 0) - 1] ?? PERIODOS[0]) as (typeof PERIODOS)[number]
    const [primeiro, ultimo] = dias(relogio.agora())
    return { dataInicial: startOfDay(primeiro), dataFinal: endOfDay(ultimo) }
  },
}

function ultimosDias(quantidade: number): (hoje: Date) => [Date, Date] {
  return (hoje) => [subDays(hoje, quantidade), hoje]
}
function mes(dia: Date): [Date, Date] {
  return [startOfMonth(dia), endOfMonth(dia)]
}
function semana(dia: Date): [Date, Date] {
  return [startOfWeek(dia), endOfWeek(dia)]
}
