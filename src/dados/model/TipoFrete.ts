/** Freight kind of an order (`tipoFrete`, `tipoFreteRedespacho`). */
export const TipoFrete = {
  PAGO: 1,
  A_PAGAR: 2,
} as const
export type TipoFrete = (typeof TipoFrete)[keyof typeof TipoFrete]
