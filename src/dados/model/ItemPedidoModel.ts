import { aguardaTodos } from '@/base/utils/aguardaTodos'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import { ModelFactory } from '@/dados/db/ModelFactory'
import { completa, emOrdem, excluiFilhos, exigeCampos, ModeloDe } from './ModeloDe'
import type { ItemPedido, ItemPedidoDesconto, ItemPedidoGrade } from './pedidos'
import { PedidoNumeroDescontoAcrescimoItem } from './pedidos'

/** An order's item with the quantities of its sizes and its cascaded discounts. */
export class ItemPedidoModel extends ModeloDe<ItemPedido>() {
  itensGrade: Partial<ItemPedidoGrade>[] = []
  /** Position n holds the item's discount n + 1; six entries after a load. */
  itensDesconto: Partial<ItemPedidoDesconto>[] = []

  override aoValidar(): void {
    exigeCampos<ItemPedidoModel>(this, {
      sequencia: 'código do item',
      idProduto: 'produto',
      tipoTransacao: 'Tipo de transação',
      quantidade: 'quantidade',
      valorUnitario: 'valor unitário bruto',
      valorTotalLiquido: 'valor total',
    })
  }

  override antesGravar(conexao?: Conexao): Promise<void> {
    const { idPedido, sequencia } = this
    return excluiFilhos(['ItemPedidoGrade', 'ItemPedidoDesconto'], { idPedido, sequencia }, conexao)
  }

  override antesExcluir(conexao?: Conexao): Promise<void> {
    return this.antesGravar(conexao)
  }

  /** The save for an order that has just deleted the stored rows of all its items. */
  async gravaNoPedido(conexao?: Conexao): Promise<void> {
    await this.validar(conexao)
    await aguardaTodos([BaseDados.gravarOuRegravar('ItemPedido', this, conexao), BaseDados.flushBash(conexao)])
    await this.depoisGravar(conexao)
  }

  /** Grids and discounts refer to nothing but what the item was checked for: the rows go in unchecked. */
  override async depoisGravar(conexao?: Conexao): Promise<void> {
    const { idPedido, sequencia, idProduto } = this
    const grades = this.itensGrade
      .filter(({ quantidade }) => quantidade)
      .map((grade) => ({ ...grade, idPedido, sequencia, idProduto }))
    const descontos = this.itensDesconto
      .map((entrada, i) => ({ ...entrada, idPedido, sequencia, desconto: i + 1 }))
      .filter(({ percentual }) => percentual)
    await aguardaTodos([
      ...grades.map((grade) => BaseDados.gravarOuRegravar('ItemPedidoGrade', grade, conexao)),
      ...descontos.map((desconto) => BaseDados.gravarOuRegravar('ItemPedidoDesconto', desconto, conexao)),
      BaseDados.flushBash(conexao),
    ])
  }

  override async depoisCarregar(conexao?: Conexao): Promise<void> {
    const chave = { idPedido: this.idPedido, sequencia: this.sequencia }
    const [grades, descontos] = await Promise.all([
      BaseDados.buscar('ItemPedidoGrade', chave, conexao),
      BaseDados.buscar('ItemPedidoDesconto', chave, conexao),
    ])
    this.recebeFilhos(grades, descontos, conexao)
  }

  /** Stored discounts close up: 1 and 3 come back at the first two positions. */
  recebeFilhos(grades: ItemPedidoGrade[], descontos: ItemPedidoDesconto[], conexao?: Conexao): void {
    this.itensGrade = emOrdem(grades, 'itemGrade').map((grade) =>
      ModelFactory.create('ItemPedidoGrade', grade, conexao),
    )
    this.itensDesconto = completa(
      'ItemPedidoDesconto',
      emOrdem(descontos, 'desconto'),
      PedidoNumeroDescontoAcrescimoItem,
      conexao,
    )
  }
}
