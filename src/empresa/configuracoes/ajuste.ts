/** One row of the table of settings: the key that the server uses, the values that it may hold, and who reads it. */
import { Parse } from '@/base/utils/Parse'

/** What a setting's row holds (always a text) or its default when it has no row. */
export type Valor = string | number | false | undefined
type Membros = Readonly<Record<string, string | number>>

/** A conversion, or a test of the value read as an integer (as it is, where the members are texts). */
export type Leitura<M = string> =
  'texto' | 'inteiro' | 'decimal' | 'numero' | 'booleano' | { igual: M | readonly M[] } | { diferente: M | 0 }

export const SIM_NAO = { SIM: 1, NAO: 2 } as const

/** `padrao` stands in for an absent row: a member's name, or the value itself where no member has it. */
export function ajuste<
  const C extends string,
  const M extends Membros,
  const P extends keyof M | 0 | '' | false,
  const L extends Readonly<Record<string, Leitura<keyof M>>>,
>(chave: C, membros: M, padrao: P, leituras: L) {
  return {
    constantes: { CHAVE: chave, ...membros },
    padrao: (membros[padrao as string] ?? padrao) as P extends keyof M ? M[P] : P,
    leituras,
  }
}

export type Ajuste = ReturnType<typeof ajuste>

/** The integer that a value begins with; no number when it begins otherwise. */
export function inteiro(valor: Valor): number {
  return Number.parseInt(String(valor), 10)
}

export function responde(leitura: Leitura, valor: Valor, membros: Membros): unknown {
  if (leitura === 'texto') return valor
  if (leitura === 'inteiro') return inteiro(valor)
  if (leitura === 'decimal') return Number.parseFloat(String(valor))
  if (leitura === 'numero') return Parse.Float(valor)
  if (leitura === 'booleano') return valor === 'true'
  if ('diferente' in leitura) return inteiro(valor) !== (leitura.diferente && membros[leitura.diferente])
  return [leitura.igual].flat().some((nome) => {
    const membro = membros[nome]
    return (typeof membro === 'number' ? inteiro(valor) : valor) === membro
  })
}
