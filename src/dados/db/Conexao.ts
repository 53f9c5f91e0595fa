import { Fila } from './motor/Fila'

let ultima = 0

/** A light handle on a database file; all handles of a file share its one real connection. */
export class Conexao {
  /** Running number, from 1. */
  readonly idDataBase = ++ultima
  readonly fila: Fila

  constructor(
    /** The database file's name, which also selects its dictionary. */
    readonly name: string,
    /** Whether its writes wait for `commit`. */
    transacional = false,
  ) {
    this.fila = new Fila(name, transacional)
    // Frozen: a page that keeps a handle in its state must not watch the queue.
    Object.freeze(this)
  }
}
