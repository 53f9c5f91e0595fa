/**
 * Valid numbers of taxpayers, telephones and products, as numbers: leading zeros come back when they are shown. They
 * belong to nobody wherever the real ones leave room for that.
 */
import { digitosVerificadores, PESOS_CNPJ, PESOS_CPF } from '@/base/documentos/digitosVerificadores'
import type { Sorteio } from './sorteio'

/** Branch 9001: no company has so many. */
export const cnpj = (sorteio: Sorteio) => fecha(`${digitos(sorteio, 8, 48_999_999)}9001`, PESOS_CNPJ)
export const cpf = (sorteio: Sorteio) => fecha(digitos(sorteio, 9, 999_999_999), PESOS_CPF)

const digitos = (sorteio: Sorteio, quantos: number, maximo: number) =>
  String(sorteio.inteiro(1_000_000, maximo)).padStart(quantos, '0')

const fecha = (raiz: string, pesos: number[]) => Number(raiz + digitosVerificadores(raiz, pesos))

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
