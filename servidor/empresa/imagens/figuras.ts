/** Pictures of the products: a plain silhouette of each kind of piece, in the piece's colour. */
import type { Figura } from '../geracao/mostruario'
import { criaTela } from './tela'

/**
 * Outlines are written on a field of 100 by 100, so one unit is 2.4 pixels here: the middle line
 * of the trousers, 1.2 units wide, comes out just under 3 pixels. Another size rescales every
 * picture without touching the paths.
 */
const LADO = 240
/**
 * Serves both as the ground of the picture and, darkened, as the shadow under the piece, so the
 * two change together. It needs all six hex digits, because the canvas reads them in pairs after
 * the first character.
 */
const FUNDO = '#ebe7df'
/**
 * Doesn't follow the product's colour: it paints the sole and laces of the trainers, the stripes
 * of the sock and the cords of the hooded top.
 */
const SOLADO = '#f7f5f0'
const SOLA = '#4a3b30'

/** An outline with its shade of the piece's colour, or with a colour of its own. */
type Parte = [caminho: string, tomOuCor?: number | string]

/**
 * Parts are painted in the order given and later ones cover earlier ones, so a body comes before
 * its details, and the bag's handle before the bag that hides its ends. A tone multiplies the
 * piece's colour: 0.78 turns a channel of 200 into 156, 1.14 turns it into 228, and the canvas
 * stops at 255. Outlines within one path are filled by the even-odd rule, so an overlap of two of
 * them would leave a hole.
 */
const FIGURAS: Record<Figura, Parte[]> = {
  camiseta: [
    ['M30 20 L40 16 Q50 25 60 16 L70 20 L91 37 L81 50 L72 43 L72 86 L28 86 L28 43 L19 50 L9 37 Z'],
    ['M40 16 Q50 25 60 16 L64 17.6 Q50 31 36 17.6 Z', 0.78],
    ['M9 37 L19 50 L21.5 48 L11.6 35 Z M91 37 L81 50 L78.5 48 L88.4 35 Z M28 83 L72 83 L72 86 L28 86 Z', 0.86],
  ],
  camisa: [
    ['M32 20 L42 15 L50 22 L58 15 L68 20 L84 33 L93 72 L83 75 L74 47 L73 88 L27 88 L26 47 L17 75 L7 72 L16 33 Z'],
    [
      'M48.4 22 L51.6 22 L51.6 88 L48.4 88 Z M7 72 L17 75 L18 71.5 L7.9 68.5 Z M93 72 L83 75 L82 71.5 L92.1 68.5 Z',
      0.84,
    ],
    ['M42 15 L50 23 L44 31 L36 18 Z M58 15 L50 23 L56 31 L64 18 Z', 1.14],
    ['M59 42 L69 42 L69 52 L64 55 L59 52 Z', 0.88],
  ],
  calca: [
    ['M31 11 L69 11 L74 91 L54.5 91 L50 38 L45.5 91 L26 91 Z'],
    ['M31 11 L69 11 L69.4 17 L30.6 17 Z M49.4 17 L50.6 17 L50.6 38 L49.4 38 Z', 0.76],
    ['M31 20 Q40 21 41 30 L39.6 30 Q38.8 22.6 31 21.6 Z M69 20 Q60 21 59 30 L60.4 30 Q61.2 22.6 69 21.6 Z', 0.7],
    ['M26.2 87 L45.9 87 L45.5 91 L26 91 Z M73.8 87 L54.1 87 L54.5 91 L74 91 Z', 0.86],
  ],
  bermuda: [
    ['M28 22 L72 22 L79 76 L54 78 L50 48 L46 78 L21 76 Z'],
    ['M28 22 L72 22 L72.8 28.5 L27.2 28.5 Z M49.4 28 L50.6 28 L50.6 48 L49.4 48 Z', 0.78],
    ['M21.5 72 L46.6 74 L46 78 L21 76 Z M78.5 72 L53.4 74 L54 78 L79 76 Z', 0.86],
  ],
  vestido: [
    ['M37 12 L42 12 Q50 27 58 12 L63 12 L66 32 L60 46 L81 88 Q50 96 19 88 L40 46 L34 32 Z'],
    ['M39.6 43 L60.4 43 L61.4 48.6 L38.6 48.6 Z', 0.74],
    ['M45 50 L46.4 50 L38 91 L35.4 90.6 Z M55 50 L53.6 50 L62 91 L64.6 90.6 Z', 0.88],
  ],
  saia: [
    ['M34 20 L66 20 L83 82 Q50 91 17 82 Z'],
    ['M34 20 L66 20 L67.6 27 L32.4 27 Z', 0.76],
    ['M42 27 L43.4 27 L36 86 L33 85.5 Z M50 27 L51 27 L51.2 87.4 L49 87.4 Z M58 27 L56.6 27 L64 86 L67 85.5 Z', 0.87],
  ],
  agasalho: [
    ['M30 27 L38 22 L62 22 L70 27 L84 37 L94 74 L84 78 L74 52 L74 86 L26 86 L26 52 L16 78 L6 74 L16 37 Z'],
    ['M35 25 Q35 8 50 8 Q65 8 65 25 Q50 40 35 25 Z', 0.84],
    ['M41 23 Q42 14 50 14 Q58 14 59 23 Q50 32 41 23 Z', 0.55],
    [
      'M38 60 L62 60 L68 77 L32 77 Z M26 82 L74 82 L74 86 L26 86 Z M6 74 L16 78 L17.3 74 L7 70 Z M94 74 L84 78 L82.7 74 L93 70 Z',
      0.86,
    ],
    ['M45.4 30 L46.6 30 L46.2 46 L45 46 Z M53.4 30 L54.6 30 L55 46 L53.8 46 Z', SOLADO],
  ],
  tenis: [
    ['M10 66 L10 52 Q12 38 24 34 Q30 42 38 40 L50 33 Q62 51 82 55 Q93 57 93 66 Z'],
    ['M10 52 Q12 38 24 34 Q30 42 30 52 Q26 60 10 62 Z', 0.8],
    ['M93 66 Q93 57 82 55 Q76 60 76 66 Z', 0.84],
    ['M46 37 L58 46 L56.6 48 L44.6 39 Z M42 41 L54 50 L52.6 52 L40.6 43 Z M40 46 L50 54 L48.6 56 L38.6 48 Z', SOLADO],
    ['M8 66 L95 66 Q96 77 87 77 L17 77 Q8 77 8 66 Z', SOLADO],
    ['M9 73 L94.4 73 Q93 77 87 77 L17 77 Q10.5 77 9 73 Z', 0.9],
  ],
  sapato: [
    ['M10 67 L10 50 Q11 42 20 40 Q32 49 46 43 Q60 57 80 59 Q92 61 92 67 Z'],
    ['M20 40 Q32 49 46 43 L49 46.4 Q33 55 16.6 43.4 Z', 0.72],
    ['M66 55.6 Q62 61 64 67 L62 67 Q60 60 64 55 Z', 0.7],
    ['M9 67 L93 67 L93 71.5 L38 71.5 L36 79 L9 79 Z', SOLA],
  ],
  sandalia: [
    ['M9 66 Q46 58 91 66 Q95 75 86 75 L15 75 Q6 75 9 66 Z', '#c9a577'],
    ['M9 71 L93 71 Q92 75 86 75 L15 75 Q9 75 9 71 Z', SOLA],
    ['M54 64 Q63 38 83 64 L76 65 Q64 48 61 64 Z'],
    ['M15 66 Q10 42 24 33 L30 37 Q20 44 23 65 Z M26 33.6 Q46 37 66 52 L62 56 Q44 43 25 41 Z', 0.86],
  ],
  bota: [
    ['M28 74 L30 11 L58 11 L58 44 Q66 57 82 60 Q93 62 93 74 Z'],
    ['M29.8 17 L30 11 L58 11 L58 17 Z', 0.76],
    ['M40 17 L50 17 Q52 36 46 46 Q40 36 40 17 Z', 0.6],
    ['M74 58.4 Q70 66 72 74 L70 74 Q68 65 72 57.8 Z', 0.74],
    ['M26 74 L94 74 L94 80 L50 80 L48 87 L26 87 Z', SOLA],
  ],
  meia: [
    ['M34 9 L59 9 L59 50 Q59 56 65 60 L80 70 Q90 79 80 87 Q71 92 61 86 L40 72 Q34 68 34 60 Z'],
    ['M34 9 L59 9 L59 18 L34 18 Z', 0.78],
    ['M34 24 L59 24 L59 27.5 L34 27.5 Z M34 31 L59 31 L59 34.5 L34 34.5 Z', SOLADO],
    ['M72 64.6 L80 70 Q90 79 80 87 Q75 90 69 89.6 Q62 76 72 64.6 Z', 0.8],
  ],
  bolsa: [
    ['M30 44 Q30 14 50 14 Q70 14 70 44 L65 44 Q65 19.5 50 19.5 Q35 19.5 35 44 Z', 0.7],
    ['M18 40 L82 40 L87 87 L13 87 Z'],
    ['M18 40 L82 40 L83.6 56 Q50 70 16.4 56 Z', 0.86],
    ['M46 58 L54 58 L54 66 L46 66 Z', '#d9b45b'],
  ],
  aviamento: [
    ['M32 24 L68 24 L68 76 L32 76 Z'],
    [
      'M32 31 L68 28 L68 29.6 L32 32.6 Z M32 41 L68 38 L68 39.6 L32 42.6 Z M32 51 L68 48 L68 49.6 L32 52.6 Z M32 61 L68 58 L68 59.6 L32 62.6 Z M32 71 L68 68 L68 69.6 L32 72.6 Z',
      0.8,
    ],
    ['M26 14 L74 14 L74 24 L26 24 Z M26 76 L74 76 L74 86 L26 86 Z', '#c9a577'],
  ],
}

