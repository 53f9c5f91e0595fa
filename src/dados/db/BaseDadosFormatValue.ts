import { Falha } from '@/base/utils/Falha'
import type { Valor } from '@/plataforma/sqlite'
import type { Coluna } from './Coluna'
import { ColunaProtegida } from './ColunaProtegida'

/** Translates between the values of records and those of the database's columns. */
export const BaseDadosFormatValue = {
  /** A record's value as the column stores it. */
  unformat(coluna: Coluna, valor: unknown): Valor {
    if (valor === undefined || valor === null) return null
    if (coluna.isTipoBoleano()) return valor === true || valor === 1 ? 1 : 0
    // 0 refers to nothing, except within a key, which can't be NULL: an invoice's series may be 0.
    if (coluna.chaveEstrangeira && !coluna.pk && valor === 0) return null
    if (coluna.isTipoDate()) return dataGravada(valor)
    if (coluna.protegida) return ColunaProtegida.protege(String(valor))
    if (typeof valor === 'string' || typeof valor === 'number') return valor
    if (typeof valor === 'boolean') return valor ? 1 : 0
    if (valor instanceof Date) return dataGravada(valor)
    throw new Falha(`Valor inválido no campo ${coluna.nome}`)
  },

  /** A column's value as records hold it; NULL is undefined. */
  format(coluna: Coluna, valor: unknown): unknown {
    if (valor === undefined || valor === null) return undefined
    if (coluna.isTipoDate()) return leData(valor)
    if (coluna.isTipoBoleano()) return valor === 1
    if (coluna.protegida) return ColunaProtegida.revela(String(valor))
    return valor
  },
}

/** Dates are stored as UTC instants, in DATE columns too. */
function dataGravada(valor: unknown): string {
  const data = typeof valor === 'string' ? leData(valor) : valor
  if (!(data instanceof Date) || Number.isNaN(data.getTime())) throw new Falha(`Data inválida: ${valor}`)
  const gravada = data.toISOString()
  // The last day of 9999, for "without an end", reaches the year 10000 by UTC: "+010000" would sort before all others.
  return gravada.startsWith('+') ? '9999-12-31T23:59:59.999Z' : gravada
}

/** A time without a zone is the phone's local time; a day alone is midnight UTC. */
function leData(valor: unknown): Date {
  return new Date(valor as string | number)
}
