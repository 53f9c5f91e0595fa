/** Status of an activity. */
export const AtividadeStatus = {
  PENDENTE: 1,
  REALIZADO: 2,
  NAO_REALIZADO: 3,
  CANCELADO: 4,
} as const
export type AtividadeStatus = (typeof AtividadeStatus)[keyof typeof AtividadeStatus]
