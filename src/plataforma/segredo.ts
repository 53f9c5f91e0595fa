import { preferencias } from './preferencias'

/** Short secrets, such as keys, kept where no other app and no copy of the app's files can read them. */
export interface Segredo {
  busca(nome: string): Promise<string | null>
  grava(nome: string, valor: string): Promise<void>
}

/** A desktop browser has no such place: good enough for development. */
export const segredo: Segredo = {
  busca: async (nome) => preferencias.busca(nome),
  grava: async (nome, valor) => preferencias.grava(nome, valor),
}
