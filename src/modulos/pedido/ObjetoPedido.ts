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
import type { DatasEntrega } from './dataEntrega'
import { carregaPedido } from './gravacao/carregaPedido'
import { preparaCopia } from './gravacao/duplicacao'
import { gravaPedido } from './gravacao/gravaPedido'
import type { ObjetoItem } from './ObjetoItem'
import { calculaTributacaoItens } from './tributacao/tributosItem'
import { validaPedido } from './validacao/validaPedido'

/** Wraps an object so that screens see its changes, always in the same wrapper. Screens pass Vue's `reactive`. */
export type Observador = <T extends object>(objeto: T) => T

/** Past purchases that the order is to repeat. The product browser reads them when it opens, and empties this. */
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
  /** Add and remove through `addItem` and `removeItem`, which keep each `sequencia` unique. */
  itens: ObjetoItem[] = []
  /** The six header percentages; `tipoPercentualCondicaoPagamento` tells their direction. */
  listaDescontoAcrescimo: Percentual[] = []
  /** The six typed due dates of `CONDICAO_DIGITADA`. */
  listaCondicaoPagamento: { valor?: number }[] = []

  /** The earliest delivery date allowed: the default for a new order, as of when this object was made. */
  dataEntregaPadrao?: Date
  /** The order's flexible amount as it is stored. */
  descontoAcrescimoFlexivelInicial = 0
  /**
   * Set for an order whose upload got no answer: the flexible amounts of all such orders. The server's balance may include
   * them already.
   */
  saldoSemResposta = 0
  literalParcelas = ''
  /** The id of the customer whose defaults were last put on the header. */
  clienteAnterior?: number
  listasPreco?: ListaPrecoProduto[]
  /** The header's list while the order's term or freight rules it out: it returns with one that allows it. */
  listaRetirada = 0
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

  /** Read once, with the defaults, because `calculaValorTotal` is synchronous and can't read. */
  emMemoria = { isCalculaTributacao: false, condicoesParceladas: [] as CondicaoPagamento[] }
  /** Settles when the defaults of a new order have arrived; never fails. */
  padroesLidos: Promise<void> = Promise.resolve()
  /** Only a new order, or one that has loaded whole, can be saved. */
  carga: 'nenhuma' | 'lendo' | 'completa' | 'falhou' = 'nenhuma'
  /** The id that the first save of a new order gave; `idPedido` stays absent. */
  idGravado?: number
  /** The user has saved or left it: no more taxes are asked for its items. */
  isEncerrado = false
  /** Late writes, such as the server's taxes, must go through `observa(objeto)`, or the screen won't see them. */
  observa: Observador = (objeto) => objeto

  /** Appends the item with the next `sequencia`, and returns it wrapped by `observa`. */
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

  /** Updates the order's totals without repricing the items. */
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

  /** Asks the server for the taxes of all items. Throws the first failure; the other items keep the taxes they got. */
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

  /** Checks the order and its items against the company's rules. Doesn't recalculate the totals first. */
  validar(): Promise<void> {
    return validaPedido(this)
  }

  /** Stores a new order; a second call updates that same order. A refusal is a `ValidaException`. */
  gravar(): Promise<void> {
    return gravaPedido(this)
  }

  /** Stores an order that was loaded and changed; with `datas`, these delivery dates in place of its own. */
  regravar(datas?: DatasEntrega): Promise<void> {
    return gravaPedido(this, datas)
  }

  /** Stores the sale items as a new pending order; this one stays as it is. */
  async duplicar(): Promise<void> {
    const copia = new ObjetoPedido()
    await preparaCopia(copia, this)
    await copia.gravar()
  }
}
