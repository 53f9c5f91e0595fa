/** How the order's arithmetic reads and rounds its figures. */
import { limitaCasas } from '@/base/filtros/gerais'
import { arredonda, Parse } from '@/base/utils/Parse'

export { arredonda }

/** A figure as forms leave it: the empty text when it was cleared. */
export type Digitado = number | ''

/** What is absent, empty or no number counts 0; a typed text counts as the number that it reads as. */
export function numero(valor: unknown): number {
  if (typeof valor === 'number') return valor || 0
  return typeof valor === 'string' ? Parse.Float(valor, 10) || 0 : 0
}

/** Rounds to the product's `casasDecimaisPreco`, kept within bounds: the company's data may hold any number there. */
export function arredondaPreco(preco: number, produto?: { casasDecimaisPreco?: number }): number {
  return arredonda(preco, limitaCasas(numero(produto?.casasDecimaisPreco)))
}

export function soma<T>(lista: readonly T[], valor: (elemento: T) => unknown): number {
  let total = 0
  for (const elemento of lista) total += numero(valor(elemento))
  return total
}
