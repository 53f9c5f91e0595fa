import { Keyboard } from '@capacitor/keyboard'
import type { Teclado } from '../teclado'

export const tecladoTelefone: Teclado = {
  acompanha(aoMudar) {
    const ouvintes = [
      Keyboard.addListener('keyboardDidShow', () => aoMudar(true)),
      Keyboard.addListener('keyboardDidHide', () => aoMudar(false)),
    ]
    return () => {
      for (const ouvinte of ouvintes) void ouvinte.then(({ remove }) => remove())
    }
  },
  fecha: () => void Keyboard.hide(),
}
