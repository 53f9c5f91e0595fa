/** The two digits at the end of a CPF or CNPJ that prove the others. */
import { Texto } from '@/base/utils/Texto'

export const PESOS_CPF = [11, 10, 9, 8, 7, 6, 5, 4, 3, 2]
export const PESOS_CNPJ = [6, 5, 4, 3, 2, 9, 8, 7, 6, 5, 4, 3, 2]

/** Of a number, or a text of digits alone; leading zeros may be missing. */
export function confereDigitos(documento: unknown, pesos: readonly number[]): boolean {
  const tamanho = pesos.length + 1
  const digitos = String(Texto.zerosEsquerda(documento, tamanho) || '')
  if (digitos.length !== tamanho || /\D/.test(digitos)) return false
  return digitos.endsWith(digitosVerificadores(digitos.slice(0, -2), pesos))
}

/** What belongs behind the other digits. The first one is proven by all weights but the first. */
export function digitosVerificadores(raiz: string, pesos: readonly number[]): string {
  const primeiro = modulo11(raiz, pesos.slice(1))
  return `${primeiro}${modulo11(raiz + primeiro, pesos)}`
}

/** 10 and 11 count as 0. */
function modulo11(digitos: string, pesos: readonly number[]): number {
  const soma = pesos.reduce((total, peso, posicao) => total + peso * Number(digitos[posicao]), 0)
  return soma % 11 < 2 ? 0 : 11 - (soma % 11)
}
