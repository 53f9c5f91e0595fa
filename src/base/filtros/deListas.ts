/** The filters with which a layout cuts, narrows and sorts a list. What is no list comes back as it is. */
import { ordenaLinhas } from '@/base/utils/ordenaLinhas'

/** The first entries or characters from `inicio` on; with a negative limit the last ones before it. */
export function limitTo(valor: unknown, limite?: unknown, inicio = 0): unknown {
  const todos = typeof valor === 'number' ? String(valor) : valor
  const quantos = Math.trunc(Number(limite ?? Number.NaN))
  if (Number.isNaN(quantos) || !(typeof todos === 'string' || Array.isArray(todos))) return valor
  return quantos < 0 ? todos.slice(0, inicio || undefined).slice(quantos) : todos.slice(inicio).slice(0, quantos)
}

/**
 * The entries that contain a text in any value, whatever the case, or that match `{ campo: texto }` in each field named.
 * No text keeps every entry; one that begins with "!" keeps those that don't contain the rest of it.
 */
export function filter<T>(lista: T[], padrao?: unknown): T[] {
  return Array.isArray(lista) ? lista.filter((item) => combina(item, padrao)) : lista
}

function combina(valor: unknown, padrao: unknown): boolean {
  if (padrao === undefined || padrao === null) return true
  if (typeof padrao === 'object') {
    const registro = valor as Record<string, unknown> | undefined
    return Object.entries(padrao).every(([campo, esperado]) => combina(registro?.[campo], esperado))
  }
  const texto = String(padrao).toLowerCase()
  return contem(valor, texto.replace(/^!/, '')) !== texto.startsWith('!')
}

function contem(valor: unknown, procurado: string): boolean {
  if (valor === undefined || valor === null) return false
  if (typeof valor === 'object') return Object.values(valor).some((parte) => contem(parte, procurado))
  return String(valor).toLowerCase().includes(procurado)
}

/** By one field or several, "-" before a name meaning from high to low; without a field, by the entries themselves. */
export function orderBy<T>(lista: T[], campos: string | string[] = '', inverte = false): T[] {
  if (!Array.isArray(lista)) return lista
  const ordens = [campos].flat().map((nome) => {
    const campo = nome.replace(/^[+-]/, '')
    return { nome, campos: [campo ? `item.${campo}` : 'item'], reverse: nome.startsWith('-') !== inverte }
  })
  const linhas = lista.map((item) => ({ item }))
  return ordenaLinhas(linhas, ordens).map(({ item }) => item)
}
