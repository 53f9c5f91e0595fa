import { Texto } from '@/modulos/utils/Texto'
import { digitoVerificador } from './digitoVerificador'

const PESOS = [11, 10, 9, 8, 7, 6, 5, 4, 3, 2]

export const Cpf = {
  /** A number, or a text of digits alone; leading zeros may be missing. */
  valida(cpf: unknown): boolean {
    const digitos = String(Texto.zerosEsquerda(cpf, 11) || '')
    if (!/^\d{11}$/.test(digitos)) return false
    return digitos.endsWith(`${digitoVerificador(digitos, PESOS.slice(1))}${digitoVerificador(digitos, PESOS)}`)
  },
}
