/** Sends one customer to the server, and stores what it answers. */
import type { PerfilLogado } from '@/base/sessao/Sessao'
import { protegeTexto } from '@/base/utils/textoSimples'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { NomeEntidade } from '@/dados/db/Entidades'
import { emTransacao } from '@/dados/db/emTransacao'
import type { ClienteModel } from '@/dados/model/ClienteModel'
import { type Cliente, ClienteProdutorRural } from '@/dados/model/clientes'
import { FalhaServidor } from '@/empresa/integracao/respostas'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'
import { AlteracaoCliente } from './AlteracaoCliente'
import { saidaClientes } from './saidaClientes'

export interface RetornoCliente {
  /** The customer's id on the server. */
  idCliente: number
}

export const ClienteExport = {
  /**
   * As a new customer while he has no server id, else as a change. Leaves the stored customer and the record as they are.
   * Fails with a `FalhaServidor`, whose `status` tells a refusal from a request that got no answer.
   */
  async exporta(perfil: PerfilLogado, cliente: ClienteModel): Promise<RetornoCliente> {
    const caminho = cliente.idBlv ? `cliente/${cliente.idBlv}` : 'cliente'
    await AlteracaoCliente.anotaEnvio(cliente)
    const { data } = await WebServiceBelvani.post(perfil, caminho, montaCorpo(perfil, cliente))
    const idCliente = Number(data?.idCliente) || cliente.idBlv
    // Marked as known without an id, he would never be sent again, and none of his orders could follow him.
    if (!idCliente) throw new FalhaServidor('O servidor não informou o código do cliente.')
    return { idCliente }
  },

  /** Marks the stored customer as known to the server; his contacts, observation and credit limit aren't touched. */
  async gravaRetorno(cliente: ClienteModel, { idCliente: idBlv }: RetornoCliente): Promise<void> {
    await emTransacao(async (conexao) => {
      await BaseDados.regravar('Cliente', { ...cliente, idBlv, clienteSincronizado: true }, conexao)
      await saidaClientes.desfazExclusao(idBlv, conexao)
    })
  },

  /** Names the customer in a message. */
  formataErro: ({ razaoSocial = '' }: Partial<Cliente>): string => `Cliente: ${protegeTexto(razaoSocial)}`,
}

/** The billing address is always the main one. */
function montaCorpo({ idRepresentante }: PerfilLogado, cliente: ClienteModel): object {
  const { observacao, produtorRural } = cliente
  const contatos = seDefinida('ClienteContato', cliente.contatos)
  return {
    ...cliente,
    contatos,
    produtorRural: produtorRural === true || produtorRural === ClienteProdutorRural.SIM.key,
    clienteRepresentante: [{ idRepresentante }],
    clienteObservacao: seDefinida('ClienteObservacao', observacao.observacao ? [observacao] : []),
    clienteContato: contatos,
    logradouroCobranca: cliente.logradouro,
    cidadeCobranca: cliente.cidade,
    estadoCobranca: cliente.estado,
    numeroCobranca: cliente.numero,
    cepCobranca: cliente.cep,
    complementoCobranca: cliente.complemento,
    razaoSocialLonga: cliente.razaoSocial,
  }
}

/** Left out where the dictionary lacks the entity: the phone's empty list would take the company's own rows away. */
function seDefinida<T>(entidade: NomeEntidade, lista: T[]): T[] | undefined {
  return BaseDadosEntidade.isPossuiEntidade(entidade, BaseDados.getConexao()) ? lista : undefined
}
