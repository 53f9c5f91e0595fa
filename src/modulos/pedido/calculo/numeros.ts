/** How the order's arithmetic reads and rounds its figures. */
import { Parse } from '@/base/utils/Parse'

export { arredonda } from '@/base/utils/Parse'

/** A figure as forms leave it: the empty text when it was cleared. */
export type Digitado = number | ''

/** What is absent, empty or no number counts 0; a typed text counts as the number that it reads as. */
export function numero(valor: unknown): number {
  if (typeof valor === 'number') return valor || 0
  return typeof valor === 'string' ? Parse.Float(valor, 10) || 0 : 0
}

export function soma<T>(lista: readonly T[], valor: (elemento: T) => unknown): number {
  let total = 0
  for (const elemento of lista) total += numero(valor(elemento))
  return total
}
