import { Falha } from '@/base/utils/Falha'
import type { LayoutFormulario } from './layouts'

const layouts = new Map<string, LayoutFormulario>()

/** The form layouts in force, by screen entity. */
export const ConfiguradorFormulario = {
  /** Without a name every layout goes. */
  clear(nome?: string): void {
    if (nome) layouts.delete(nome)
    else layouts.clear()
  },

  add(nome: string, layout: LayoutFormulario): void {
    layouts.set(nome, layout)
  },

  /** The registered layout itself: a form that changes its fields works on `camposFormulario`. */
  get(nome: string): LayoutFormulario {
    const layout = layouts.get(nome)
    if (!layout) throw new Falha(`Não foi possivel encontrar configuração de formulário! ${nome}`)
    return layout
  },

  /** Whether the company's form carries the field. */
  isColunaDisponivel(nome: string, coluna: string): boolean {
    return ConfiguradorFormulario.get(nome).campos.some((campo) => campo.name === coluna)
  },
}
