/** The entity dictionary that the phones build their tables from. A phone loads an entity anew when its definition changed. */
import { ATIVIDADES } from './dicionario/atividades'
import { CLIENTES } from './dicionario/clientes'
import { PEDIDOS } from './dicionario/pedidos'
import { PRECOS } from './dicionario/precos'
import { PRODUTOS } from './dicionario/produtos'
import type { Dicionario } from './tipos'

export const DICIONARIO: Dicionario = { entidades: [...CLIENTES, ...PRODUTOS, ...PRECOS, ...PEDIDOS, ...ATIVIDADES] }

/** The property under which a record carries a column: `id_Cliente` is `idCliente`. */
export function propriedade(coluna: string): string {
  return coluna
    .toLowerCase()
    .split('_')
    .filter(Boolean)
    .map((parte, posicao) => (posicao ? parte[0].toUpperCase() + parte.slice(1) : parte))
    .join('')
}
