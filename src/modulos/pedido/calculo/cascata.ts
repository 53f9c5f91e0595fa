/** The six percentages of an order's header or of an item, which apply one after the other. */
import { type Digitado, numero } from './numeros'

export interface Percentual {
  percentual?: Digitado
  /** The stored position, from 1; only on an item's discounts that were loaded from the database. */
  desconto?: number
}

const ENTRADAS = 6
/** 100 to the fifth power: the product of six percentages, divided by this, is a percentage again. */
const ESCALA = 10_000_000_000

/** The one percentage that the six amount to: 10 and 5 give 14.5. The server multiplies in this very order. */
export function cascata(entradas: readonly Percentual[]): number {
  let produto = 1
  for (let i = 0; i < ENTRADAS; i++) produto *= numero(entradas[i]?.percentual) - 100
  // The six minus signs cancel, so `produto / ESCALA` is the percentage of the price that is left: 85.5 for 10 and 5.
  return produto / -ESCALA + 100
}

/** Always six entries: copies of the first ones given, then blank ones. */
export function seisEntradas<T extends object>(entradas: readonly T[] = []): Partial<T>[] {
  return Array.from({ length: ENTRADAS }, (_, i) => ({ ...entradas[i] }))
}
