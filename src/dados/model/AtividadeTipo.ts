/** Kind of an activity. */
export const AtividadeTipo = {
  VISITA: 1,
} as const
export type AtividadeTipo = (typeof AtividadeTipo)[keyof typeof AtividadeTipo]
