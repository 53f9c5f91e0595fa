/** Active flag of a price list (`ativo`). */
export const StatusListaPrecoProduto = {
  ATIVO: 1,
  INATIVO: 0,
} as const
export type StatusListaPrecoProduto = (typeof StatusListaPrecoProduto)[keyof typeof StatusListaPrecoProduto]
