import { Cnpj } from './Cnpj'
import { Cpf } from './Cpf'

export const CnpjCpf = {
  /** By the registration type: "F" natural person, "J" legal entity. */
  valida(tipoInscricao: unknown, cnpjCpf: unknown): boolean {
    if (tipoInscricao === 'F') return Cpf.valida(cnpjCpf)
    return tipoInscricao === 'J' && Cnpj.valida(cnpjCpf)
  },
}
