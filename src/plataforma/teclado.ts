/** The phone's on-screen keyboard. */
export interface Teclado {
  /** Calls back when the keyboard has opened or closed; the result ends it. */
  acompanha(aoMudar: (aberto: boolean) => void): () => void
  fecha(): void
}

export const teclado: Teclado = {
  acompanha: () => () => {},
  fecha: () => (document.activeElement as HTMLElement | null)?.blur(),
}
