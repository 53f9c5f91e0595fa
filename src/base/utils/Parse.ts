/** Tolerant reading of numbers and texts that come from rows, forms and the server. */
export const Parse = {
  /** Nothing to 0; any other value stays what it is, a text included. With `inteiro`, the integer it begins with. */
  Number: numero,

  /** Reads a plain decimal number ("." as decimal mark) and rounds it; nothing counts as 0. */
  Quantidade(valor: unknown, casas = 0): number {
    return arredonda(valor === undefined ? 0 : leNumero(valor), casas)
  },

  /** Reads a number typed in the Brazilian or the plain form and rounds it, to 2 decimals unless told otherwise. */
  Float(valor: unknown, casas?: number): number {
    return arredonda(leNumero(typeof valor === 'string' ? pontoDecimal(valor) : valor), casas || 2)
  },

  /** Nothing, the empty text and "null" to the empty text. */
  Empty: texto,
  String: texto,
}

function numero(valor: unknown, inteiro: true): number
function numero<T>(valor: T, inteiro?: false): Exclude<T, undefined> | 0
function numero(valor: unknown, inteiro?: boolean): unknown {
  if (valor === undefined || valor === '' || valor === 'undefined' || valor === 'null') return 0
  return inteiro ? Number.parseInt(String(valor), 10) : valor
}

function texto<T>(valor: T): Exclude<T, undefined> | '' {
  return valor === undefined || valor === 'null' ? '' : (valor as Exclude<T, undefined>)
}

/** The number that a value is or plainly reads as: null and blank texts are 0, all else that is no number is NaN. */
export function leNumero(valor: unknown): number {
  if (typeof valor === 'number') return valor
  if (valor === null) return 0
  if (typeof valor !== 'string') return Number.NaN
  const limpo = valor.trim()
  return limpo === '' || /^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i.test(limpo) ? Number(limpo) : Number.NaN
}

/** By the number's binary value, so 1.005 gives 1: the server rounds alike. The display filters don't. */
export function arredonda(valor: number, casas: number): number {
  return Number(valor.toFixed(casas)) + 0
}

/** A single point is the decimal mark; otherwise points group thousands and the first comma is the decimal mark. */
function pontoDecimal(texto: string): string {
  if (texto.split('.').length === 2 && !texto.includes(',')) return texto
  return texto.replaceAll('.', '').replace(',', '.')
}
