/** The checks of a customer before he is stored or sent. Each one throws what the user reads. */
import { Network } from '@/base/aparelho/Network'
import { CnpjCpf } from '@/base/documentos/CnpjCpf'
import { InscricaoEstadual } from '@/base/documentos/InscricaoEstadual'
import type { PerfilLogado } from '@/base/sessao/Sessao'
import { ValidaException } from '@/base/utils/ValidaException'
import { BaseDados } from '@/dados/db/BaseDados'
import type { ClienteModel } from '@/dados/model/ClienteModel'
import type { Cliente } from '@/dados/model/clientes'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'

/** The server answered that another customer has the document; `mensagem` holds its own words. */
export class DocumentoJaCadastrado extends ValidaException {
  override name = 'DocumentoJaCadastrado'
}

/** What can be told at once comes first; the phone's register and the server are asked last. */
export async function validar(cliente: ClienteModel, perfil: PerfilLogado): Promise<void> {
  validaDigitos(cliente)
  validarInscricaoEstadual(cliente)
  validarModel(cliente)
  await validarCnpjCpf(cliente, perfil)
}

/** The document must be valid, and nobody else's: neither on the phone nor, when online, on the server. */
export async function validarCnpjCpf(cliente: Partial<Cliente>, perfil: PerfilLogado): Promise<void> {
  validaDigitos(cliente)
  // As numbers: a document may be held with or without its leading zeros.
  const outros = await BaseDados.execute(
    'SELECT 1 FROM Cliente WHERE CAST(cnpj_cpf AS INTEGER) = CAST(? AS INTEGER) AND id_Cliente != ? LIMIT 1',
    [String(cliente.cnpjCpf), cliente.idCliente ?? 0],
  )
  if (outros.length) throw new ValidaException('Já existe um cadastro para o CNPJ/CPF inserido')
  await validaCnjpCpf(cliente, perfil)
}

/** Asks the server alone: `DocumentoJaCadastrado` when it knows the document, `FalhaServidor` when it couldn't say. */
export async function validaCnjpCpf({ cnpjCpf = '' }: Partial<Cliente>, perfil: PerfilLogado): Promise<void> {
  if (!Network.isOnline()) return
  const { data } = await WebServiceBelvani.getBlv(perfil, `cliente/existe/cnpj/${encodeURIComponent(cnpjCpf)}`)
  const recusa = String(data ?? '').trim()
  if (recusa) throw new DocumentoJaCadastrado(recusa)
}

export function validarInscricaoEstadual({ inscEstadual }: Partial<Cliente>): void {
  if (inscEstadual && !InscricaoEstadual.valida(inscEstadual)) throw new ValidaException('Inscrição Estadual inválida')
}

/** The required fields; the rows that the customer refers to are looked for when he is written. */
export function validarModel(cliente: ClienteModel): void {
  cliente.aoValidar()
}

function validaDigitos({ tipoInscricao, cnpjCpf }: Partial<Cliente>): void {
  if (!CnpjCpf.valida(tipoInscricao, cnpjCpf)) throw new ValidaException('CNPJ/CPF inválido')
}
