/** Roles of a customer's first contact (`cargo`). */
export const ClienteContatoCargo = {
  /** For a company. */
  ENCARREGADO_COMERCIAL_FINANCEIRO: 'ENCARREGADO COMERCIAL/FINANCEIRO',
  /** For a person. */
  PAI_MAE: 'PAI/MÃE',
} as const
export type ClienteContatoCargo = (typeof ClienteContatoCargo)[keyof typeof ClienteContatoCargo]
