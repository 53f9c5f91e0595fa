import { confereDigitos, PESOS_CNPJ } from './digitosVerificadores'

export const Cnpj = {
  valida: (cnpj: unknown): boolean => confereDigitos(cnpj, PESOS_CNPJ),
}
