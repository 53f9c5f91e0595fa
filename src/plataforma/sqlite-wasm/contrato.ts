/** The SQLite engine: one real connection for each database file. */
export type Valor = string | number | null
export type Linha = Record<string, Valor>

export interface Comando {
  sql: string
  valores: Valor[]
}

export interface Resultado {
  colunas: string[]
  /** Values in the order of `colunas`. */
  linhas: Valor[][]
  /** Key that the database gave to the last inserted row; 0 when none. */
  idInserido: number
  alteradas: number
}

export interface Arquivo {
  /**
   * Runs the statements in order, one outcome each. It stops at the first failure: the list then ends with it and the
   * rest has not run.
   */
  lote(comandos: Comando[]): Promise<(Resultado | ErroSQL)[]>
  /** Whether a transaction stands: a full disk, for one, ends it without being asked. */
  emTransacao(): Promise<boolean>
  fecha(): Promise<void>
}

export interface Motor {
  abre(nome: string): Promise<Arquivo>
  /** The file must be closed. */
  apaga(nome: string): Promise<void>
}

export const SQLITE_FULL = 13

export class ErroSQL extends Error {
  override name = 'ErroSQL'
  constructor(
    readonly mensagem: string,
    /** SQLite's result code. */
    readonly sqliteCode = 1,
  ) {
    super(mensagem)
  }
}

/** Whether a statement only reads. */
export function isLeitura(sql: string): boolean {
  const comando = sql.replace(/^(\s|--.*\n|\/\*[\s\S]*?\*\/)+/, '')
  if (!/^WITH\b/i.test(comando)) return /^(SELECT|VALUES|PRAGMA|EXPLAIN)\b/i.test(comando)
  // The statement proper is what stands outside every text and parenthesis.
  let resto = comando.replace(/'[^']*'|"[^"]*"/g, '')
  while (/\([^()]*\)/.test(resto)) resto = resto.replace(/\([^()]*\)/g, '')
  return /\b(SELECT|VALUES|INSERT|REPLACE|UPDATE|DELETE)\b/i.exec(resto)?.[0].toUpperCase() === 'SELECT'
}

/** What the user reads when a file can't be opened; the reason goes to the console. */
export function falhaAoAbrir(erro: unknown): ErroSQL {
  if (erro instanceof ErroSQL) return erro
  console.error(erro)
  return new ErroSQL('Não foi possível abrir conexão com a base de dados')
}
