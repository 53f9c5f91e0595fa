/** Due kind of a payment term (`tipoVencimento`). */
export const TIPO_VENCIMENTO = {
  VENCIMENTOS: 1,
  A_VISTA: 2,
  APRESENTACAO: 3,
  /** Shipment or transport: the term of orders that are not sales. */
  REMESSA_TRANSPORTE: 4,
} as const
export type TIPO_VENCIMENTO = (typeof TIPO_VENCIMENTO)[keyof typeof TIPO_VENCIMENTO]
