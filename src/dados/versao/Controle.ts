import type { DefinicaoEntidade } from '@/dados/db/Definicao'

/** What a run of the schema version control works towards. */
export interface DadosEntidades {
  /** The revision that the database has once the run succeeded. */
  revisao: number
  entidades: DefinicaoEntidade[]
}

/**
 * A step that brings an older database on. It may run again after it has succeeded: the stored revision moves only when
 * the whole run has.
 */
export interface Revisao {
  numero: number
  executa(dados: DadosEntidades): Promise<unknown>
}

/** What differs between the generic database and a profile's. */
export interface Controle {
  /** The target and the built-in entities; a new record each time. */
  getEntidades(): DadosEntidades
  /** Before anything is read. */
  prepara?(): Promise<void>
  /** The first rows of a new database. It may run again after it was stopped. */
  cargaInicial(): Promise<void>
  /** In ascending order. */
  getRevisoes(): Revisao[]
  /** The user must agree before a database below this revision is brought on. */
  getRevisaoColunaSigla?(): number
  /** At the end of every run. */
  conclui?(): Promise<void>
}
