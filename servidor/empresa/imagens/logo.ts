/** The company's mark: a blue range of hills under a morning sun. */
import { criaTela } from './tela'

export function desenhaLogo(): Uint8Array {
  const tela = criaTela(256, '#ffffff')
  // Painted from back to front: the first hills cover the sun's lower edge, and each darker range
  // covers the foot of the one before it.
  tela.pinta('M50 4 C75 4 96 25 96 50 C96 75 75 96 50 96 C25 96 4 75 4 50 C4 25 25 4 50 4 Z', '#dcebf5')
  tela.pinta('M62 22 C69 22 74 27 74 34 C74 41 69 46 62 46 C55 46 50 41 50 34 C50 27 55 22 62 22 Z', '#f2b53c')
  tela.pinta('M4.6 57 L26 36 L40 50 L56 38 L95 60 Q92 78 76 88 L24 88 Q8 78 4.6 57 Z', '#7fa9cb')
  tela.pinta('M7 66 L34 48 L52 64 L70 52 L94.4 64 Q88 92 50 96 Q14 92 7 66 Z', '#2f6496')
  tela.pinta('M11 74 Q34 62 52 74 Q70 84 90.6 72 Q78 96 50 96 Q24 96 11 74 Z', '#173a5e')
  return tela.png()
}
