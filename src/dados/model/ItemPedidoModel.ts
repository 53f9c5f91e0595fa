import type { AbstractModel } from '@/dados/db/AbstractModel'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import { ModelFactory } from '@/dados/db/ModelFactory'
import { completa, criaFilho, emOrdem, excluiFilhos, exigeCampos, gravaFilhos, ModeloDe } from './ModeloDe'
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

  override depoisGravar(conexao?: Conexao): Promise<void> {
    return gravaFilhos(this.montaFilhos(conexao), conexao)
  }

  /** The rows to store: sizes with a quantity, and discounts with a percentage under the number of their position. */
  montaFilhos(conexao?: Conexao): AbstractModel[] {
    const { idPedido, sequencia, idProduto } = this
    const grades = this.itensGrade
      .filter(({ quantidade }) => quantidade)
      .map((grade) => criaFilho('ItemPedidoGrade', grade, { idPedido, sequencia, idProduto }, conexao))
    const descontos = this.itensDesconto.flatMap((entrada, i) =>
      entrada.percentual
        ? [criaFilho('ItemPedidoDesconto', entrada, { idPedido, sequencia, desconto: i + 1 }, conexao)]
        : [],
    )
    return [...grades, ...descontos]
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
