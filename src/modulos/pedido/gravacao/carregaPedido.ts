/** Fills a new order object with a stored order, in a number of statements that doesn't grow with its items. */
import { Log } from '@/base/log/Log'
import { Falha } from '@/base/utils/Falha'
import { ModelFactory } from '@/dados/db/ModelFactory'
import type { ItemDoPedido } from '@/dados/model/PedidoModel'
import { TIPO_TRANSACAO_VENDA } from '@/dados/model/pedidos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { CalculadorDescontoAcrescimoFlexivel } from '@/modulos/controle-flex/CalculadorDescontoAcrescimoFlexivel'
import { calculaCadeiaPreco } from '../calculo/cadeiaPreco'
import { numero } from '../calculo/numeros'
import { colunasDe } from '../colunas'
import { carregaListasCondicoes } from '../condicoes/ClienteBrowser'
import { InformacaoPedidoDravik } from '../consultas/InformacaoPedidoDravik'
import { destacadoresDe } from '../destacadores'
import { ItemPedido } from '../ItemPedido'
import type { ObjetoPedido } from '../ObjetoPedido'
import { PedidoOrdemCompra } from './PedidoOrdemCompra'

/** Fails when the order, its children or its products can't be read; any other failed read is only logged. */
export async function carregaPedido(pedido: ObjetoPedido, idPedido: number): Promise<void> {
  if (pedido.carga !== 'nenhuma') throw new Falha('O pedido já foi carregado!')
  pedido.carga = 'lendo'
  try {
    // Wait for the defaults first, or they would overwrite the stored values.
    await pedido.padroesLidos
    await leGravado(pedido, idPedido)
    await Promise.all([
      ItemPedido.carregaProdutos(pedido.itens),
      ...[leCliente, PedidoOrdemCompra.inicializa, leListaCapa, leInformacao].map((le) => le(pedido).catch(Log.error)),
    ])
    pedido.calculaValorTotal()
    pedido.carga = 'completa'
  } catch (erro) {
    pedido.carga = 'falhou'
    Log.error(erro)
    throw erro
  }
}

/** An empty column overwrites the default too: an order stored without a list doesn't get the company's. */
async function leGravado(pedido: ObjetoPedido, idPedido: number): Promise<void> {
  const gravado = ModelFactory.create('Pedido')
  await gravado.carregar({ idPedido })
  Object.assign(pedido, colunasDe('Pedido', gravado))
  pedido.tipoTransacao ||= TIPO_TRANSACAO_VENDA
  pedido.clienteAnterior = pedido.idCliente
  pedido.listaDescontoAcrescimo = gravado.listaDescontoAcrescimo.map(({ percentual }) => ({ percentual }))
  pedido.listaCondicaoPagamento = gravado.listaCondicaoPagamento.map(({ valor }) => ({ valor }))
  pedido.descontoAcrescimoFlexivelInicial =
    CalculadorDescontoAcrescimoFlexivel.getDescontoAcrescimoFlexivelPedido(gravado)
  // Before the items: `ItemPedido.carregar` ties their stored taxes to totals that depend on these two.
  pedido.calculaDescontoAcrescimoCondPgto()
  pedido.segundoDescontoCumulativo ??= eraCumulativo(pedido, gravado.itens)
  pedido.itens = gravado.itens.map((item) => ItemPedido.carregar(item, pedido))
}

/** Infers `segundoDescontoCumulativo` from the first item's stored total, for a dictionary without that column. */
function eraCumulativo(pedido: ObjetoPedido, [item]: ItemDoPedido[]): boolean {
  if (!item || !pedido.percentualDescontoEspecial || !pedido.percentualDescontoEspecial2) return false
  const desvio = (segundoDescontoCumulativo: boolean) => {
    const { valorTotalLiquido } = calculaCadeiaPreco(item, { ...pedido, segundoDescontoCumulativo })
    return Math.abs(valorTotalLiquido - numero(item.valorTotalLiquido))
  }
  return desvio(true) <= desvio(false)
}

async function leCliente(pedido: ObjetoPedido): Promise<void> {
  const cliente = ModelFactory.create('Cliente')
  await cliente.carregar({ idCliente: pedido.idCliente })
  pedido.cliente = cliente
  await carregaListasCondicoes(pedido, pedido)
}

async function leListaCapa(pedido: ObjetoPedido): Promise<void> {
  const daPrimeira = pedido.itens[0]?.idListaPrecoProduto
  if (pedido.idListaPrecoProduto || !daPrimeira) return
  if (await Configuracoes.isAceitaListaCapaPedido()) pedido.idListaPrecoProduto = daPrimeira
}

async function leInformacao(pedido: ObjetoPedido): Promise<void> {
  const informacao = await InformacaoPedidoDravik.busca(pedido.idPedidoBlv)
  const realizados = destacadoresDe(informacao)
  const conhecidos = pedido.configuracoes?.destacadores?.filter(({ idDestacador }) => realizados.has(idDestacador))
  pedido.informacaoPedidoDravik = { ...informacao, destacadoresRealizados: conhecidos?.length ?? 0 }
}
