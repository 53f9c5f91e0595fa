/** The customers for whom an order may be taken, and what picking one of them puts on the order's header. */
import { Sessao } from '@/base/sessao/Sessao'
import { Data } from '@/base/utils/Data'
import { Falha } from '@/base/utils/Falha'
import { ModelFactory } from '@/dados/db/ModelFactory'
import type { Cliente as RegistroCliente } from '@/dados/model/clientes'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'
import { Cliente } from '@/modulos/cliente/Cliente'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import { PedidoUtils } from '../consultas/PedidoUtils'
import type { ObjetoPedido } from '../ObjetoPedido'
import { isRemessa } from '../transacoes'
import { inicializaDadosFiscais } from '../tributacao/tributosItem'
import { CondicaoPagamento } from './CondicaoPagamento'
import { CondicaoPagamentoAcrescimo } from './CondicaoPagamentoAcrescimo'
import { semValor } from './configuracoesPedido'
import { DescontoEspecial } from './DescontoEspecial'
import { EspecieSaida } from './EspecieSaida'
import { TipoPedido } from './TipoPedido'

/** What a pick is going to change. It is gathered apart, and goes onto the order in one step. */
type Mudancas = Partial<ObjetoPedido> & Pick<ObjetoPedido, 'cliente'>

/** The newest pick of each order. */
const escolhas = new WeakMap<object, Mudancas>()

export const ClienteBrowser = {
  /** The active customers; with the flag and a route for today, only those of the route. */
  busca(exibeSomenteClientesRota = false, clientesHoje: readonly number[] = [], limite?: number) {
    const filtro = Cliente.getFiltroAtivo().setLimit(limite)
    if (exibeSomenteClientesRota && clientesHoje.length) filtro.addFiltroEm('Cliente.id_Cliente', clientesHoje)
    return VisaoDinamica.buscar<RegistroCliente>('ClienteBrowser', filtro)
  },

  /**
   * Gives the order the customer with his representative, lists and terms, and, when he is another one than before, his
   * header defaults. After a failure the order is as it was, and so it is when a newer pick has overtaken this one.
   */
  async seleciona(alvo: ObjetoPedido, idCliente: number): Promise<void> {
    const pedido = alvo.observa(alvo)
    const cliente = ModelFactory.create('Cliente')
    const mudancas: Mudancas = { cliente, idCliente }
    escolhas.set(pedido, mudancas)
    const { perfil } = Sessao
    if (!perfil) throw new Falha('Nenhum perfil está aberto!')
    await pedido.padroesLidos

    mudancas.idRepresentante = await PedidoUtils.buscaRepresentantePedido({ idCliente }, perfil)
    await cliente.carregar({ idCliente })
    await carregaListasCondicoes({ ...pedido, ...mudancas }, mudancas)
    const isOutroCliente = idCliente !== pedido.clienteAnterior
    if (isOutroCliente) await inicializacaoCliente(mudancas, pedido)

    if (escolhas.get(pedido) !== mudancas) return
    Object.assign(pedido, mudancas)
    if (isOutroCliente) pedido.itens.forEach(inicializaDadosFiscais)
    pedido.calculaValorTotal()
  },
}

/** Gives `destino` the price lists, and then the payment terms, that an order with this customer may use. */
export async function carregaListasCondicoes(pedido: Mudancas, destino: Mudancas): Promise<void> {
  const listas = await ListaPrecoPedido.carregaListasValidas(pedido)
  destino.listasPreco = listas.pedido
  destino.listaCondicoesPagamento = await CondicaoPagamento.montaListaCondicoes(
    listas.representante,
    pedido.cliente.idCondicaoPagamento,
  )
}

/** What the customer doesn't prescribe stays as the order has it. A default that can't be read is left out. */
async function inicializacaoCliente(mudancas: Mudancas, pedido: ObjetoPedido): Promise<void> {
  const { cliente } = mudancas
  if (cliente.idTransportador) {
    mudancas.idTransportador = cliente.idTransportador
    if (cliente.tipoFrete) mudancas.tipoFrete = cliente.tipoFrete
  }
  if (cliente.idTransportadorRedespacho) {
    mudancas.idTransportadorRedespacho = cliente.idTransportadorRedespacho
    mudancas.tipoFreteRedespacho = cliente.tipoFreteRedespacho
  }
  // Before the term, whose own collection place prevails.
  if (cliente.idLocalCobranca) mudancas.idLocalCobranca = cliente.idLocalCobranca
  const { suframa, dataValidadeSuframa } = cliente
  mudancas.zonaFranca = !!suframa && !!dataValidadeSuframa && Data.isDataMaiorIgualDataAtual(dataValidadeSuframa)
  const { clientesHoje = [] } = pedido.dadosRota
  mudancas.clienteForaRota = clientesHoje.length > 0 && !clientesHoje.some((id) => id === cliente.idCliente)
  mudancas.clienteAnterior = cliente.idCliente

  await Promise.all(
    [
      inicializaCondicao(mudancas, pedido),
      inicializaListaCapa(mudancas),
      atualizaTipoPedido(mudancas, pedido),
      DescontoEspecial.calculaPercentualDescontoEspecial(mudancas),
    ].map((padrao) => padrao.catch(semValor)),
  )
}

async function inicializaCondicao(mudancas: Mudancas, pedido: ObjetoPedido): Promise<void> {
  if (isRemessa(pedido.tipoTransacao)) return
  const oferecida = mudancas.listaCondicoesPagamento?.find(
    ({ chave }) => chave === mudancas.cliente.idCondicaoPagamento,
  )
  mudancas.idCondicaoPagamento = oferecida?.chave ?? 0
  if (!oferecida) return
  CondicaoPagamentoAcrescimo.aplica(await CondicaoPagamentoAcrescimo.carregaDados(oferecida.chave), mudancas)
  mudancas.listasPreco = (await ListaPrecoPedido.carregaListasValidas({ ...pedido, ...mudancas })).pedido
}

async function inicializaListaCapa(mudancas: Mudancas): Promise<void> {
  const { idListaPreco } = mudancas.cliente
  if (idListaPreco && (await Configuracoes.isAceitaListaCapaPedido())) mudancas.idListaPrecoProduto = idListaPreco
}

/** The outbound type first: its order type prevails over the customer's. */
async function atualizaTipoPedido(mudancas: Mudancas, pedido: ObjetoPedido): Promise<void> {
  const { cliente } = mudancas
  const idEspecieSaida =
    cliente.idEspecieSaida || (await EspecieSaida.getEspeciePadrao(pedido).catch(semValor)) || pedido.idEspecieSaida
  mudancas.idEspecieSaida = idEspecieSaida
  if (await TipoPedido.isTipoPedidoEmpresaFixo()) return
  if (cliente.tipoPedido) mudancas.tipoPedido = cliente.tipoPedido
  const especie = idEspecieSaida ? await EspecieSaida.busca(idEspecieSaida) : undefined
  if (especie?.tipoPedido) mudancas.tipoPedido = especie.tipoPedido
}
