/** Customers, who serves them, and what was arranged with them. */

import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { Conexao } from '@/dados/db/Conexao'
import { PedidoPosicao } from '@/dados/model/pedidos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { CodigoClienteBlv } from '@/empresa/integracao/CodigoClienteBlv'
import { excluiRegistros } from '../excluiRegistros'
import type { Processador, RegistroBaixado } from '../Processador'
import { soClientesLocais, trocaIdsCliente } from './idsCliente'
import { mantemRecentes } from './retencao'

export const ClienteImport: Processador = {
  entidadesFilhas: ['ClienteContato', 'ClienteObservacao', 'ClienteLimiteCredito'],
  chaveFilhas: ['idCliente'],

  async antesGravar(registros, conexao) {
    const idsBlv = registros.map(({ idCliente }) => idCliente)
    const locais = await CodigoClienteBlv.buscar(idsBlv, conexao)
    const alterados = await buscaAlterados(conexao)
    return registros
      .filter(({ idCliente }) => !alterados.has(locais.get(idCliente)))
      .map((registro) => ({
        ...registro,
        idBlv: registro.idCliente,
        idCliente: locais.get(registro.idCliente),
        clienteSincronizado: true,
        // By these numbers the server reports deleted ones.
        ClienteContato: registro.ClienteContato?.map((contato: RegistroBaixado, i: number) => ({
          ...contato,
          sequencia: contato.sequencia ?? i + 1,
          ativo: true,
        })),
        ClienteObservacao: registro.ClienteObservacao?.slice(0, 1).filter(
          ({ observacao }: RegistroBaixado) => observacao,
        ),
        ClienteLimiteCredito: registro.ClienteLimiteCredito?.slice(0, 1).filter(
          ({ idCliente }: RegistroBaixado) => idCliente,
        ),
      }))
  },

  async getFiltroExcluir(chaves, conexao, entidade) {
    const retidos = await (entidade === 'Cliente' ? buscaClientesPendentes(conexao) : buscaAlterados(conexao))
    return (await soClientesLocais(chaves, conexao)).filter(({ idCliente }) => !retidos.has(idCliente))
  },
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
    await BaseDados.execute(
      'DELETE FROM ContatoTelemarketingObservacaoNovo WHERE id_Contato NOT IN ' +
        '(SELECT id_Contato FROM ContatoTelemarketingNovo)',
      [],
      conexao,
    )
  },
}

/** Customers with changes or orders still to be sent: they stay, or an order could never reach the server. */
export async function buscaClientesPendentes(conexao: Conexao): Promise<Set<unknown>> {
  const { linhas } = await BaseDados.consulta(
    'SELECT id_Cliente FROM Pedido WHERE Posicao IN (?, ?)',
    [PedidoPosicao.PENDENTE, PedidoPosicao.AGUARDANDO_REENVIO],
    conexao,
  )
  return new Set([...(await buscaAlterados(conexao)), ...linhas.map(([id]) => id)])
}

/** Customers with changes that the server hasn't got yet. */
async function buscaAlterados(conexao: Conexao): Promise<Set<unknown>> {
  // Some companies' dictionaries lack the column.
  if (!BaseDadosEntidade.get('Cliente', conexao).isPossuiColuna('Cliente_Sincronizado')) return new Set()
  const sql = 'SELECT id_Cliente FROM Cliente WHERE Cliente_Sincronizado = 0'
  return new Set((await BaseDados.consulta(sql, [], conexao)).linhas.map(([id]) => id))
}
