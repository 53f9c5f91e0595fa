/**
 * Doors: the one way from the app to a facility of the phone.
 *
 * Each door is a plain object that a file of this folder exports in its desktop-browser version. On a phone the
 * start-up puts the plugins' versions in (`telefone/`); a test puts its own in and takes it out again.
 */
export function trocaPorta<T extends object>(porta: T, versao: Partial<T>): () => void {
  const anterior = Object.fromEntries(
    Object.keys(versao).map((nome) => [nome, Object.getOwnPropertyDescriptor(porta, nome) ?? { value: undefined }]),
  )
  Object.defineProperties(porta, Object.getOwnPropertyDescriptors(versao))
  return () => void Object.defineProperties(porta, anterior)
}
