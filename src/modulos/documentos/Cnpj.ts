import { Texto } from '@/modulos/utils/Texto'
import { digitoVerificador } from './digitoVerificador'

const PESOS = [6, 5, 4, 3, 2, 9, 8, 7, 6, 5, 4, 3, 2]

export const Cnpj = {
  /** A number, or a text of digits alone; leading zeros may be missing. */
  valida(cnpj: unknown): boolean {
    const digitos = String(Texto.zerosEsquerda(cnpj, 14) || '')
    if (!/^\d{14}$/.test(digitos)) return false
    return digitos.endsWith(`${digitoVerificador(digitos, PESOS.slice(1))}${digitoVerificador(digitos, PESOS)}`)
  },
}
