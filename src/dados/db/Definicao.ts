/** Entity definitions in the form in which the company's server sends its dictionary. */
export interface DefinicaoEntidade {
  nome: string
  colunas?: DefinicaoColuna[]
  foreignKey?: DefinicaoChaveEstrangeira[] | null
}

export interface DefinicaoColuna {
  nome: string
  tipo?: string
  pk?: boolean
  autoIncrement?: boolean
  /** Kept unreadable in the database file; see `ColunaProtegida`. */
  protegida?: boolean
}

export interface DefinicaoChaveEstrangeira {
  colunas: string[]
  /** The referenced columns, in the order of `colunas` above. */
  reference: { tabela: string; colunas: string[] }
}

/** A row of the stored dictionary. */
export interface EntidadeArmazenada {
  nome: string
  versao: string
  /** The definition as the server sent it, as JSON text. */
  dado: string
  /** An `EntidadeStatus`. */
  status?: number
  dataUltimaAlteracao?: Date
}
