import { aguardaTodos } from '@/base/utils/aguardaTodos'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import { ModelFactory } from '@/dados/db/ModelFactory'
import type { ItemPedidoDravik, PedidoDravik } from './faturamento'
import { emOrdem, excluiFilhos, ModeloDe } from './ModeloDe'

/** An order of the back-office ERP with its items; each item carries the order's `numero` itself. */
export class PedidoDravikModel extends ModeloDe<PedidoDravik>() {
  itensPedido: Partial<ItemPedidoDravik>[] = []

  addItemPedido(item: Partial<ItemPedidoDravik>): void {
    this.itensPedido.push(item)
  }

  override antesGravar(conexao?: Conexao): Promise<void> {
    return excluiFilhos(['ItemPedidoDravik'], { numero: this.numero }, conexao)
  }

  override antesExcluir(conexao?: Conexao): Promise<void> {
    return this.antesGravar(conexao)
  }

  override async depoisGravar(conexao?: Conexao): Promise<void> {
    await aguardaTodos(
      this.itensPedido.map((item) => ModelFactory.create('ItemPedidoDravik', item, conexao).gravarOuRegravar(conexao)),
    )
  }

  override async depoisCarregar(conexao?: Conexao): Promise<void> {
    const itens = await BaseDados.buscar('ItemPedidoDravik', { numero: this.numero }, conexao)
    this.itensPedido = emOrdem(itens, 'sequencia').map((item) => ModelFactory.create('ItemPedidoDravik', item, conexao))
  }
}
