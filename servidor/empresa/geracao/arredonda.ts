/**
 * Rounds by way of decimal text, to two places by default: 12.3456 becomes 12.35.
 */
export const arredonda = (valor: number, casas = 2) => Number(valor.toFixed(casas))
