import type { PerfilLogado } from '@/base/sessao/Sessao'
import type { Cliente } from '@/dados/model/clientes'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'
import { validarCnpjCpf } from './validacoes'

/** The customer's fields, and their names in the server's answer. */
const CAMPOS = {
  razaoSocial: 'razaoSocial',
  email: 'email',
  estado: 'uf',
  cidade: 'municipio',
  logradouro: 'logradouro',
  cep: 'cep',
  telefone: 'telefone1',
  bairro: 'bairro',
  numero: 'numero',
  complemento: 'complemento',
} satisfies Partial<Record<keyof Cliente, string>>

/**
 * Name and address from the public register, by the customer's document; a field that the answer lacks comes without a
 * value. No field at all for a document that doesn't pass its check.
 */
export async function consultaDadosCliente(cliente: Partial<Cliente>, perfil: PerfilLogado): Promise<Partial<Cliente>> {
  try {
    await validarCnpjCpf(cliente, perfil)
  } catch {
    return {}
  }
  const tipo = cliente.tipoInscricao as 'J' | 'F'
  const { data } = await WebServiceBelvani.buscaDadosCliente(perfil, String(cliente.cnpjCpf), tipo)
  const dados = Object.fromEntries(Object.entries(CAMPOS).map(([campo, nome]) => [campo, data?.[nome] ?? undefined]))
  return { ...dados, telefone: leTelefone(dados.telefone) }
}

/** As the form's field stores it. The register may write two: `(51) 3333-4444 / (51) 99999-8888`. */
function leTelefone(texto: unknown): number | undefined {
  const numeros = String(texto ?? '').match(/\d[\d\s).-]*/g) ?? []
  const primeiro = numeros.map((numero) => numero.replace(/\D/g, '')).find(({ length }) => length >= 8 && length <= 14)
  return Number(primeiro) || undefined
}
