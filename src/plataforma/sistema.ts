/** The app's place on the phone: its back button, its end, the bar above it, the screen it is drawn on. */
export interface Sistema {
  /** The phone's back button. The newest listener answers alone; the result takes it away. */
  aoVoltar(acao: () => void): () => void
  fecha(): void
  /** Light text and icons in the phone's status bar. */
  clareiaBarraStatus(): void
  travaRetrato(): void
  /** Keeps the phone from going to sleep until the result is called. */
  mantemAceso(): () => void
  /** Inner size of the app's window in CSS pixels. */
  tamanhoTela(): { altura: number; largura: number }
}

const aoVoltar: (() => void)[] = []

export const sistema: Sistema = {
  aoVoltar(acao) {
    aoVoltar.push(acao)
    return () => {
      const posicao = aoVoltar.lastIndexOf(acao)
      if (posicao >= 0) aoVoltar.splice(posicao, 1)
    }
  },
  fecha() {},
  clareiaBarraStatus() {},
  travaRetrato() {},
  mantemAceso: () => () => {},
  tamanhoTela: () => ({ altura: globalThis.innerHeight ?? 0, largura: globalThis.innerWidth ?? 0 }),
}

// Android's shell gives its back button to the page as this event. Its plugin would tell us of the same press again.
globalThis.document?.addEventListener('backbutton', () => aoVoltar.at(-1)?.())
