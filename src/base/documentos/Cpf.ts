/*
 * Checks a CPF by recomputing its two closing digits from the rest.
 */
import { confereDigitos, PESOS_CPF } from './digitosVerificadores'

export const Cpf = {
  valida: (cpf: unknown): boolean => confereDigitos(cpf, PESOS_CPF),
}
