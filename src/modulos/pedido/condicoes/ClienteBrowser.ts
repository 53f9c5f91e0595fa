/** The customers for whom an order may be taken, and what picking one of them puts on the order's header. */
import { Log } from '@/base/log/Log'
import { Sessao } from '@/base/sessao/Sessao'
import { Data } from '@/base/utils/Data'
import { Falha } from '@/base/utils/Falha'
import { ModelFactory } from '@/dados/db/ModelFactory'
import type { Cliente as RegistroCliente } from '@/dados/model/clientes'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'
import { Cliente } from '@/modulos/cliente/Cliente'
import { ListaPreco } from '@/modulos/lista-preco/ListaPreco'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import { PedidoUtils } from '../consultas/PedidoUtils'
import type { ObjetoItem } from '../ObjetoItem'
import type { ObjetoPedido } from '../ObjetoPedido'
import { isRemessa } from '../transacoes'
import { inicializaDadosFiscais } from '../tributacao/tributosItem'
import { CondicaoPagamento } from './CondicaoPagamento'
import { CondicaoPagamentoAcrescimo } from './CondicaoPagamentoAcrescimo'
import { DescontoEspecial } from './DescontoEspecial'
import { preparaDescontosItens } from './descontosItens'
import { EspecieSaida } from './EspecieSaida'
import { buscaListaPadrao } from './padroesPedido'
import { buscaPrecosNovoCliente } from './precosAcordados'
import { TipoPedido } from './TipoPedido'

/** The changes that picking a customer makes. They are gathered first, then put on the order in one step. */
type Mudancas = Partial<ObjetoPedido> & Pick<ObjetoPedido, 'cliente'>

/** Each order's latest `seleciona` call, so that an older one still under way can tell that it has lost. */
const escolhas = new WeakMap<object, Mudancas>()

export const ClienteBrowser = {
  /** The active customers; with the flag and a route for today, only those of the route. */
  busca(exibeSomenteClientesRota = false, clientesHoje: readonly number[] = [], limite?: number) {
    const filtro = Cliente.getFiltroAtivo().setLimit(limite)
    if (exibeSomenteClientesRota && clientesHoje.length) filtro.addFiltroEm('Cliente.id_Cliente', clientesHoje)
    return VisaoDinamica.buscar<RegistroCliente>('ClienteBrowser', filtro)
  },

  /**
   * Puts the customer on the order, with his representative, lists and terms; for a different customer, his header
   * defaults too. The order is left unchanged after a failure, or when a newer call has started meanwhile.
   *
   * Returns the items whose price changed with the customer.
   */
  async seleciona(alvo: ObjetoPedido, idCliente: number): Promise<ObjetoItem[]> {
    const pedido = alvo.observa(alvo)
    const cliente = ModelFactory.create('Cliente')
    const mudancas: Mudancas = { cliente, idCliente }
    escolhas.set(pedido, mudancas)
    const { perfil } = Sessao
    if (!perfil) throw new Falha('Nenhum perfil está aberto!')
    await pedido.padroesLidos

    mudancas.idRepresentante = await PedidoUtils.buscaRepresentantePedido({ idCliente }, perfil)
    await cliente.carregar({ idCliente })
    const isOutroCliente = idCliente !== pedido.clienteAnterior
    // Before the lists are read: they depend on the freight types.
    if (isOutroCliente) {
      await retiraPadroesAnterior(mudancas, pedido)
      inicializaFretes(mudancas)
    }
    await carregaListasCondicoes({ ...pedido, ...mudancas }, mudancas)
    if (isOutroCliente) await inicializacaoCliente(mudancas, pedido)
    const atualizaItens = isOutroCliente && pedido.itens.length ? await preparaItens(mudancas, pedido) : undefined

    if (escolhas.get(pedido) !== mudancas) return []
    Object.assign(pedido, mudancas)
    const comNovoPreco = atualizaItens?.() ?? []
    pedido.calculaValorTotal()
    return comNovoPreco
  },
}

/** Gives `destino` the price lists, and then the payment terms, that an order with this customer may use. */
export async function carregaListasCondicoes(pedido: Mudancas, destino: Mudancas): Promise<void> {
  const listas = await ListaPrecoPedido.carregaListasValidas(pedido)
  destino.listasPreco = listas.pedido
  destino.listaCondicoesPagamento = await CondicaoPagamento.montaListaCondicoes(
    listas.representante,
    pedido.cliente.idCondicaoPagamento,
    isRemessa(pedido.tipoTransacao),
  )
}

/** Takes the former customer's list and redispatch carrier off the order, unless the user has changed them. */
async function retiraPadroesAnterior(mudancas: Mudancas, pedido: ObjetoPedido): Promise<void> {
  const { idListaPreco, idTransportadorRedespacho } = pedido.cliente
  if (idTransportadorRedespacho && idTransportadorRedespacho === pedido.idTransportadorRedespacho) {
    mudancas.idTransportadorRedespacho = undefined
    mudancas.tipoFreteRedespacho = undefined
  }
  const daCapa = pedido.idListaPrecoProduto || pedido.listaRetirada
  if (idListaPreco && idListaPreco === daCapa && (await Configuracoes.isAceitaListaCapaPedido())) {
    mudancas.idListaPrecoProduto = await buscaListaPadrao(pedido)
    mudancas.listaRetirada = 0
  }
}

