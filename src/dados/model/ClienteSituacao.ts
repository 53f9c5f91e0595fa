/** Situation of a customer (`situacao`); empty counts as active. */
export const ClienteSituacao = {
  ATIVO: { key: 1, descricao: 'Ativo' },
  INATIVO: { key: 2, descricao: 'Inativo' },
} as const
export type ClienteSituacao = (typeof ClienteSituacao)[keyof typeof ClienteSituacao]
