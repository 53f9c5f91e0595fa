import type { Conexao } from '@/modulos/db/Conexao'
import type { PerfilLogado } from '@/modulos/sessao/Sessao'

/** A record as the server sent it, by property names; lists of child records bear their entities' names. */
export type Registro = Record<string, unknown>

/** What an entity needs in the import beyond having its records stored as they come. */
export interface Processador {
  /** Once all records of the entity are written, also when none came. */
  depoisGravar?(conexao: Conexao, idRepresentante?: number): Promise<void>
  /** After the server's deletions, in runs that have any. */
  depoisExcluir?(conexao: Conexao, perfil: PerfilLogado): Promise<void>
}

/** An entity to import, with the text that the overlay shows meanwhile. */
export interface Entrada {
  entidade: string
  entidadeExibicao: string
  importador?: Processador
}
