/** Customers with changes that the server hasn't got yet: a download keeps those, in their contacts too. */

import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import { BaseDadosFormatValue } from '@/dados/db/BaseDadosFormatValue'
import type { Conexao } from '@/dados/db/Conexao'
import { ModelFactory } from '@/dados/db/ModelFactory'
import type { ClienteModel } from '@/dados/model/ClienteModel'
import { type Cliente, camposAlteraveis } from '@/dados/model/clientes'
import { AlteracaoCliente } from '@/modulos/cliente/AlteracaoCliente'
import { isMesmoContato, mesclaCliente } from '@/modulos/cliente/mesclaCliente'
import type { RegistroBaixado } from '../Processador'

/** By their id on the phone. */
export async function buscaAlterados(conexao: Conexao): Promise<Map<unknown, Cliente>> {
  // Some companies' dictionaries lack the column.
  if (!BaseDadosEntidade.get('Cliente', conexao).isPossuiColuna('Cliente_Sincronizado')) return new Map()
  const clientes = await BaseDados.buscar('Cliente', { clienteSincronizado: false }, conexao)
  return new Map(clientes.map((cliente) => [cliente.idCliente, cliente]))
}

/** What the representative has changed stays as it is on the phone; without a note of it, all that he may have changed. */
export async function dadosNaoEnviados(
  cliente: Cliente,
  registro: RegistroBaixado,
  conexao: Conexao,
): Promise<RegistroBaixado> {
  const { idCliente } = cliente
  const versoes = await AlteracaoCliente.busca(idCliente, conexao)
  // Where the dictionary has lost the contacts, he would seem to have deleted them.
  if (!versoes || !BaseDadosEntidade.isPossuiEntidade('ClienteContato', conexao)) {
    const dados = Object.fromEntries(camposAlteraveis.map((campo) => [campo, cliente[campo]]))
    return { ...dados, ClienteContato: undefined }
  }
  const recebidos: RegistroBaixado[] = registro.ClienteContato ?? versoes[0]?.contatos
  const daEmpresa = { ...registro, contatos: recebidos.map((contato) => comoGuardado(contato, conexao)) }
  const { pendente, contatos, ...dados } = mesclaCliente(versoes, await carrega(idCliente, conexao), daEmpresa)
  await AlteracaoCliente.grava(idCliente, [daEmpresa], conexao)
  return { ...dados, clienteSincronizado: !pendente, ClienteContato: numeraContatos(contatos) }
}

/**
 * A change of the customer has numbered his contacts anew: the company's number leads to what the deleted one said, and
 * that to the one who says the same here. One whom the representative has changed stays.
 */
export async function procuraContatos(chaves: RegistroBaixado[], conexao: Conexao): Promise<RegistroBaixado[]> {
  const alterados = await buscaAlterados(conexao)
  const achados: RegistroBaixado[] = []
  for (const chave of chaves) {
    const { idCliente } = chave
    if (!alterados.has(idCliente)) {
      achados.push(chave)
      continue
    }
    const versoes = (await AlteracaoCliente.busca(idCliente, conexao)) ?? []
    const excluido = versoes[0]?.contatos.find(({ sequencia }) => sequencia === chave.sequencia)
    if (!excluido) continue
    const { contatos } = await carrega(idCliente, conexao)
    const iguais = contatos.filter((contato) => isMesmoContato(contato, excluido))
    achados.push(...iguais.map(({ sequencia }) => ({ idCliente, sequencia })))
    const restantes = versoes.map((versao) => ({
      ...versao,
      contatos: versao.contatos.filter((contato) => !isMesmoContato(contato, excluido)),
    }))
    await AlteracaoCliente.grava(idCliente, restantes, conexao)
  }
  return achados
}

/** The server reports deleted contacts by its own numbers: they stay where they tell all contacts apart. */
export function numeraContatos(contatos: RegistroBaixado[]): RegistroBaixado[] {
  const distintas = new Set(contatos.map(({ sequencia }) => sequencia).filter(Boolean)).size === contatos.length
  return contatos.map((contato, i) => ({ ...contato, sequencia: distintas ? contato.sequencia : i + 1, ativo: true }))
}

async function carrega(idCliente: number, conexao: Conexao): Promise<ClienteModel> {
  const cliente = ModelFactory.create('Cliente', undefined, conexao)
  await cliente.carregar({ idCliente }, conexao)
  return cliente
}

/** A downloaded contact as a read brings him once he is stored. */
function comoGuardado(contato: RegistroBaixado, conexao: Conexao): RegistroBaixado {
  const { format, unformat } = BaseDadosFormatValue
  return Object.fromEntries(
    BaseDadosEntidade.get('ClienteContato', conexao).colunas.map((coluna) => [
      coluna.variavel,
      format(coluna, unformat(coluna, contato[coluna.variavel])),
    ]),
  )
}
