/** The number, currency and date forms that expressions may name beside the app's own filters, which stand on them. */
import { leData } from '@/base/utils/Data'
import { leNumero, Parse } from '@/base/utils/Parse'
import { escreveData } from './padraoData'

/** Brazilian form; without a count the number's own decimals, at most three. What is no number gives an empty text. */
export function number(valor: unknown, casas?: number | null): string {
  return formataNumero(valor, '', casas)
}

export function currency(valor: unknown, simbolo = 'R$', casas: number | null = 2): string {
  return formataNumero(valor, `${simbolo} `, casas)
}

/** A company's record may hold any count of decimals; formatting fails beyond these. */
export const limitaCasas = (casas: number): number => Math.min(Math.max(Math.trunc(casas) || 0, 0), 20)

function formataNumero(valor: unknown, prefixo: string, casas?: number | null): string {
  const numero = valor === null ? Number.NaN : leNumero(Parse.Number(valor))
  if (Number.isNaN(numero)) return ''
  const digitos = formato(casas ?? undefined).format(Math.abs(numero))
  // What rounds to zero bears no sign.
  return `${numero < 0 && /[1-9]/.test(digitos) ? '-' : ''}${prefixo}${digitos}`
}

/** Making a formatter costs far more than using it, and a list shows hundreds of amounts. */
const formatos = new Map<number | undefined, Intl.NumberFormat>()

function formato(casas: number | undefined): Intl.NumberFormat {
  let feito = formatos.get(casas)
  if (!feito) {
    const digitos = casas === undefined ? undefined : limitaCasas(casas)
    feito = new Intl.NumberFormat('pt-BR', { minimumFractionDigits: digitos, maximumFractionDigits: digitos })
    formatos.set(casas, feito)
  }
  return feito
}

type SemData<T> = Exclude<T, Date | number | null | undefined>

/** Local time by a pattern such as "dd/MM HH:mm". A text of digits counts milliseconds; what is no date stays as it is. */
export function date<T>(valor: T, padrao = 'dd/MM/yyyy'): SemData<T> | string {
  if (valor === undefined || valor === null) return ''
  const data = leData(typeof valor === 'string' && /^-?\d+$/.test(valor) ? Number(valor) : valor)
  if (!data) return valor as SemData<T>
  return escreveData(data, padrao)
}
