/** Situation of a customer (`situacao`); empty counts as active. */
export const ClienteSituacao = {
  ATIVO: { key: 1, text: 'Ativo' },
  INATIVO: { key: 2, text: 'Inativo' },
} as const
export type ClienteSituacao = (typeof ClienteSituacao)[keyof typeof ClienteSituacao]
