/** Figures under a heading, and the sums by month and by day that are shown so. */
import { addMonths, startOfDay, startOfMonth } from 'date-fns'
import { shallowRef } from 'vue'
import { filtros } from '@/base/filtros/filtros'
import { Data } from '@/base/utils/Data'
import type { Lista } from '@/componentes/lista/Lista'

/** Amounts as they are written, by their labels. The last one is the result. */
export type Valores = Record<string, string>

export interface Bloco {
  titulo: string
  valores?: Valores
}

export interface BlocoPeriodo extends Bloco {
  /** Local midnight of the period's first day. */
  data: Date
}

export function emReais(valores: Record<string, number>): Valores {
  return Object.fromEntries(Object.entries(valores).map(([rotulo, valor]) => [rotulo, filtros.money(valor)]))
}

const PERIODOS = {
  mes: { inicio: startOfMonth, titulo: Data.dataExtensoMes },
  dia: { inicio: startOfDay, titulo: Data.dataExtensoDia },
}

/** One block for each month or day that has rows, newest first. A row without a date belongs to none. */
export function somaPor<T>(
  periodo: keyof typeof PERIODOS,
  linhas: readonly T[],
  dataDe: (linha: T) => Date | undefined,
  soma: (grupo: T[]) => Valores,
): BlocoPeriodo[] {
  const { inicio, titulo } = PERIODOS[periodo]
  const grupos = new Map<number, T[]>()
  for (const linha of linhas) {
    const data = dataDe(linha)
    if (!data) continue
    const chave = inicio(data).getTime()
    const grupo = grupos.get(chave)
    if (grupo) grupo.push(linha)
    else grupos.set(chave, [linha])
  }
  return [...grupos]
    .sort(([a], [b]) => b - a)
    .map(([chave, grupo]) => ({ data: new Date(chave), titulo: titulo(chave), valores: soma(grupo) }))
}

/** The month whose days a screen lists; turning to another reads the list again. */
export function criaMes(inicial: Date, lista: Pick<Lista, 'carrega' | 'rolagem'>) {
  const inicio = shallowRef(startOfMonth(inicial))
  return {
    get inicio() {
      return inicio.value
    },
    async avanca(meses: number): Promise<void> {
      inicio.value = addMonths(inicio.value, meses)
      await lista.carrega()
      lista.rolagem?.inicio()
    },
  }
}
export type Mes = ReturnType<typeof criaMes>
