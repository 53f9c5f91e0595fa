/** The last sale of a product to a customer: its date, price and quantity. */
import { BaseDados } from '@/dados/db/BaseDados'
import type { PrecoVenda as RegistroVenda } from '@/dados/model/faturamento'

export const PrecoVenda = {
  /** `idErp` is the customer's code in the ERP. None for a product that he hasn't bought lately. */
  carregar(idErp: number | undefined, idProduto: number | undefined): Promise<RegistroVenda | undefined> {
    return BaseDados.buscarPrimeiro('PrecoVenda', { idErp, idProduto })
  },
}
