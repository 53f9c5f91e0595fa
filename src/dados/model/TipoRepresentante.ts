/** Kind of a representative (`tipoRepresentante`). */
export const TipoRepresentante = {
  REPRESENTANTE: 1,
  PREPOSTO: 2,
  VENDEDOR: 3,
} as const
export type TipoRepresentante = (typeof TipoRepresentante)[keyof typeof TipoRepresentante]
