/** Turns a record that an app sent into a row of the company: known columns only, dates in the form of the downloads. */
import type { Dicionario, Registro, Valor } from '../empresa'
import { propriedade } from '../empresa/dicionario'
import { recebeData } from './datas'

export type Recebido = Record<string, unknown>
export type LeRegistro = ReturnType<typeof criaLeitor>

export function criaLeitor(dicionario: Dicionario) {
  const colunas = new Map(
    dicionario.entidades.map(({ nome, colunas }) => [
      nome,
      new Map(colunas.map((coluna) => [propriedade(coluna.nome), coluna.tipo])),
    ]),
  )

  return (entidade: string, recebido: Recebido): Registro => {
    const registro: Registro = {}
    for (const [campo, tipo] of colunas.get(entidade) ?? []) {
      const valor = recebido[campo]
      if (valor === undefined || valor === null || typeof valor === 'object') continue
      registro[campo] = recebeValor(valor as Valor, tipo)
    }
    return registro
  }
}

function recebeValor(valor: Valor, tipo: string): Valor | undefined {
  if (tipo.startsWith('DATE')) return recebeData(String(valor), tipo)
  // Telephones and documents, which a form may hold as text with their punctuation.
  if (tipo === 'BIGINT') return Number(String(valor).replace(/\D/g, '')) || null
  return valor
}

/** The records of a list that an app sent; anything else counts as an empty list. */
export function lista(valor: unknown): Recebido[] {
  return Array.isArray(valor) ? valor.filter((item) => item && typeof item === 'object') : []
}
