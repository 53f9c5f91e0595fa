/** A light handle on a database file; all handles of a file share its one real connection. */
export class Conexao {
  private static ultima = 0
  /** Running number, from 1. */
  readonly idDataBase = ++Conexao.ultima

  constructor(
    /** The database file's name, which also selects its dictionary. */
    readonly name: string,
    /** Whether its writes wait for `commit`. */
    readonly transacional = false,
  ) {}
}
