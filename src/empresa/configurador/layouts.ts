/** The layouts by which the company's server defines list rows and forms, as it sends them. */

/** Which table a list shows, the texts of its rows and the levels of its drill-down. */
export interface LayoutListagem {
  /** Name of the screen entity that uses the layout. */
  nome?: string
  /** Main entity, whose rows the list shows. */
  tabela: string
  /** At each level the first one that applies is the row's heading, the others are its lines. */
  expressoes: Expressao[]
  /** First level first. */
  agrupadores?: Agrupador[]
  /** Text lines of a row in the product lists. */
  quantidadeLinhasGrid?: number
}

export interface Expressao {
  /** Label in the sort panel and in the search bar. */
  nome: string
  expressao: string
  /** Properties that the expression reads: `valorTotal`, or `cliente.razaoSocial` for one of a referenced entity. */
  campos: string[]
  /** Grouping level at which it applies; without one it belongs to the detail list. */
  agrupador?: string
  /** Evaluated at each drawing, because screens change what it reads. */
  dinamica?: boolean
}

export interface Agrupador {
  /** The level's entity, which also names the level. */
  tabela: string
  /** Title of the level's screen. */
  nome: string
  /** Properties of the level's entity by which the rows are grouped. */
  colunas: string[]
}

/** A grouping level's name; nothing for the detail list. An empty record is no level at all: no expression applies. */
export type Nivel = string | Record<string, never> | null | undefined

export interface LayoutFormulario {
  nome?: string
  campos: CampoFormulario[]
}

export interface CampoFormulario {
  /** Property that the field edits: `descricao`, or `produto.descricao` of a nested record. */
  name?: string
  /** "combo-box", "combo-browser", "textarea", "tel", "number", "cep", or the kind of a plain input. */
  type?: string
  titulo?: string
  maxlength?: number
  required?: boolean
  disabled?: boolean
  /** Decimal places, or the path of the property that holds them. */
  decimal?: number | string
  /** Limits of a number. */
  min?: number
  max?: number
  /** Combo fields: where the options come from. Other fields: the expression that they show, read-only. */
  formula?: string
  uppercase?: boolean
  /** Options of a combo browser, in place of those of `formula`. */
  valores?: OpcaoCampo[]
  // Only screens give the following, at run time.
  /** Runs when the field's icon is tapped. */
  acao?: () => void
  /** The item's profit margin, shown as the icon of its total. */
  margem?: unknown
  /** The form waits for the promise of these two before it proceeds. */
  onBlur?: () => unknown
  onChange?: () => unknown
}

export interface OpcaoCampo {
  chave?: unknown
  valor: string
}
