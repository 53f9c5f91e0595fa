/** Short writing for the layouts by which the company describes lists and record screens to the phones. */
import type { Agrupador, Expressao, LayoutFormulario, LayoutListagem } from '@/empresa/configurador/layouts'
import type { Registro } from '../tipos'

export type Listagem = LayoutListagem & { nome: string }
export type Formulario = LayoutFormulario & { nome: string }

/**
 * A line of text in a row. The fields are what its expression reads, and what sorting and searching by the line use;
 * without any, the expression is itself the name of a field.
 */
export const linha = (nome: string, expressao: string, ...campos: string[]): Expressao => ({
  nome,
  expressao,
  campos: campos.length ? campos : [expressao],
})

/** A grouping level with the text of its rows. */
export function nivel(tabela: string, nome: string, chave: string): { agrupador: Agrupador; linha: Expressao } {
  const registro = tabela[0].toLowerCase() + tabela.slice(1)
  return {
    agrupador: { tabela, nome, colunas: [chave] },
    linha: { ...linha(nome, `${registro}.descricao`), agrupador: tabela },
  }
}

/** Layouts travel like the rows of any entity. */
export const comoRegistros = (layouts: (Listagem | Formulario)[]) => layouts as unknown as Registro[]
