export const TipoJuncao = { LEFT: 'LEFT', INNER: 'INNER' } as const
export type TipoJuncao = (typeof TipoJuncao)[keyof typeof TipoJuncao]
