/** The sizes of a product's grid that the back office has taken off sale. */
import { agrupa } from '@/base/utils/agrupa'
import { buscaVarios } from '@/dados/db/buscaVarios'
import type { BloqueioVendaGrade as RegistroBloqueio } from '@/dados/model/produtos'

export const BloqueioVendaGrade = {
  /** One row a blocked size: its `ocorrencia` is the `itemGrade` of an item's grid entry. */
  async busca(idProduto: number): Promise<RegistroBloqueio[]> {
    return (await BloqueioVendaGrade.buscaVarios([idProduto])).get(idProduto) ?? []
  },

  /** The same for any number of products, in one statement; a product without a blocked size has no entry. */
  async buscaVarios(idProduto: readonly (number | undefined)[]): Promise<Map<number, RegistroBloqueio[]>> {
    return agrupa(await buscaVarios('BloqueioVendaGrade', { idProduto }), (bloqueio) => bloqueio.idProduto)
  },
}
