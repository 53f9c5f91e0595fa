/** Whose id `idEntidade` of an additional price list is. The column holds texts. */
export const ListasPrecoAdicionaisTipo = {
  CLIENTE: '1',
  REPRESENTANTE: '2',
} as const
export type ListasPrecoAdicionaisTipo = (typeof ListasPrecoAdicionaisTipo)[keyof typeof ListasPrecoAdicionaisTipo]