function inicializaFretes(mudancas: Mudancas): void {
  const { cliente } = mudancas
  if (cliente.idTransportador) {
    mudancas.idTransportador = cliente.idTransportador
    if (cliente.tipoFrete) mudancas.tipoFrete = cliente.tipoFrete
  }
  if (cliente.idTransportadorRedespacho) {
    mudancas.idTransportadorRedespacho = cliente.idTransportadorRedespacho
    mudancas.tipoFreteRedespacho = cliente.tipoFreteRedespacho
  }
}

/**
 * Reads the items' prices and discounts for the new customer. Returns a function that applies them and gives the
 * repriced items.
 */
async function preparaItens(mudancas: Mudancas, pedido: ObjetoPedido): Promise<() => ObjetoItem[]> {
  const depois = { ...pedido, ...mudancas } as ObjetoPedido
  const [precos, atualizaDesconto] = await Promise.all([
    buscaPrecosNovoCliente(depois, pedido.idCliente),
    preparaDescontosItens(pedido, depois),
  ])
  return () => {
    for (const item of pedido.itens) {
      const idListaAnterior = item.idListaPrecoProduto
      inicializaDadosFiscais(item)
      Object.assign(item, precos.get(item))
      atualizaDesconto(item, idListaAnterior)
    }
    return [...precos.keys()]
  }
}

/**
 * Gathers the customer's header defaults in `mudancas`. Fails when the term's percentages or his special discounts
 * can't be read; any other default that can't be read is skipped.
 */
async function inicializacaoCliente(mudancas: Mudancas, pedido: ObjetoPedido): Promise<void> {
  const { cliente } = mudancas
  // Before the term, whose own collection place prevails.
  if (cliente.idLocalCobranca) mudancas.idLocalCobranca = cliente.idLocalCobranca
  const { suframa, dataValidadeSuframa } = cliente
  mudancas.zonaFranca = !!suframa && !!dataValidadeSuframa && Data.isDataMaiorIgualDataAtual(dataValidadeSuframa)
  const { clientesHoje = [] } = pedido.dadosRota
  mudancas.clienteForaRota = clientesHoje.length > 0 && !clientesHoje.some((id) => id === cliente.idCliente)
  mudancas.clienteAnterior = cliente.idCliente

  await Promise.all([
    inicializaCondicao(mudancas, pedido),
    DescontoEspecial.calculaPercentualDescontoEspecial(mudancas),
    inicializaListaCapa(mudancas).catch(Log.error),
    atualizaTipoPedido(mudancas, pedido).catch(Log.error),
  ])
  await devolveLista(mudancas, pedido).catch(Log.error)
}

async function inicializaCondicao(mudancas: Mudancas, pedido: ObjetoPedido): Promise<void> {
  if (isRemessa(pedido.tipoTransacao)) return
  const oferecida = mudancas.listaCondicoesPagamento?.find(
    ({ chave }) => chave === mudancas.cliente.idCondicaoPagamento,
  )
  mudancas.idCondicaoPagamento = oferecida?.chave ?? 0
  if (!oferecida) return
  CondicaoPagamentoAcrescimo.aplica(await CondicaoPagamentoAcrescimo.carregaDados(oferecida.chave), mudancas)
  const listas = await ListaPrecoPedido.carregaListasValidas({ ...pedido, ...mudancas }).catch(Log.error)
  if (listas) mudancas.listasPreco = listas.pedido
}

async function inicializaListaCapa(mudancas: Mudancas): Promise<void> {
  const { idListaPreco } = mudancas.cliente
  if (idListaPreco && (await Configuracoes.isAceitaListaCapaPedido())) mudancas.idListaPrecoProduto = idListaPreco
}

/** As a look at the additional data would: a list that the former term or freight ruled out returns where it is valid. */
async function devolveLista(mudancas: Mudancas, pedido: ObjetoPedido): Promise<void> {
  const depois = { ...pedido, ...mudancas } as ObjetoPedido
  const { idListaPrecoProduto, listaRetirada } = depois
  if (idListaPrecoProduto || !listaRetirada) return
  const buscaPermitidas = await ListaPrecoPedido.preparaListasCapa(depois)
  if (ListaPreco.containsListaPreco(buscaPermitidas(), listaRetirada)) mudancas.idListaPrecoProduto = listaRetirada
}

/** Sets `idEspecieSaida` and `tipoPedido`. The outbound type's `tipoPedido` wins over the customer's. */
async function atualizaTipoPedido(mudancas: Mudancas, pedido: ObjetoPedido): Promise<void> {
  const { cliente } = mudancas
  const idEspecieSaida =
    cliente.idEspecieSaida || (await EspecieSaida.getEspeciePadrao(pedido).catch(Log.error)) || pedido.idEspecieSaida
  mudancas.idEspecieSaida = idEspecieSaida
  if (await TipoPedido.isTipoPedidoEmpresaFixo()) return
  if (cliente.tipoPedido) mudancas.tipoPedido = cliente.tipoPedido
  const especie = idEspecieSaida ? await EspecieSaida.busca(idEspecieSaida) : undefined
  if (especie?.tipoPedido) mudancas.tipoPedido = especie.tipoPedido
}
