import { agrupa } from '@/base/utils/agrupa'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import { ModelFactory } from '@/dados/db/ModelFactory'
import { completa, criaFilho, emOrdem, excluiFilhos, exigeCampos, gravaFilhos, ModeloDe } from './ModeloDe'
import type {
  ItemPedido,
  ItemPedidoDesconto,
  ItemPedidoGrade,
  Pedido,
  PedidoCondicaoPagamento,
  PedidoDescontoAcrescimo,
} from './pedidos'
import { PedidoNumeroCondicaoPagamento, PedidoNumeroDescontoAcrescimo } from './pedidos'

const FILHOS = [
  'ItemPedido',
  'ItemPedidoGrade',
  'ItemPedidoDesconto',
  'PedidoDescontoAcrescimo',
  'PedidoCondicaoPagamento',
] as const

/** An item with its lists: an item model, or an object built on one. */
export interface ItemDoPedido extends Partial<ItemPedido> {
  itensGrade: Partial<ItemPedidoGrade>[]
  itensDesconto: Partial<ItemPedidoDesconto>[]
}

/**
 * An order with its items and the percentages and payment values typed on its header. After a save the stored children
 * are exactly those that the object holds: save it on a transaction handle.
 */
export class PedidoModel extends ModeloDe<Pedido>() {
  itens: ItemDoPedido[] = []
  /** Six entries after a load, the blank ones at the end. */
  listaDescontoAcrescimo: Partial<PedidoDescontoAcrescimo>[] = []
  listaCondicaoPagamento: Partial<PedidoCondicaoPagamento>[] = []

  addItem(item: ItemDoPedido): void {
    this.itens.push(item)
  }

  /** Into the item added last. */
  addItemGrade(grade: Partial<ItemPedidoGrade>): void {
    this.ultimoItem().itensGrade.push(grade)
  }

  addItemDesconto(desconto: Partial<ItemPedidoDesconto>): void {
    this.ultimoItem().itensDesconto.push(desconto)
  }

  addPercentual(percentual: Partial<PedidoDescontoAcrescimo>): void {
    this.listaDescontoAcrescimo.push(percentual)
  }

  addCondicao(condicao: Partial<PedidoCondicaoPagamento>): void {
    this.listaCondicaoPagamento.push(condicao)
  }

  override getInformacoes(): string {
    return `Código KND: ${this.idPedido}`
  }

  /** Orders of the app have passed `validaPedido` before, which asks the user for these fields: change both. */
  override aoValidar(): void {
    exigeCampos<PedidoModel>(this, {
      idCliente: 'cliente',
      idCondicaoPagamento: 'condição de pagamento',
      idTransportador: 'transportador',
      tipoPedido: 'tipo de pedido',
      posicao: 'posição',
      dataEntrega: 'data de entrega',
      dataInclusao: 'data de inclusão',
      valorTotal: 'valor total',
    })
  }

  override antesGravar(conexao?: Conexao): Promise<void> {
    return excluiFilhos(FILHOS, { idPedido: this.idPedido }, conexao)
  }

  override antesExcluir(conexao?: Conexao): Promise<void> {
    return this.antesGravar(conexao)
  }

  override async depoisGravar(conexao?: Conexao): Promise<void> {
    const { idPedido } = this
    const itens = this.itens.flatMap((item) => {
      const modelo = criaFilho('ItemPedido', item, { idPedido }, conexao)
      modelo.itensGrade = item.itensGrade
      modelo.itensDesconto = item.itensDesconto
      return [modelo, ...modelo.montaFilhos(conexao)]
    })
    const percentuais = this.listaDescontoAcrescimo
      .filter(({ percentual }) => percentual)
      .map(({ percentual }, i) =>
        ModelFactory.create('PedidoDescontoAcrescimo', { idPedido, sequencia: i + 1, percentual }, conexao),
      )
    const condicoes = this.listaCondicaoPagamento
      .filter(({ valor }) => valor)
      .map(({ valor }, i) =>
        ModelFactory.create('PedidoCondicaoPagamento', { idPedido, sequencia: i + 1, valor }, conexao),
      )
    await gravaFilhos([...itens, ...percentuais, ...condicoes], conexao)
  }

  override async depoisCarregar(conexao?: Conexao): Promise<void> {
    const chave = { idPedido: this.idPedido }
    // Grids and discounts of all items at once: an order of fifty items is read in five queries.
    const [itens, grades, descontos, percentuais, condicoes] = await Promise.all([
      BaseDados.buscar('ItemPedido', chave, conexao),
      BaseDados.buscar('ItemPedidoGrade', chave, conexao),
      BaseDados.buscar('ItemPedidoDesconto', chave, conexao),
      BaseDados.buscar('PedidoDescontoAcrescimo', chave, conexao),
      BaseDados.buscar('PedidoCondicaoPagamento', chave, conexao),
    ])
    const gradesDe = agrupa(grades, ({ sequencia }) => sequencia)
    const descontosDe = agrupa(descontos, ({ sequencia }) => sequencia)
    this.itens = emOrdem(itens, 'sequencia').map((linha) => {
      const item = ModelFactory.create('ItemPedido', linha, conexao)
      item.recebeFilhos(gradesDe.get(linha.sequencia) ?? [], descontosDe.get(linha.sequencia) ?? [], conexao)
      return item
    })
    this.listaDescontoAcrescimo = completa(
      'PedidoDescontoAcrescimo',
      emOrdem(percentuais, 'sequencia'),
      PedidoNumeroDescontoAcrescimo,
      conexao,
    )
    this.listaCondicaoPagamento = completa(
      'PedidoCondicaoPagamento',
      emOrdem(condicoes, 'sequencia'),
      PedidoNumeroCondicaoPagamento,
      conexao,
    )
  }

  private ultimoItem(): ItemDoPedido {
    const item = this.itens.at(-1)
    if (!item) throw new Error('O pedido ainda não tem itens')
    return item
  }
}
