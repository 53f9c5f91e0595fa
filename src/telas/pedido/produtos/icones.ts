/** The icons of the rows, as style variables: an icon element for each would cost more than the row. */
import {
  alertCircle,
  arrowDown,
  arrowUp,
  bookmark,
  checkmarkCircle,
  closeCircle,
  colorPalette,
  create,
  grid,
  pricetag,
  pricetags,
  search,
  warning,
} from 'ionicons/icons'

/** Outline icons get their stroke from a style sheet, which a CSS mask doesn't have; so it is written into the SVG. */
const deLinhas = (icone: string) => icone.replace('<svg ', "<svg fill='none' stroke='black' ")

const icones = {
  comprado: bookmark,
  cadastro: warning,
  promocao: pricetag,
  'saldo-positivo': deLinhas(arrowUp),
  'saldo-negativo': deLinhas(arrowDown),
  grade: grid,
  faixas: pricetags,
  combinacao: colorPalette,
  lista: search,
  edita: create,
  'posicao-1': closeCircle,
  'posicao-2': checkmarkCircle,
  'posicao-3': alertCircle,
}

export const ICONES = Object.fromEntries(
  Object.entries(icones).map(([nome, icone]) => [`--icone-${nome}`, `url("${icone}")`]),
)
