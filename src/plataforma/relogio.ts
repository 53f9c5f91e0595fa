/** The phone's clock, for every date that means something to the business. */
export interface Relogio {
  agora(): Date
}

export const relogio: Relogio = {
  agora: () => new Date(),
}
