/** The forms in which the company describes lists and record screens to the phones. */
import type { Registro } from '../tipos'

export interface Listagem {
  nome: string
  tabela: string
  /** The first line that applies is a row's heading. */
  expressoes: Linha[]
  agrupadores: Agrupador[]
  /** Lines of text in a row of the product lists, heading included. */
  quantidadeLinhasGrid?: number
}

export interface Linha {
  nome: string
  expressao: string
  /** What the expression reads, and what sorting and searching by this line use. */
  campos: string[]
  agrupador?: string
}

export interface Agrupador {
  tabela: string
  nome: string
  colunas: string[]
}

export interface Formulario {
  nome: string
  campos: Campo[]
}

export interface Campo {
  name?: string
  type?: string
  titulo: string
  maxlength?: number
  decimal?: number
  required?: boolean
  disabled?: boolean
  uppercase?: boolean
  formula?: string
}

export const linha = (nome: string, expressao: string, ...campos: string[]): Linha => ({ nome, expressao, campos })

/** A grouping level with the text of its rows. */
export function nivel(tabela: string, nome: string, chave: string): { agrupador: Agrupador; linha: Linha } {
  const registro = tabela[0].toLowerCase() + tabela.slice(1)
  return {
    agrupador: { tabela, nome, colunas: [chave] },
    linha: { ...linha(nome, `${registro}.descricao`, `${registro}.descricao`), agrupador: tabela },
  }
}

/** Layouts travel like the rows of any entity. */
export const comoRegistros = (layouts: (Listagem | Formulario)[]) => layouts as unknown as Registro[]
