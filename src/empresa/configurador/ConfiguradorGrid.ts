import { Log } from '@/base/log/Log'
import { Falha } from '@/base/utils/Falha'
import type { Expressao, LayoutListagem, Nivel } from './layouts'

/** A layout under its name, as every reader gets it: the object itself, not a copy. */
export interface LayoutListagemRegistrado extends LayoutListagem {
  /** The expressions that apply at the level, in layout order. */
  getExpressoes(agrupador?: Nivel): Expressao[]
}

const layouts = new Map<string, LayoutListagemRegistrado>()

/** The listing layouts in force, by screen entity. */
export const ConfiguradorGrid = {
  /** Without a name every layout goes. */
  clear(nome?: string): void {
    if (nome) layouts.delete(nome)
    else layouts.clear()
  },

  add(nome: string, layout: LayoutListagem): void {
    if (typeof layout !== 'object' || !layout) throw new Error(`Configuração de grid inválida! ${nome}`)
    // A text may read no column, such as one that only the screen fills.
    for (const expressao of layout.expressoes ?? []) expressao.campos ??= []
    const getExpressoes = (agrupador?: Nivel) =>
      layout.expressoes.filter((expressao) => ConfiguradorGrid.isAgrupadorValido(layout, expressao, agrupador))
    layouts.set(nome, Object.assign(layout, { getExpressoes }))
  },

  get(nome: string): LayoutListagemRegistrado {
    const layout = layouts.get(nome)
    if (!layout) throw new Falha(`Não foi possível encontrar configuração de grid! ${nome}`)
    return layout
  },

  /** For screens that can do without: a missing layout is logged. */
  busca(nome: string): LayoutListagemRegistrado | undefined {
    try {
      return ConfiguradorGrid.get(nome)
    } catch (erro) {
      Log.error(erro)
      return undefined
    }
  },

  /** Whether what names a level, or none, applies at the level asked for. */
  isAgrupadorValido(layout: LayoutListagem, item: { agrupador?: unknown }, agrupador?: Nivel): boolean {
    if (!item.agrupador) return !agrupador || agrupador === layout.tabela
    return item.agrupador === agrupador
  },
}
