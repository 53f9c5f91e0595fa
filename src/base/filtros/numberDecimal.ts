/** Number fields: what may be typed, what it means, and how a value is written in the field. */
import { limitaCasas } from './gerais'

/** The decimals that a field declares: a count, or a text that begins with one. */
export function leCasas(decimal: unknown): number | undefined {
  const casas = Number.parseInt(String(decimal), 10)
  return Number.isNaN(casas) ? undefined : limitaCasas(casas)
}

/** The greatest number that fits a field of so many digits, as messages name it. */
export function maiorNumero(digitos: number | undefined, casas: number | undefined): string | undefined {
  if (!digitos) return undefined
  return casas ? `${'9'.repeat(Math.max(digitos - casas, 0))}.${'9'.repeat(casas)}` : '9'.repeat(digitos)
}

export function escreveNumero(valor: unknown, casas?: number): string {
  if (valor === undefined || valor === null || valor === '') return ''
  const numero = Number(valor)
  const texto = casas === undefined || Number.isNaN(numero) ? String(valor) : numero.toFixed(casas)
  return texto.replace('.', ',')
}

/** Keeps digits, the sign, points and commas as they were typed: what a point means shows only later. */
export function limpaNumero(texto: string): string {
  return texto.replace(/[^\d.,-]/g, '').replace(/(?!^)-/g, '')
}

const MILHARES = /^-?[1-9]\d*(\.\d{3})+$/
const MILHAR_OU_FRACAO = /^-?\d*\.\d{3}$/

/**
 * Undefined for an empty text, NaN for one that is no number.
 *
 * Points before a comma group digits, and so do points before groups of three in a field without decimals. With one
 * or two decimals "1.250" may mean either, so it is no number. Any other lone point is the comma: some keyboards have
 * no other.
 */
export function leDigitado(texto: string, casas?: number): number | undefined {
  if (!texto) return undefined
  if ((casas === 1 || casas === 2) && MILHAR_OU_FRACAO.test(texto)) return Number.NaN
  const pontosDeGrupo = !casas && MILHARES.test(texto) ? /\./g : /\.(?=.*,)/g
  return Number(texto.replace(pontosDeGrupo, '').replace(',', '.'))
}
