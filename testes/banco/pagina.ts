/** Lets a test call the database from inside a browser's page. */
import { BaseDados } from '@/modulos/db/BaseDados'
import { BaseDadosEntidadeCarregador } from '@/modulos/db/BaseDadosEntidadeCarregador'
import { ConexaoConfiguracao } from '@/modulos/db/ConexaoConfiguracao'
import { emTransacao } from '@/modulos/db/emTransacao'
import { ModelFactory } from '@/modulos/db/ModelFactory'
import { ControleVersaoMobile } from '@/modulos/db/versao/ControleVersaoMobile'
import type { ItemPedidoModel } from '@/modulos/model/ItemPedidoModel'
import '@/modulos/model/modelos'
import type { PedidoModel } from '@/modulos/model/PedidoModel'
import { DICIONARIO } from '../../servidor/empresa/dicionario'
import { casos } from './casos'

/** Stores an order in a profile's new database and gives it as it would be sent. */
async function gravaPedido(): Promise<unknown> {
  ConexaoConfiguracao.setNomeConexao('perfil.db')
  await ControleVersaoMobile.executa(DICIONARIO)
  ModelFactory.validaIntegridadeNao()
  const pedido = ModelFactory.create<PedidoModel>('Pedido', { idCliente: 1, dataInclusao: new Date(), valorTotal: 9.9 })
  for (let sequencia = 1; sequencia <= 50; sequencia++) {
    pedido.addItem(ModelFactory.create<ItemPedidoModel>('ItemPedido', { sequencia, idProduto: sequencia }))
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
  const pedido = ModelFactory.create<PedidoModel>('Pedido')
  await pedido.carregar({})
  return JSON.parse(JSON.stringify(pedido))
}

const banco = { BaseDados, ConexaoConfiguracao, casos, gravaPedido, lePedido }
export type PaginaBanco = { banco: typeof banco }

Object.assign(globalThis, { banco })