/** Few pictures stand for many products: each is drawn once. */
const desenhadas = new Map<string, Uint8Array>()

/**
 * Hands out the very array that it keeps, so a caller that wrote into it would change the picture
 * for later calls too. Pictures stay in memory while the module is loaded, one for each pair of
 * figure and colour asked for.
 */
export function desenhaFigura({ figura, cor }: { figura: Figura; cor: string }): Uint8Array {
  // The '#' of the colour parts it from the figure's name, as in 'bota#336699'. Text is compared
  // as written, so '#AABBCC' and '#aabbcc' are drawn and kept separately.
  const chave = figura + cor
  const pronta = desenhadas.get(chave) ?? desenha(figura, cor)
  desenhadas.set(chave, pronta)
  return pronta
}

function desenha(figura: Figura, cor: string): Uint8Array {
  const tela = criaTela(LADO, FUNDO)
  // The shadow goes first so that the piece covers it where they meet. At 0.93 the ground's red of
  // 235 becomes 218.55, stored as 218.
  tela.pinta('M12 89 Q50 85 88 89 Q92 93 50 95 Q8 93 12 89 Z', FUNDO, 0.93)
  for (const [caminho, tom = 1] of FIGURAS[figura]) {
    // A text is a finished colour and leaves the product's out; a number shades the product's
    // colour. A part without either has got 1 above and takes that colour unchanged.
    if (typeof tom === 'string') tela.pinta(caminho, tom)
    else tela.pinta(caminho, cor, tom)
  }
  return tela.png()
}
