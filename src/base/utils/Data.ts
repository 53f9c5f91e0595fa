/** Calendar arithmetic and the written forms of dates, all in the phone's local time. */
import { relogio } from '@/plataforma/relogio'

const DIA = 24 * 3600 * 1000

export const MESES = [
  'Janeiro',
  'Fevereiro',
  'Março',
  'Abril',
  'Maio',
  'Junho',
  'Julho',
  'Agosto',
  'Setembro',
  'Outubro',
  'Novembro',
  'Dezembro',
] as const
export const DIAS_SEMANA = ['Domingo', 'Segunda', 'Terça', 'Quarta', 'Quinta', 'Sexta', 'Sábado'] as const

export const Data = {
  /** Local clock time followed by Z, as the server takes the dates of visits. */
  formataISO(data: Date): string {
    return new Date(data.getTime() - data.getTimezoneOffset() * 60_000).toISOString()
  },

  /** The 14 digits YYYYMMDDHHmmss of file names and of dates sent to the server; they sort as texts in time order. */
  carimbo(data: Date = relogio.agora()): string {
    return Data.formataISO(data).replace(/\D/g, '').slice(0, 14)
  },

  buscaDataAtual(): string {
    return dia(relogio.agora())
  },

  buscaPeriodoAtual(): string {
    return dia(relogio.agora()).slice(3)
  },

  dataExtensoMes(data?: Date | number | string | null): string {
    const lida = leData(data || relogio.agora())
    return lida ? `${MESES[lida.getMonth()]}/${lida.getFullYear()}` : ''
  },

  dataExtensoDia(data?: Date | number | string | null): string {
    const lida = leData(data || relogio.agora())
    return lida ? `${dia(lida)} - ${DIAS_SEMANA[lida.getDay()]}` : ''
  },

  /** Whole days between two instants; exactly 24 hours still count as none. */
  diferencaDias(data1: Date, data2: Date): number {
    const diferenca = Math.abs(data1.getTime() - data2.getTime())
    return diferenca > DIA ? Math.floor(diferenca / DIA) : 0
  },

  /** Rounded, so that a change to or from daylight-saving time doesn't cost a week. */
  diferencaSemanas(data1?: Date | null, data2?: Date | null): number {
    return Math.round(diasCorridos(data1, data2) / 7) + 0
  },

  isDataMaiorDataAtual(data?: Date | null, referencia?: Date | null): boolean {
    return diasCorridos(referencia, data) > 0
  },

  isDataMaiorIgualDataAtual(data?: Date | null, referencia?: Date | null): boolean {
    return diasCorridos(referencia, data) >= 0
  },

  removeHoraMinSeg(data?: Date | null): Date {
    const meiaNoite = new Date(data ?? relogio.agora())
    meiaNoite.setHours(0, 0, 0, 0)
    return meiaNoite
  },
}

const TEXTO_DATA =
  /^(\d{4})-?(\d\d)-?(\d\d)(?:[T ](\d\d)(?::?(\d\d)(?::?(\d\d)(?:\.(\d{1,3})\d*)?)?)?(?:(Z)|([+-]\d\d):?(\d\d))?)?$/

/** A date, milliseconds, or an ISO text, which is local time unless it names a zone; undefined for anything else. */
export function leData(valor: unknown): Date | undefined {
  let data: Date | undefined
  if (valor instanceof Date || typeof valor === 'number') data = new Date(valor)
  else if (typeof valor === 'string') {
    const [tudo, ano, mes, dia, hora = '00', minuto = '00', segundo = '00', mili = '0', utc = '', horas, minutos] =
      TEXTO_DATA.exec(valor) ?? []
    const zona = horas ? `${horas}:${minutos}` : utc
    if (tudo) data = new Date(`${ano}-${mes}-${dia}T${hora}:${minuto}:${segundo}.${mili.padEnd(3, '0')}${zona}`)
  }
  return data && !Number.isNaN(data.getTime()) ? data : undefined
}

function dia(data: Date): string {
  return Data.carimbo(data).replace(/^(.{4})(..)(..).*/, '$3/$2/$1')
}

/** From midnight to midnight, with the fraction that a change of daylight-saving time leaves. */
function diasCorridos(de?: Date | null, ate?: Date | null): number {
  return (Data.removeHoraMinSeg(ate).getTime() - Data.removeHoraMinSeg(de).getTime()) / DIA
}
