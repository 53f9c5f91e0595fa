import { Keyboard } from '@capacitor/keyboard'
import type { Teclado } from '../teclado'

export function tecladoTelefone(plataforma: 'android' | 'ios'): Teclado {
  // The plugin takes away the bar with which iOS confirms a choice and leaves a numeric keyboard.
  if (plataforma === 'ios') void Keyboard.setAccessoryBarVisible({ isVisible: true })
  return {
    acompanha(aoMudar) {
      const ouvintes = [
        Keyboard.addListener('keyboardDidShow', () => aoMudar(true)),
        Keyboard.addListener('keyboardDidHide', () => aoMudar(false)),
      ]
      return () => {
        for (const ouvinte of ouvintes) void ouvinte.then(({ remove }) => remove())
      }
    },
    // It refuses when there is no keyboard to close.
    fecha: () => void Keyboard.hide().catch(() => {}),
  }
}
