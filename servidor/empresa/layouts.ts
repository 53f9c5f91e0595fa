/** How the phones show the company's lists, and the forms that they lack or have with fewer fields. */
import type { ValoresConfiguracoes } from './configuracoes'
import { FORMULARIOS_CLIENTES, LISTAGENS_CLIENTES } from './layouts/clientes'
import { comoRegistros } from './layouts/formato'
import { formularioItem, PEDIDO_ADICIONAIS } from './layouts/formulariosPedido'
import { FORMULARIOS_FINANCEIRO, LISTAGENS_FINANCEIRO, LISTAGENS_PEDIDOS } from './layouts/pedidos'
import { FORMULARIOS_PRODUTOS, LISTAGENS_PRODUTOS } from './layouts/produtos'

export const LISTAGENS = comoRegistros([
  ...LISTAGENS_CLIENTES,
  ...LISTAGENS_PRODUTOS,
  ...LISTAGENS_PEDIDOS,
  ...LISTAGENS_FINANCEIRO,
])

export const formularios = (configuracoes: ValoresConfiguracoes) =>
  comoRegistros([
    ...FORMULARIOS_CLIENTES,
    ...FORMULARIOS_PRODUTOS,
    ...FORMULARIOS_FINANCEIRO,
    PEDIDO_ADICIONAIS,
    formularioItem(configuracoes),
  ])
