/**
 * Compares amounts, quantities and percentages with their limits, so that a value exactly on a limit passes although
 * doubles miss it by a hair: 0.1 + 0.2 doesn't exceed 0.3. NaN is neither above, below nor equal to anything.
 */

/** Far below the smallest step that anybody types or stores (five decimals). */
const FOLGA = 1e-8
/** The error of a sum grows with its size: from a million on, the slack grows along. */
const FOLGA_RELATIVA = 1e-14

export function equivale(a: number, b: number): boolean {
  return a === b || Math.abs(a - b) <= Math.max(FOLGA, FOLGA_RELATIVA * Math.min(Math.abs(a), Math.abs(b)))
}

export function excede(valor: number, limite: number): boolean {
  return valor > limite && !equivale(valor, limite)
}

export function ficaAbaixo(valor: number, limite: number): boolean {
  return excede(limite, valor)
}
