import { inteiro } from '@/empresa/configuracoes/ajuste'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'

export interface LimitesMargem {
  margemLucroOtimo?: number
  margemLucroBom?: number
  margemLucroRegular?: number
}

/** Sorts a profit margin into one of four bands. 0 or a missing value means no band. */
export const PedidoMargemLucro = {
  MARGEM_LUCRO_OTIMO: 1,
  MARGEM_LUCRO_BOM: 2,
  MARGEM_LUCRO_REGULAR: 3,
  MARGEM_LUCRO_RUIM: 4,

  /** The word shown beside a band's icon. */
  NOMES: { 1: 'Ótimo', 2: 'Bom', 3: 'Regular', 4: 'Ruim' } as Record<number, string>,

  buscaEnquadramento(margemLucro: number | undefined, limites: LimitesMargem): number {
    const alcanca = (limite = Number.NaN) => (margemLucro ?? 0) >= limite
    if (alcanca(limites.margemLucroOtimo)) return PedidoMargemLucro.MARGEM_LUCRO_OTIMO
    if (alcanca(limites.margemLucroBom)) return PedidoMargemLucro.MARGEM_LUCRO_BOM
    if (alcanca(limites.margemLucroRegular)) return PedidoMargemLucro.MARGEM_LUCRO_REGULAR
    return PedidoMargemLucro.MARGEM_LUCRO_RUIM
  },

  /** The company's thresholds as whole numbers, and whether it shows margins at all. */
  async buscaLimites(): Promise<Required<LimitesMargem> & { utilizaMargemLucro: boolean }> {
    const lidas = await Configuracoes.busca('getMargemLucroOtimo', 'getMargemLucroBom', 'getMargemLucroRegular')
    return {
      margemLucroOtimo: inteiro(lidas.getMargemLucroOtimo),
      margemLucroBom: inteiro(lidas.getMargemLucroBom),
      margemLucroRegular: inteiro(lidas.getMargemLucroRegular),
      utilizaMargemLucro: Object.values(lidas).some((limite) => Number(limite) > 0),
    }
  },
}
