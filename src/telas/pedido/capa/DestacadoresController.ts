/** The company's markers, with a tick on those that the ERP has set on the order. */
import { criaLista } from '@/componentes/lista/Lista'
import { destacadoresDe } from '@/modulos/pedido/destacadores'
import type { MolduraPedido } from '../PedidoController'

export function DestacadoresController({ pedido }: MolduraPedido) {
  const realizados = destacadoresDe(pedido.informacaoPedidoDravik)
  const lista = criaLista<{ idDestacador: number; descricao?: string; marcado: boolean }>()
  lista.linhas = (pedido.configuracoes?.destacadores ?? []).map(({ idDestacador, descricao }) => ({
    idDestacador,
    descricao,
    marcado: realizados.has(idDestacador),
  }))
  return lista
}
