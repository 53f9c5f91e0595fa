/** The order's way to the price lists: which of them it may use, and what its items cost in them. */
import { faixasGuardadas } from './precos/faixasGuardadas'
import { precosLista } from './precos/precosLista'
import { recargaPrecos } from './precos/recargaPrecos'
import { listasValidas } from './validas/listasValidas'

export const ListaPrecoPedido = {
  ...listasValidas,
  ...precosLista,
  ...recargaPrecos,

  /** Empties the cache of ranges. Called when an order is opened or saved; logins and downloads empty it too. */
  clearCache: faixasGuardadas.esquece,
}
