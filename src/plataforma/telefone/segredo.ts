import type { Segredo } from '../segredo'

/** Android's key store, iOS's keychain. */
export const segredoTelefone: Segredo = {
  async busca(nome) {
    const { SecureStorage } = await import('@aparajita/capacitor-secure-storage')
    return SecureStorage.getItem(nome)
  },
  async grava(nome, valor) {
    const { SecureStorage } = await import('@aparajita/capacitor-secure-storage')
    await SecureStorage.setItem(nome, valor)
  },
}
