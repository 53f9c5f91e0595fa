/** The order's way to the price lists: which of them it may use, and what its items cost in them. */
import { faixasGuardadas } from './precos/faixasGuardadas'
import { precosLista } from './precos/precosLista'
import { recargaPrecos } from './precos/recargaPrecos'
import { listasValidas } from './validas/listasValidas'

export const ListaPrecoPedido = {
  ...listasValidas,
  ...precosLista,
  ...recargaPrecos,

  /** Forgets the ranges read: when an order is opened and when one was written. Logins and downloads do it themselves. */
  clearCache: faixasGuardadas.esquece,
}
