import { ModeloDe } from './ModeloDe'
import type { ItemListaPrecoCliente } from './precos'

/** A customer's own price for a product. */
export class ItemListaPrecoClienteModel extends ModeloDe<ItemListaPrecoCliente>() {
  /** Of the record given: the server's list of deleted prices holds more than the key. */
  override getPk(registro: Partial<ItemListaPrecoCliente> = this) {
    const { idCliente, idProduto, idCombinacao } = registro
    return { idCliente, idProduto, idCombinacao }
  }
}
