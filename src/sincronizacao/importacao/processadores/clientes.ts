/** Customers, who serves them, and what was arranged with them. */

import { Sessao } from '@/base/sessao/Sessao'
import { aguardaTodos } from '@/base/utils/aguardaTodos'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import { BaseDadosFormatValue } from '@/dados/db/BaseDadosFormatValue'
import type { Conexao } from '@/dados/db/Conexao'
import { ModelFactory } from '@/dados/db/ModelFactory'
import type { ClienteModel } from '@/dados/model/ClienteModel'
import { type Cliente, ClienteTipoInscricao, camposAlteraveis } from '@/dados/model/clientes'
import { saidaClientes } from '@/dados/model/saidaClientes'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { CodigoClienteBlv } from '@/empresa/integracao/CodigoClienteBlv'
import { AlteracaoCliente } from '@/modulos/cliente/AlteracaoCliente'
import { isMesmoContato, mesclaCliente } from '@/modulos/cliente/mesclaCliente'
import { excluiRegistros } from '../excluiRegistros'
import type { Processador, RegistroBaixado } from '../Processador'
import { respostaIncompleta } from '../recebeRegistros'
import { soClientesLocais, trocaIdsCliente } from './idsCliente'
import { mantemRecentes } from './retencao'

const FILHAS = ['ClienteContato', 'ClienteObservacao', 'ClienteLimiteCredito']

/** The child lists that have come in a run, as entity and server id of the customer, by the run's handle. */
const listasRecebidas = new WeakMap<Conexao, Set<string>>()

export const ClienteImport: Processador = {
  entidadesFilhas: FILHAS,
  chaveFilhas: ['idCliente'],

  async antesGravar(registros, conexao) {
    const recebidas = listasRecebidas.get(conexao) ?? new Set()
    listasRecebidas.set(conexao, recebidas)
    const idsBlv = registros.map(({ idCliente }) => idCliente)
    const deVolta = await saidaClientes.volta(idsBlv, conexao)
    const locais = await CodigoClienteBlv.buscar(idsBlv, conexao)
    const alterados = await buscaAlterados(conexao)
    const novos = new Map([...alterados.values()].filter(({ idBlv }) => !idBlv).map((novo) => [documento(novo), novo]))
    const prontos = registros.map(async (registro) => {
      // Without its id it would be a new customer at every run.
      if (!Number(registro.idCliente)) throw respostaIncompleta()
      for (const filha of FILHAS) if (registro[filha]) recebidas.add(`${filha} ${registro.idCliente}`)
      const conhecido = locais.get(registro.idCliente)
      const novo = retiraNovo(novos, registro)
      if (conhecido && novo) await une(novo, conhecido, conexao)
      const idCliente = conhecido ?? novo?.idCliente ?? deVolta.get(Number(registro.idCliente))
      // A new one may have been changed since his lost answer; one whom the office has registered replaces him.
      const alterado = alterados.get(isCadastroProprio(registro) ? idCliente : conhecido)
      const pronto = {
        ...registro,
        idBlv: registro.idCliente,
        idCliente,
        clienteSincronizado: !alterado,
        ClienteContato: registro.ClienteContato && numeraContatos(registro.ClienteContato),
        ClienteObservacao: registro.ClienteObservacao?.slice(0, 1).filter(
          ({ observacao }: RegistroBaixado) => observacao,
        ),
        ClienteLimiteCredito: registro.ClienteLimiteCredito?.slice(0, 1).filter(
          ({ idCliente }: RegistroBaixado) => idCliente,
        ),
      }
      return alterado ? { ...pronto, ...(await dadosNaoEnviados(alterado, pronto, conexao)) } : pronto
    })
    return aguardaTodos(prontos)
  },

  async getFiltroExcluir(chaves, conexao, entidade) {
    // A list that has just come is whole, and the number of a deleted contact may be another one's by now.
    const recebidas = listasRecebidas.get(conexao)
    const validas = chaves.filter(({ idCliente }) => !recebidas?.has(`${entidade} ${idCliente}`))
    const locais = await soClientesLocais(validas, conexao)
    if (entidade === 'ClienteContato') return procuraContatos(locais, conexao)
    if (entidade !== 'Cliente') return locais
    const ids = locais.map(({ idCliente }) => idCliente)
    await saidaClientes.retira(ids, true, conexao)
    return []
  },
}

/**
 * Whoever waits here as new and has the record's document is this customer: the answer to his upload was lost, or the
 * office has registered him meanwhile. The server would refuse his document for good.
 */
function retiraNovo(novos: Map<string, Cliente>, registro: RegistroBaixado): Cliente | undefined {
  const novo = registro.cnpjCpf ? novos.get(documento(registro)) : undefined
  if (novo) novos.delete(documento(novo))
  return novo
}

/** The office has given the document to a customer who is here already: the new one leaves him his orders, and goes. */
async function une({ idCliente }: Cliente, conhecido: number, conexao: Conexao): Promise<void> {
  await BaseDados.execute('UPDATE Pedido SET id_Cliente = ? WHERE id_Cliente = ?', [conhecido, idCliente], conexao)
  await saidaClientes.exclui([idCliente], conexao)
}

