let avisa = () => {}
const carregado = new Promise<void>((resolve) => {
  avisa = resolve
})

/** The end of the start-up, successful or not: before it the profiles can't be read. */
export const AppCarregado = {
  aguarda: (): Promise<void> => carregado,
  /** For the start-up alone. */
  avisa: (): void => avisa(),
}
