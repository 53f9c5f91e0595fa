/** Writes a date by the pattern of a layout: "dd/MM HH:mm", "EEEE, d 'de' MMMM", or a name such as "shortDate". */
import { DIAS_SEMANA, MESES } from '@/base/utils/Data'

const NOMEADOS = new Map([
  ['short', 'dd/MM/yy HH:mm'],
  ['medium', "d 'de' MMM 'de' y HH:mm:ss"],
  ['shortDate', 'dd/MM/yy'],
  ['mediumDate', "d 'de' MMM 'de' y"],
  ['longDate', "d 'de' MMMM 'de' y"],
  ['fullDate', "EEEE, d 'de' MMMM 'de' y"],
  ['shortTime', 'HH:mm'],
  ['mediumTime', 'HH:mm:ss'],
])

type Parte = (data: Date, letras: number) => string
const digitos = (numero: number, letras: number) => String(numero).padStart(letras, '0')
/** Three letters ask for the short name. */
const nome = (inteiro = '', letras = 4) => inteiro.toLowerCase().slice(0, letras > 3 ? undefined : 3)

/** By letter; how often it is repeated gives the form. */
const PARTES: Record<string, Parte> = {
  y: (data, letras) => digitos(letras === 2 ? data.getFullYear() % 100 : data.getFullYear(), letras),
  M: (data, letras) => (letras > 2 ? nome(MESES[data.getMonth()], letras) : digitos(data.getMonth() + 1, letras)),
  d: (data, letras) => digitos(data.getDate(), letras),
  E: (data, letras) => nome(`${DIAS_SEMANA[data.getDay()]}${data.getDay() % 6 ? '-feira' : ''}`, letras),
  H: (data, letras) => digitos(data.getHours(), letras),
  h: (data, letras) => digitos(data.getHours() % 12 || 12, letras),
  m: (data, letras) => digitos(data.getMinutes(), letras),
  s: (data, letras) => digitos(letras > 2 ? data.getMilliseconds() : data.getSeconds(), letras),
  a: (data) => (data.getHours() < 12 ? 'AM' : 'PM'),
  Z(data) {
    const minutos = Math.abs(data.getTimezoneOffset())
    return `${data.getTimezoneOffset() > 0 ? '-' : '+'}${digitos(Math.floor(minutos / 60) * 100 + (minutos % 60), 4)}`
  },
}

/** What stands in single quotes is text; two of them are a quote. */
export function escreveData(data: Date, padrao: string): string {
  return (NOMEADOS.get(padrao) ?? padrao).replace(/'((?:[^']|'')*)'|([yMdEHhmsaZ])\2*/g, (trecho, texto, letra) =>
    letra ? (PARTES[letra] as Parte)(data, trecho.length) : texto.replaceAll("''", "'") || "'",
  )
}
