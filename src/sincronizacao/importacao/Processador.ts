import type { Filtro } from '@/dados/db/BaseDadosFiltro'
import type { Conexao } from '@/dados/db/Conexao'

/** A record as the server sent it, by property names; lists of child records bear their entities' names. */
// biome-ignore lint/suspicious/noExplicitAny: the server's own data
export type RegistroBaixado = Record<string, any>

/**
 * What an entity needs in the import beyond having its records stored as they come. Everything runs on the handle of the
 * run and sees what the run has written.
 */
export interface Processador {
  /**
   * Entities whose records come as lists inside this one's and replace those that are stored. What the server reports as
   * deleted of them is removed before the entity's own.
   */
  entidadesFilhas?: string[]
  /** The properties by which records of those entities name their parent. */
  chaveFilhas?: string[]
  /** The rows that go when the entity is loaded anew, where they aren't all of them. */
  filtroEsvaziar?: Filtro
  /** Always asked for whole, whenever the last run was. */
  semData?: boolean
  /** The server is never asked for deletions. */
  naoExecutaExclusao?: boolean
  /** Makes the rows to store of a page of records, which it may change; a record left out isn't stored. */
  antesGravar?(registros: RegistroBaixado[], conexao: Conexao): RegistroBaixado[] | Promise<RegistroBaixado[]>
  /** Once all records are written, also when none came. */
  depoisGravar?(conexao: Conexao): Promise<unknown>
  /** Turns the server's keys of deleted rows, of child entities too, into those of the phone; one left out deletes nothing. */
  getFiltroExcluir?(
    chaves: RegistroBaixado[],
    conexao: Conexao,
    entidade: string,
  ): RegistroBaixado[] | Promise<RegistroBaixado[]>
  /** After all entities of the run, once, however many of them ask for the same. */
  aoConcluir?(conexao: Conexao): Promise<unknown>
}

/** An entity to import, with the text that the overlay shows meanwhile. */
export interface Entrada {
  entidade: string
  entidadeExibicao: string
  importador?: Processador
}
