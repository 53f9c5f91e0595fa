/** The one field that the user is typing in, for whoever needs its value final before he has left it. */
let emCurso: (() => void) | undefined

export const edicao = {
  /** A field tells how it is ended; the result says that it has ended by itself. */
  comeca(conclui: () => void): () => void {
    emCurso = conclui
    return () => {
      if (emCurso === conclui) emCurso = undefined
    }
  },

  /** Leaves the field in the user's place: its value is rounded and its handlers run. */
  conclui(): void {
    const conclui = emCurso
    emCurso = undefined
    conclui?.()
  },
}
