/** An order as the app works with it: the columns of its record, its items, and what its header needs at hand. */
import type { ClienteModel } from '@/dados/model/ClienteModel'
import type { CondicaoPagamento } from '@/dados/model/condicoes'
import type { ItemNotaFiscal, ViewInformacaoPedidoDravik } from '@/dados/model/faturamento'
import type { Pedido, PosicaoPedido } from '@/dados/model/pedidos'
import type { ListaPrecoProduto } from '@/dados/model/precos'
import { cascata, type Percentual } from './calculo/cascata'
import { numero } from './calculo/numeros'
import { literalParcelas, totaisPedido } from './calculo/totais'
import type { OpcaoCondicao } from './condicoes/CondicaoPagamento'
import type { ConfiguracoesPedido } from './condicoes/configuracoesPedido'
import { carregaPedido } from './gravacao/carregaPedido'
import { preparaCopia } from './gravacao/duplicacao'
import { gravaPedido } from './gravacao/gravaPedido'
import type { ObjetoItem } from './ObjetoItem'
import { calculaTributacaoItens } from './tributacao/tributosItem'
import { validaPedido } from './validacao/validaPedido'

/** Gives an object as a screen watches it; the same object always gives the same. Vue's `reactive` is one. */
export type Observador = <T extends object>(objeto: T) => T

/** What an order is to start from. The product browser takes it over, and then empties it. */
export interface DadosHistorico {
  /** 0 while there is nothing to take over. */
  idCliente: number
  /** The billed items that were ticked, newest invoice first; a product may come more than once. */
  itens: ItemNotaFiscal[]
}

const Colunas = class {} as new () => Partial<Pedido>

/** Made by `Pedido.criar`. All screens of an open order change this one object; only its saves write. */
export class ObjetoPedido extends Colunas {
  /** Empty until one is picked, and when the stored one is gone. */
  cliente: Partial<ClienteModel> = {}
  /** Add and remove through `addItem` and `removeItem`, which keep the numbers apart. */
  itens: ObjetoItem[] = []
  /** The six header percentages; `tipoPercentualCondicaoPagamento` tells their direction. */
  listaDescontoAcrescimo: Percentual[] = []
  /** The six typed due dates of `CONDICAO_DIGITADA`. */
  listaCondicaoPagamento: { valor?: number }[] = []

  /** The earliest delivery date: that of a new order on the day when this object was made. */
  dataEntregaPadrao?: Date
  /** The order's flexible amount as it is stored. */
  descontoAcrescimoFlexivelInicial = 0
  /** Its flexible amount in an upload that got no answer: the server's share of the balance may hold it too. */
  saldoSemResposta = 0
  literalParcelas = ''
  /** The customer whose defaults the header carries. */
  clienteAnterior?: number
  listasPreco?: ListaPrecoProduto[]
  listaCondicoesPagamento?: OpcaoCondicao[]
  listaTransacoesDisponiveis?: { chave: number; valor: string }[]
  /** Only on an order that is consulted. */
  posicaoFaturamento?: Partial<PosicaoPedido>
  posicaoBloqueio?: Partial<PosicaoPedido>
  /** Travels whole with every request for taxes. */
  configuracoes?: ConfiguracoesPedido
  informacaoPedidoDravik: Partial<ViewInformacaoPedidoDravik> & { destacadoresRealizados?: number } = {}
  dadosHistorico: DadosHistorico = { idCliente: 0, itens: [] }
  dadosRota: { clientesHoje?: number[] } = {}
  indiceAgrupadorSelecionado: number | null = null

  /** Read once with the defaults, since the totals are worked out without a read. */
  emMemoria = { isCalculaTributacao: false, condicoesParceladas: [] as CondicaoPagamento[] }
  /** Settles when the defaults of a new order have arrived; never fails. */
  padroesLidos: Promise<void> = Promise.resolve()
  /** Only a new order, or one that has loaded whole, can be saved. */
  carga: 'nenhuma' | 'lendo' | 'completa' | 'falhou' = 'nenhuma'
  /** The id that the first save of a new order gave; `idPedido` stays absent. */
  idGravado?: number
  /** The user has saved or left it: no more taxes are asked for its items. */
  isEncerrado = false
  /** Whatever is written late, such as the server's taxes, is written through it, so that the screen sees it. */
  observa: Observador = (objeto) => objeto

  /** Appends the item under the next number, and gives it back as the order's screens watch it. */
  addItem(item: ObjetoItem): ObjetoItem {
    item.sequencia = this.itens.reduce((maior, { sequencia = 0 }) => Math.max(maior, sequencia), 0) + 1
    this.itens.push(item)
    return this.observa(item)
  }

  /** The items that stay are numbered from 1 again. */
  removeItem(item: ObjetoItem): void {
    const posicao = this.itens.findIndex((outro) => this.observa(outro) === this.observa(item))
    if (posicao < 0) return
    this.itens.splice(posicao, 1)
    for (const [i, restante] of this.itens.entries()) restante.sequencia = i + 1
  }

  /** Prices every item anew under the header as it stands, and sums. */
  calculaValorTotal(): void {
    this.calculaDescontoAcrescimoCondPgto()
    for (const item of this.itens) item.calculaValorTotal()
    this.somaItens()
  }

  calculaDescontoAcrescimoCondPgto(): void {
    this.percentualDescontoAcrescimoCondPgto = cascata(this.listaDescontoAcrescimo)
  }

  /** The totals over the items as they stand. */
  somaItens(): void {
    Object.assign(this, totaisPedido(this))
    for (const despesa of ['frete', 'seguro', 'despesaAcessoria'] as const) this[despesa] ??= ''
    this.defineStatusDadosTributacao()
    this.literalValorParcelas()
  }

  literalValorParcelas(): void {
    const { condicoesParceladas } = this.emMemoria
    const condicao = condicoesParceladas.find(
      ({ idCondicaoPagamento }) => idCondicaoPagamento === this.idCondicaoPagamento,
    )
    this.literalParcelas = this.itens.length ? literalParcelas(numero(this.valorTotal), condicao) : ''
  }

  defineStatusDadosTributacao(): void {
    this.possuiDadosTributacao = this.itens.every((item) => item.possuiDadosTributacao)
  }

  /** The expenses that bear on taxes: the freight alone. */
  getValorDespesas(): number {
    return numero(this.frete)
  }

  /** The server's taxes for all items. Fails as the first of them does; the others keep what arrives. */
  async calculaTributacao(): Promise<void> {
    this.calculaValorTotal()
    await calculaTributacaoItens(this.itens)
    this.calculaValorTotal()
  }

  /** Fills this new object with a stored order, once; without an id it stays a new order. */
  async carregarPedido(idPedido: number | undefined): Promise<this> {
    if (idPedido) await carregaPedido(this.observa(this), idPedido)
    return this
  }

  /** Holds the order and its items, with the totals as they stand, against the company's rules. */
  validar(): Promise<void> {
    return validaPedido(this)
  }

  /** Stores a new order; called again, it stores the same order anew. A refusal is a `ValidaException`. */
  gravar(): Promise<void> {
    return gravaPedido(this)
  }

  /** Stores an order that was loaded and changed. */
  regravar(): Promise<void> {
    return gravaPedido(this)
  }

  /** Stores the sale items as a new pending order; this one stays as it is. */
  async duplicar(): Promise<void> {
    const copia = new ObjetoPedido()
    await preparaCopia(copia, this)
    await copia.gravar()
  }
}
