/** Dates as the protocol writes them: local time, without a zone. */
import { format, isValid, parse } from 'date-fns'

/** `2026-03-10T14:25:40` */
export const dataTexto = (data: Date) => format(data, "yyyy-MM-dd'T'HH:mm:ss")

/** Reads the `YYYYMMDDHHmmss` of `dataUltimaAlteracao`. */
export function leCarimbo(carimbo: string): Date | undefined {
  const data = parse(carimbo, 'yyyyMMddHHmmss', new Date(0))
  return /^\d{14}$/.test(carimbo) && isValid(data) ? data : undefined
}

/** Turns a date that an app sent, in UTC with a trailing Z or already local, into the form of the downloads. */
export function recebeData(texto: string, tipo: string): string | undefined {
  const data = new Date(texto)
  if (!isValid(data)) return undefined
  return tipo === 'DATE' ? format(data, "yyyy-MM-dd'T'00:00:00") : dataTexto(data)
}
