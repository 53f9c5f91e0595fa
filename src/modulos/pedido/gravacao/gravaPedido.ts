/** The one way in which an order is written: checked first, then with its children and the flexible balance at once. */
import { Falha } from '@/base/utils/Falha'
import { BaseDados } from '@/dados/db/BaseDados'
import { emTransacao } from '@/dados/db/emTransacao'
import { ModelFactory } from '@/dados/db/ModelFactory'
import type { PedidoModel } from '@/dados/model/PedidoModel'
import { CalculadorDescontoAcrescimoFlexivel } from '@/modulos/controle-flex/CalculadorDescontoAcrescimoFlexivel'
import { ControleFlex } from '@/modulos/controle-flex/ControleFlex'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import { numero } from '../calculo/numeros'
import { type DatasEntrega, poeDatasEntrega, renovaDataEntrega } from '../dataEntrega'
import type { ObjetoItem } from '../ObjetoItem'
import type { ObjetoPedido } from '../ObjetoPedido'
import { explicaReferencia, retiraDispensaveis } from '../validacao/referencias'
import { PedidoOrdemCompra } from './PedidoOrdemCompra'

/** Item fields that hold `''` once cleared in a form; they are stored as numbers. */
const DIGITADOS = ['percentualDesconto', 'percentualAcrescimo', 'valorDesconto', 'valorAcrescimo', 'curso'] as const

/** Each order's latest save, for which its next save waits. */
const gravacoes = new WeakMap<object, Promise<unknown>>()

/**
 * Saves of one order run one after another, so that the second finds `idGravado` and doesn't insert it again. With
 * `datas`, these are stored in place of the object's own.
 */
export function gravaPedido(alvo: ObjetoPedido, datas?: DatasEntrega): Promise<void> {
  const pedido = alvo.observa(alvo)
  const gravacao = Promise.allSettled([gravacoes.get(pedido)]).then(() => grava(pedido, datas))
  gravacoes.set(pedido, gravacao)
  return gravacao
}

async function grava(pedido: ObjetoPedido, datas?: DatasEntrega): Promise<void> {
  // Saving a partly loaded order would replace its stored items with the incomplete ones.
  if (pedido.carga === 'lendo' || pedido.carga === 'falhou') {
    throw new Falha('O pedido não foi carregado por completo e não pode ser gravado!')
  }
  await pedido.padroesLidos
  separaSequencias(pedido.itens)
  pedido.calculaValorTotal()
  await PedidoOrdemCompra.inicializaItens(pedido)
  await renovaDataEntrega(pedido)
  await retiraDispensaveis(pedido)
  await pedido.validar()

  // Order and balance are written from this one copy: taxes may still arrive at the object meanwhile.
  const modelo = createModel(pedido)
  if (datas?.dataEntrega) poeDatasEntrega(modelo, datas)
  const { idRepresentante, descontoAcrescimoFlexivelInicial } = pedido
  const itens = pedido.itens.map(({ valorTotalLiquido, valorUnitarioPadrao, quantidade }) => ({
    valorTotalLiquido,
    valorUnitarioPadrao,
    quantidade,
  }))
  const saldo = { idRepresentante, descontoAcrescimoFlexivelInicial, itens }
  const { idPedido } = modelo
  await emTransacao(async (conexao) => {
    if (!idPedido) await modelo.gravar(conexao)
    else if (await BaseDados.isPossuiRegistro('Pedido', { idPedido }, conexao)) await modelo.regravar(conexao)
    else throw new Falha('O pedido não existe mais neste aparelho!')
    await ControleFlex.calculaSaldoFlexPedido(saldo, conexao)
  }).catch(explicaReferencia(pedido))
  pedido.idGravado = modelo.idPedido
  pedido.descontoAcrescimoFlexivelInicial =
    CalculadorDescontoAcrescimoFlexivel.getDescontoAcrescimoFlexivelPedido(saldo)
  ListaPrecoPedido.clearCache()
}

/** The storable form of an order: a copy that shares nothing with it. */
export function createModel(pedido: ObjetoPedido): PedidoModel {
  const modelo = ModelFactory.create('Pedido', pedido)
  modelo.idPedido = pedido.idPedido ?? pedido.idGravado
  modelo.idCliente = pedido.cliente.idCliente
  for (const despesa of ['frete', 'seguro', 'despesaAcessoria'] as const) modelo[despesa] &&= numero(modelo[despesa])
  for (const item of pedido.itens) {
    const modeloItem = ModelFactory.create('ItemPedido', item)
    for (const campo of DIGITADOS) if (typeof modeloItem[campo] === 'string') modeloItem[campo] = numero(item[campo])
    modelo.addItem(modeloItem)
    for (const tamanho of item.itensGrade) modelo.addItemGrade({ ...tamanho })
    for (const { percentual } of item.itensDesconto) modelo.addItemDesconto({ percentual: numero(percentual) })
  }
  for (const { percentual } of pedido.listaDescontoAcrescimo) modelo.addPercentual({ percentual: numero(percentual) })
  for (const { valor } of pedido.listaCondicaoPagamento) modelo.addCondicao({ valor: numero(valor) })
  return modelo
}

/** Renumbers the items if two share a `sequencia`: only the second would be stored. */
function separaSequencias(itens: ObjetoItem[]): void {
  if (new Set(itens.map(({ sequencia }) => sequencia)).size === itens.length) return
  for (const [i, item] of itens.entries()) item.sequencia = i + 1
}
