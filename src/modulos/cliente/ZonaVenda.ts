import { BaseDados } from '@/dados/db/BaseDados'
import type { OpcaoCampo } from '@/empresa/configurador/layouts'

/** The sales zones that a customer may be put in. */
export const ZonaVenda = {
  async buscaZonaVenda(): Promise<OpcaoCampo[]> {
    const zonas = await BaseDados.buscar('ZonaVenda')
    return zonas.map(({ idZonaVenda, descricao = '' }) => ({ chave: idZonaVenda, valor: descricao }))
  },
}
