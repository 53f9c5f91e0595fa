/** The border of the downloads: what comes through is a list of records whose values are of their columns' kinds. */
import { Falha } from '@/base/utils/Falha'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { Conexao } from '@/dados/db/Conexao'
import type { RegistroBaixado } from './Processador'

const TIPO_NUMERO = /INT|DEC|NUM|REAL|FLOA|DOUB/i
const TIPO_TEXTO = /CHAR|TEXT/i
const TIPO_DATA = /^DATE/i
/** With an exponent only as in `1.0E-4`: `12345678E00012` is a document. */
const NUMERO = /^[+-]?(\d+[.,]?\d*|[.,]\d+)$|^[+-]?\d\.\d+e[+-]?\d+$/
/** `1.250,00`: only the comma tells that the points group digits. */
const AGRUPADO = /^[+-]?\d{1,3}(\.\d{3})+,\d+$/
const PALAVRAS = new Map([
  ['', null],
  ['true', 1],
  ['false', 0],
])

/** Checks an answer and converts its records in place, with the lists of those child entities. */
export function recebeRegistros(
  entidade: string,
  resposta: unknown,
  conexao: Conexao,
  filhas: string[] = [],
): RegistroBaixado[] {
  const registros = exigeLista(resposta)
  const { colunas } = BaseDadosEntidade.get(entidade, conexao)
  const campos = (tipos: RegExp) => colunas.filter(({ tipo }) => tipos.test(tipo)).map(({ variavel }) => variavel)
  const [numeros, textos, datas] = [campos(TIPO_NUMERO), campos(TIPO_TEXTO), campos(TIPO_DATA)]
  for (const registro of registros) {
    if (!registro || typeof registro !== 'object' || Array.isArray(registro)) throw respostaIncompleta()
    for (const campo of numeros) if (typeof registro[campo] === 'string') registro[campo] = leNumero(registro[campo])
    for (const campo of textos) if (typeof registro[campo] === 'number') registro[campo] = String(registro[campo])
    for (const campo of datas)
      if (typeof registro[campo] === 'string' && !registro[campo].trim()) registro[campo] = null
    // A list that is null is one that didn't come.
    for (const filha of filhas) registro[filha] ??= undefined
  }
  for (const filha of filhas) {
    const filhos = registros.flatMap((registro) => exigeLista(registro[filha] ?? []))
    recebeRegistros(filha, filhos, conexao)
  }
  return registros
}

/** A text that is no number stays: a document may hold letters. */
function leNumero(texto: string): unknown {
  const limpo = texto.trim().toLowerCase()
  if (NUMERO.test(limpo)) return Number(limpo.replace(',', '.'))
  if (AGRUPADO.test(limpo)) return Number(limpo.replaceAll('.', '').replace(',', '.'))
  return PALAVRAS.has(limpo) ? PALAVRAS.get(limpo) : texto
}

/** Half an answer must not pass for an empty list. */
export function exigeLista<T = RegistroBaixado>(resposta: unknown): T[] {
  if (Array.isArray(resposta)) return resposta
  throw respostaIncompleta()
}

export function respostaIncompleta(): Falha {
  return new Falha('A resposta do servidor veio incompleta.')
}
