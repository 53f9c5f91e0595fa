/** How the phones show the company's lists, and the forms that they don't have by themselves. */
import { FORMULARIOS_CLIENTES, LISTAGENS_CLIENTES } from './layouts/clientes'
import { comoRegistros } from './layouts/formato'
import { FORMULARIOS_FINANCEIRO, LISTAGENS_FINANCEIRO, LISTAGENS_PEDIDOS } from './layouts/pedidos'
import { FORMULARIOS_PRODUTOS, LISTAGENS_PRODUTOS } from './layouts/produtos'

export const LISTAGENS = comoRegistros([
  ...LISTAGENS_CLIENTES,
  ...LISTAGENS_PRODUTOS,
  ...LISTAGENS_PEDIDOS,
  ...LISTAGENS_FINANCEIRO,
])

export const FORMULARIOS = comoRegistros([...FORMULARIOS_CLIENTES, ...FORMULARIOS_PRODUTOS, ...FORMULARIOS_FINANCEIRO])
