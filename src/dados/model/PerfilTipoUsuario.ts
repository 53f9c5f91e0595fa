/** Kind of a profile's user (`tipoUsuario`), as the server names it. */
export const PerfilTipoUsuario = {
  REPRESENTANTE: 1,
  SUPERVISOR: 2,
} as const
export type PerfilTipoUsuario = (typeof PerfilTipoUsuario)[keyof typeof PerfilTipoUsuario]
