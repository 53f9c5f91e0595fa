let libera = () => {}
let carregado = new Promise<void>((resolve) => {
  libera = resolve
})
let novaTentativa: (() => Promise<void>) | undefined

/** The end of the start-up, successful or not: before it the profiles can't be read. */
export const AppCarregado = {
  /** A start-up that has failed is tried again first: another tab may have held the database. */
  aguarda(): Promise<void> {
    if (novaTentativa) carregado = novaTentativa()
    novaTentativa = undefined
    return carregado
  },

  /** For the start-up alone; after a failure, with the way to try again. */
  avisa(tentaDeNovo?: () => Promise<void>): void {
    novaTentativa = tentaDeNovo
    libera()
  },
}
