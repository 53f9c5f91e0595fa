/** Number fields: what may be typed, what it means, and how a value is written in the field. */

/** The decimals that a field declares: a count, or a text that begins with one. */
export function leCasas(decimal: unknown): number | undefined {
  const casas = Number.parseInt(String(decimal), 10)
  return Number.isNaN(casas) ? undefined : casas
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

/** Keeps digits, the sign and one decimal comma: phones show a point, a comma or both on their number keys. */
export function limpaNumero(texto: string): string {
  const [inteiro = '', ...decimais] = texto
    .replace(/\.(?=.*,)/g, '')
    .replace(/[^\d.,-]|(?!^)-/g, '')
    .split(/[.,]/)
  return decimais.length ? `${inteiro},${decimais.join('')}` : inteiro
}

/** Undefined for an empty text, NaN for one that is no number yet. */
export function leDigitado(texto: string): number | undefined {
  if (!texto) return undefined
  return /\d/.test(texto) ? Number(texto.replace(',', '.')) : Number.NaN
}
