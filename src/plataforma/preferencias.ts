/** Small texts that outlive the app's run: device preferences, last profile, search history. */
export interface Preferencias {
  /** Read once at start-up into memory, so that reading never waits. */
  busca(chave: string): string | null
  grava(chave: string, valor: string): void
  remove(chave: string): void
  chaves(): string[]
}

const memoria = new Map<string, string>()
const guarda = typeof localStorage === 'undefined' ? undefined : localStorage

export const preferencias: Preferencias = {
  busca: (chave) => (guarda ? guarda.getItem(chave) : (memoria.get(chave) ?? null)),
  grava: (chave, valor) => (guarda ? guarda.setItem(chave, valor) : void memoria.set(chave, valor)),
  remove: (chave) => (guarda ? guarda.removeItem(chave) : void memoria.delete(chave)),
  chaves: () => (guarda ? Object.keys(guarda) : [...memoria.keys()]),
}
