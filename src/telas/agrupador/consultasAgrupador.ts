import type { ServicoBusca } from './VornListAgrupador'

/** The query services of the grouping screen, by screen entity; each is loaded when its screen opens. */
export const consultasAgrupador: Record<string, () => Promise<ServicoBusca>> = {
  Produto: async () => (await import('@/modulos/produto/Produto')).Produto,
  ProdutoBrowserItem: async () => (await import('@/modulos/pedido/produtos/ProdutoBrowserItem')).ProdutoBrowserItem,
}
