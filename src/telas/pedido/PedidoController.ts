/** The frame of the order screens: the one order that all of them show and change. */
import { onScopeDispose, reactive } from 'vue'
import type { Estados } from '@/base/navegacao/navegacao'
import { useMoldura } from '@/componentes/useMoldura'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import type { Observador } from '@/modulos/pedido/ObjetoPedido'
import { Pedido } from '@/modulos/pedido/Pedido'

const MOLDURA = 'home-menu-lateral.pedido-manutencao'

const TITULOS = { incluir: 'Inclusão', alterar: 'Alteração', consultar: 'Consulta' }

export type MolduraPedido = ReturnType<typeof PedidoController>

export function PedidoController({ action, idPedido, tipoTransacaoPadrao }: Estados[typeof MOLDURA]) {
  ListaPrecoPedido.clearCache()
  const pedido = Pedido.criar(tipoTransacaoPadrao, reactive as Observador)
  onScopeDispose(() => {
    pedido.isEncerrado = true
  }, true)
  const leitura = action === 'incluir' ? pedido.padroesLidos : pedido.carregarPedido(idPedido)
  return {
    action,
    titulo: action && TITULOS[action],
    pedido,
    /** Settles when the order can be worked on: false when it could not be loaded. */
    cargaCompleta: leitura.then(
      () => true,
      () => false,
    ),
  }
}

/** For the pages of the frame; their controllers get the result as an argument. */
export const usePedido = (): MolduraPedido => useMoldura(MOLDURA, PedidoController)
