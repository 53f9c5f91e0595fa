import { aguardaTodos } from '@/base/utils/aguardaTodos'
import type { ContextoModelo } from '@/dados/db/AbstractModel'
import type { Conexao } from '@/dados/db/Conexao'
import { ModelFactory } from '@/dados/db/ModelFactory'
import type { ItemNotaFiscal, NotaFiscal } from './faturamento'
import { excluiFilhos, guardaOculto, ModeloDe } from './ModeloDe'

/** An invoice; series and number identify it. A load doesn't bring its items in. */
export class NotaFiscalModel extends ModeloDe<NotaFiscal>() {
  declare private itensNotaFiscal: Partial<ItemNotaFiscal>[]

  constructor(contexto: ContextoModelo) {
    super(contexto)
    guardaOculto<object>(this, { itensNotaFiscal: [] })
  }

  addItemNotaFiscal(item: Partial<ItemNotaFiscal>): void {
    this.itensNotaFiscal.push(item)
  }

  override antesGravar(conexao?: Conexao): Promise<void> {
    const { serie, numero } = this
    return excluiFilhos(['ItemNotaFiscal'], { serie, numero }, conexao)
  }

  override antesExcluir(conexao?: Conexao): Promise<void> {
    return this.antesGravar(conexao)
  }

  override async depoisGravar(conexao?: Conexao): Promise<void> {
    await aguardaTodos(
      this.itensNotaFiscal.map((item) =>
        ModelFactory.create('ItemNotaFiscal', item, conexao).gravarOuRegravar(conexao),
      ),
    )
  }
}