function isCadastroProprio({ usuario }: RegistroBaixado): boolean {
  return Boolean(usuario) && usuario === Sessao.perfil?.usuario
}

/** The same however it is punctuated, and with or without its leading zeros. */
function documento({ tipoInscricao, cnpjCpf }: Partial<Cliente>): string {
  const numero = String(cnpjCpf).replace(/\W/g, '').replace(/^0+/, '').toUpperCase()
  // Not every company says which kind it is. Only a CNPJ that has lost three zeros can be taken for a CPF.
  return numero.length <= 11 && tipoInscricao === ClienteTipoInscricao.JURIDICA.key ? `CNPJ ${numero}` : numero
}

/** What the representative has changed stays as it is on the phone; without a note of it, all that he may have changed. */
async function dadosNaoEnviados(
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

/**
 * A change of the customer has numbered his contacts anew: the company's number leads to what the deleted one said, and
 * that to the one who says the same here. One whom the representative has changed stays.
 */
async function procuraContatos(chaves: RegistroBaixado[], conexao: Conexao): Promise<RegistroBaixado[]> {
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
function numeraContatos(contatos: RegistroBaixado[]): RegistroBaixado[] {
  const distintas = new Set(contatos.map(({ sequencia }) => sequencia).filter(Boolean)).size === contatos.length
  return contatos.map((contato, i) => ({ ...contato, sequencia: distintas ? contato.sequencia : i + 1, ativo: true }))
}

/** Links that the server has removed, by the handle of the run. */
const vinculosRemovidos = new WeakMap<Conexao, RegistroBaixado[]>()

export const ClienteRepresentanteImport: Processador = {
  antesGravar: soClientesLocais,

  /** Not yet: the customer may have gone to another representative of this phone, whose links come later. */
  async getFiltroExcluir(chaves, conexao) {
    const anteriores = vinculosRemovidos.get(conexao) ?? []
    vinculosRemovidos.set(conexao, [...anteriores, ...(await soClientesLocais(chaves, conexao))])
    return []
  },
}

/** After the last import of a run. With the last link that concerns the phone the customer goes too, and his titles. */
export async function excluiVinculosRemovidos(conexao: Conexao): Promise<void> {
  await excluiRegistros('ClienteRepresentante', {}, vinculosRemovidos.get(conexao) ?? [], conexao)
  await saidaClientes.retoma(conexao)
  if (!BaseDadosEntidade.isPossuiEntidade('TitulosAbertos', conexao)) return
  await BaseDados.execute(
    'DELETE FROM TitulosAbertos WHERE ifnull(id_Cliente, 0) NOT IN (SELECT id_Cliente FROM Cliente)',
    [],
    conexao,
  )
}

export const AtividadeImport: Processador = {
  async antesGravar(registros, conexao) {
    for (const registro of registros) registro.idAtividadeBlv ||= registro.idAtividade
    return trocaIdsCliente(registros, conexao)
  },
}

export const RotaImport: Processador = {
  entidadesFilhas: ['RotaItem'],
  chaveFilhas: ['idRota'],

  async antesGravar(registros, conexao) {
    await trocaIdsCliente(
      registros.flatMap(({ RotaItem }) => RotaItem ?? []),
      conexao,
    )
    return registros
  },
}

export const ContatoTelemarketingImport: Processador = {
  entidadesFilhas: ['ContatoTelemarketingObservacaoNovo'],
  chaveFilhas: ['idContato'],

  antesGravar(registros, conexao) {
    for (const registro of registros) {
      registro.ContatoTelemarketingObservacaoNovo = registro.ContatoTelemarketingObservacaoNovo?.slice(0, 1).filter(
        ({ observacao }: RegistroBaixado) => observacao,
      )
    }
    return trocaIdsCliente(registros, conexao)
  },

  async depoisGravar(conexao) {
    const quantidade = await Configuracoes.getQuantidadeContatosTelemarketing()
    await mantemRecentes('ContatoTelemarketingNovo', 'Data_Hora', quantidade, conexao)
    if (!BaseDadosEntidade.isPossuiEntidade('ContatoTelemarketingObservacaoNovo', conexao)) return
    await BaseDados.execute(
      'DELETE FROM ContatoTelemarketingObservacaoNovo WHERE id_Contato NOT IN ' +
        '(SELECT id_Contato FROM ContatoTelemarketingNovo)',
      [],
      conexao,
    )
  },
}

/** Customers with changes that the server hasn't got yet, by their id on the phone. */
async function buscaAlterados(conexao: Conexao): Promise<Map<unknown, Cliente>> {
  // Some companies' dictionaries lack the column.
  if (!BaseDadosEntidade.get('Cliente', conexao).isPossuiColuna('Cliente_Sincronizado')) return new Map()
  const clientes = await BaseDados.buscar('Cliente', { clienteSincronizado: false }, conexao)
  return new Map(clientes.map((cliente) => [cliente.idCliente, cliente]))
}
