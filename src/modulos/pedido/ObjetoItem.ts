/** An order's item as the app works with it: the columns of its record, its sizes and discounts, and its product. */
import { Parse } from '@/base/utils/Parse'
import type { ItemPedido, ItemPedidoGrade } from '@/dados/model/pedidos'
import { TIPO_TRANSACAO_VENDA } from '@/dados/model/pedidos'
import type { Combinacao, Produto } from '@/dados/model/produtos'
import { calculaCadeiaPreco, calculaValorSemDescontoEspecial } from './calculo/cadeiaPreco'
import type { Percentual } from './calculo/cascata'
import { numero } from './calculo/numeros'
import type { ObjetoPedido } from './ObjetoPedido'
import { getDescricaoTipoTransacao } from './transacoes'
import { calculaIPI, calculaTributacaoItens, confereTributos, type Tributado } from './tributacao/tributosItem'
import { validaItens } from './validacao/validaItens'

const Colunas = class {} as new () => Partial<ItemPedido>

/** Made by `ItemPedido.carregar`. After changing a figure, call `calculaValorTotal` on the item or on its order. */
export class ObjetoItem extends Colunas {
  /** Not enumerable: order and item refer to each other, and JSON or a copy would follow the cycle. */
  declare readonly pedido: ObjetoPedido
  produto?: Produto
  combinacao?: Combinacao
  itensGrade: Partial<ItemPedidoGrade>[] = []
  itensDesconto: Percentual[] = []

  /** Per unit, from the percentages. */
  acrescimo = 0
  desconto = 0
  /** For the whole line, percentage and money together. */
  valorAcrescimoTotal = 0
  valorDescontoTotal = 0
  receitaLiquida = 0
  /** A surcharge typed in money. The price uses only the `percentualAcrescimo` derived from it. */
  valorAcrescimoVirtual?: number
  /** The `indiceCurso` × `curso` that is included in `valorUnitario`, unless that price was typed. */
  valorCursoAplicado?: number
  /** The `valorUnitario` that was taken over from a former sale, in place of the list's. It isn't stored. */
  precoHistorico?: number
  /** The inputs for which the server calculated the taxes; set while `possuiDadosTributacao` is true. */
  tributado?: Tributado

  /** The `key` of the `Escolha` that the item was made from; set only while the product browser validates it. */
  indice?: number | string
  /** Set with `indice`: the sizes of all closed grids of that `Escolha`, and the quantity that they must total. */
  itensGradeFechadaOriginal?: readonly { quantidade?: number }[]
  quantidadeEscolhida?: number

  constructor(pedido: ObjetoPedido) {
    super()
    Object.defineProperty(this, 'pedido', { value: pedido, writable: true, configurable: true })
  }

  /** Runs the price chain. Taxes that were worked out for other figures are dropped first. */
  calculaValorTotal(): void {
    confereTributos(this)
    Object.assign(this, calculaCadeiaPreco(this, this.pedido))
    calculaIPI(this)
  }

  calculaValorTotalSemDescontoEspecial(): number {
    return calculaValorSemDescontoEspecial(this, this.pedido)
  }

  calculaPesoLiquidoTotal(): void {
    this.pesoLiquidoTotal = Parse.Quantidade(numero(this.quantidade) * numero(this.produto?.pesoLiquido), 3)
  }

  /**
   * Asks the server for the taxes, if the company uses that and the phone is online, and updates the order's totals.
   */
  calculaTributacao(): Promise<void> {
    this.pedido.observa(this).calculaValorTotal()
    this.pedido.somaItens()
    return calculaTributacaoItens([this])
  }

  /** Fails with a `ValidaException`, or with the failure of a read. For many items there is `ItemPedido.validaItens`. */
  validar(isBrowserProduto = false): Promise<void> {
    return validaItens([this], isBrowserProduto)
  }

  /** How messages name the item: by its product in the product browser, else by its number. */
  get indentificadorValidacao(): string {
    return String((this.indice ? this.produto?.descricao : this.sequencia) ?? '')
  }

  isTipoPedidoVenda(): boolean {
    return this.tipoTransacao === TIPO_TRANSACAO_VENDA
  }

  getDescricaoTipoTransacao(): string {
    return getDescricaoTipoTransacao(this.tipoTransacao)
  }
}
