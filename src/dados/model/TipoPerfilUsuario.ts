/** Kind of a profile (`tipo`). */
export const TipoPerfilUsuario = {
  NORMAL: 1,
  DEMONSTRACAO: 2,
} as const
export type TipoPerfilUsuario = (typeof TipoPerfilUsuario)[keyof typeof TipoPerfilUsuario]
