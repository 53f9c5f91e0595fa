/**
 * Valid numbers of taxpayers, telephones and products, as numbers: leading zeros come back when they are shown. They
 * belong to nobody wherever the real ones leave room for that.
 */
import { digitoVerificador } from '@/modulos/documentos/digitoVerificador'
import type { Sorteio } from './sorteio'

const PESOS_CNPJ = [6, 5, 4, 3, 2, 9, 8, 7, 6, 5, 4, 3, 2]
const PESOS_CPF = [11, 10, 9, 8, 7, 6, 5, 4, 3, 2]

/** Branch 9001: no company has so many. */
export const cnpj = (sorteio: Sorteio) => fecha(`${digitos(sorteio, 8, 48_999_999)}9001`, PESOS_CNPJ)
export const cpf = (sorteio: Sorteio) => fecha(digitos(sorteio, 9, 999_999_999), PESOS_CPF)

const digitos = (sorteio: Sorteio, quantos: number, maximo: number) =>
  String(sorteio.inteiro(1_000_000, maximo)).padStart(quantos, '0')

function fecha(raiz: string, pesos: number[]): number {
  const primeiro = raiz + digitoVerificador(raiz, pesos.slice(1))
  return Number(primeiro + digitoVerificador(primeiro, pesos))
}

/** A mobile number, from a range that no operator has. */
export const celular = (ddd: number, numero: number) => ddd * 1e9 + 900_000_000 + numero

/** A number of a shop, likewise. */
export const telefoneFixo = (ddd: number, numero: number) => ddd * 1e8 + 12_000_000 + numero

/** EAN-13 from the range that companies give out by themselves. */
export function ean(numero: number): number {
  const raiz = `2898${String(numero).padStart(8, '0')}`
  const soma = [...raiz].reduce((total, digito, posicao) => total + Number(digito) * (posicao % 2 ? 3 : 1), 0)
  return Number(raiz + ((10 - (soma % 10)) % 10))
}
