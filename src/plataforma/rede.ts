/** Connection state of the phone. */
export type TipoRede = 'wifi' | 'movel' | 'outra' | 'nenhuma'

export interface Rede {
  /** The last known kind of connection; undefined where the platform can't tell. */
  tipo(): TipoRede | undefined
  conectada(): boolean
}

export const rede: Rede = {
  tipo: () => undefined,
  conectada: () => true,
}
