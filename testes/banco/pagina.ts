/** Lets a test call the database from inside a browser's page. */
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidadeCarregador } from '@/dados/db/BaseDadosEntidadeCarregador'
import { ConexaoConfiguracao } from '@/dados/db/ConexaoConfiguracao'
import { emTransacao } from '@/dados/db/emTransacao'
import { ModelFactory } from '@/dados/db/ModelFactory'
import { ControleVersaoMobile } from '@/dados/versao/ControleVersaoMobile'
import '@/dados/model/modelos'
import { DICIONARIO } from '@servidor/empresa/dicionario'
import { casos } from './casos'

/** Stores an order in a profile's new database and gives it as it would be sent. */
async function gravaPedido(): Promise<unknown> {
  ConexaoConfiguracao.setNomeConexao('perfil.db')
  await ControleVersaoMobile.executa(DICIONARIO)
  ModelFactory.validaIntegridadeNao()
  const pedido = ModelFactory.create('Pedido', { idCliente: 1, dataInclusao: new Date(), valorTotal: 9.9 })
  for (let sequencia = 1; sequencia <= 50; sequencia++) {
    pedido.addItem(ModelFactory.create('ItemPedido', { sequencia, idProduto: sequencia }))
    pedido.addItemGrade({ itemGrade: 1, quantidade: 2 })
    pedido.addItemDesconto({ percentual: 10 })
  }
  await emTransacao((conexao) => pedido.gravarOuRegravar(conexao))
  return lePedido()
}

/** As after a start of the app: the dictionary comes from the file. */
async function lePedido(): Promise<unknown> {
  ConexaoConfiguracao.setNomeConexao('perfil.db')
  await BaseDadosEntidadeCarregador.carrega()
  const pedido = ModelFactory.create('Pedido')
  await pedido.carregar({})
  return JSON.parse(JSON.stringify(pedido))
}

const banco = { BaseDados, ConexaoConfiguracao, casos, gravaPedido, lePedido }
export type PaginaBanco = { banco: typeof banco }

Object.assign(globalThis, { banco })
