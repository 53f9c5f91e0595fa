import { Preferences } from '@capacitor/preferences'
import type { Preferencias } from '../preferencias'

/** Native storage: the web view's own may be emptied by the system when space runs out. */
export async function preferenciasTelefone(): Promise<Preferencias> {
  const { keys } = await Preferences.keys()
  const valores = new Map<string, string>()
  await Promise.all(
    keys.map(async (key) => {
      const { value } = await Preferences.get({ key })
      if (value !== null) valores.set(key, value)
    }),
  )
  return {
    busca: (chave) => valores.get(chave) ?? null,
    grava(chave, valor) {
      valores.set(chave, valor)
      void Preferences.set({ key: chave, value: valor })
    },
    remove(chave) {
      valores.delete(chave)
      void Preferences.remove({ key: chave })
    },
    chaves: () => [...valores.keys()],
  }
}
