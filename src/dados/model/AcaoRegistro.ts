/** Action chosen when a visit is registered. Map it to an `AtividadeStatus` by name: the numbers differ. */
export const AcaoRegistro = {
  NAO_REALIZADO: 1,
  REALIZADO: 2,
  CANCELADO: 3,
} as const
export type AcaoRegistro = (typeof AcaoRegistro)[keyof typeof AcaoRegistro]
