/** Whether a price-list item accepts discounts (`aceitaDesconto`). */
export const ListaAceitaDesconto = {
  SIM: 1,
  NAO: 2,
} as const
export type ListaAceitaDesconto = (typeof ListaAceitaDesconto)[keyof typeof ListaAceitaDesconto]
