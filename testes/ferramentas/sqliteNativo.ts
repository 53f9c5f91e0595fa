import type { CapacitorSQLitePlugin } from '@capacitor-community/sqlite'
import { embaralha } from '@servidor/protocolo/desordem'
import type { Database } from '@sqlite.org/sqlite-wasm'
import { expect } from 'vitest'
import { carregaSqlite } from '@/plataforma/sqlite-wasm/executor'

const { capi, oo1 } = await carregaSqlite()

/** The native half of the phone's SQLite plugin, with what its source shows of its habits; databases in memory. */
export function pluginNativo(plataforma: 'android' | 'ios'): CapacitorSQLitePlugin {
  const bancos = new Map<string, Database>()
  const conectados = new Set<string>()
  const emTransacao = new Set<string>()
  const banco = (nome: string) => bancos.get(nome) as Database
  const roda = async (nome: string, sql: string, valores: unknown[]) => {
    const comando = banco(nome).prepare(sql)
    try {
      if (valores.length) comando.bind(valores as string[])
      valores.forEach((valor, i) => {
        const real = plataforma === 'ios' || !Number.isSafeInteger(valor)
        if (real && typeof valor === 'number') capi.sqlite3_bind_double(comando, i + 1, valor)
      })
      const linhas: object[] = []
      while (comando.step()) linhas.push(comando.get({}))
      // Android takes what stands before the point for the table's name, and doesn't find the rest.
      if (plataforma === 'android' && Object.keys(linhas[0] ?? {}).some((coluna) => coluna.includes('.'))) {
        throw new Error("Couldn't read row 0, col -1 from CursorWindow.")
      }
      if (plataforma === 'android' || !linhas[0]) return linhas
      // On iOS a row's members come in any order; the names go ahead in the right one.
      return [{ ios_columns: comando.getColumnNames() }, ...linhas.map(embaralha)]
    } finally {
      comando.finalize()
    }
  }
  /** On iOS a transaction that couldn't be ended counts as standing; on Android it is over. */
  const termina = async (nome: string, comando: string) => {
    if (plataforma === 'android') emTransacao.delete(nome)
    await roda(nome, comando, [])
    emTransacao.delete(nome)
  }
  const nativo = {
    createConnection: async ({ database }: { database: string }) => {
      if (conectados.has(database)) throw new Error(`Connection ${database} already exists`)
      conectados.add(database)
      if (!bancos.has(database)) bancos.set(database, new oo1.DB(':memory:', 'c'))
    },
    open: async () => {},
    // Doesn't end a transaction.
    closeConnection: async ({ database }: { database: string }) => void conectados.delete(database),
    deleteDatabase: async ({ database }: { database: string }) => {
      banco(database).close()
      bancos.delete(database)
    },
    beginTransaction: async ({ database }: { database: string }) => {
      await roda(database, 'BEGIN', [])
      emTransacao.add(database)
    },
    commitTransaction: async ({ database }: { database: string }) => termina(database, 'COMMIT'),
    rollbackTransaction: async ({ database }: { database: string }) => termina(database, 'ROLLBACK'),
    // What the plugin was told, not what SQLite knows.
    isTransactionActive: async ({ database }: { database: string }) => ({ result: emTransacao.has(database) }),
    query: async (chamada: { database: string; statement: string; values: unknown[] }) => ({
      values: await roda(chamada.database, chamada.statement, chamada.values),
    }),
    run: async (chamada: { database: string; statement: string; values: unknown[]; transaction: boolean }) => {
      expect(chamada.transaction).toBe(false)
      await roda(chamada.database, chamada.statement, chamada.values)
      const [id, alteradas] = banco(chamada.database).selectArray('SELECT last_insert_rowid(), changes()') ?? []
      return { changes: { changes: Number(alteradas), lastId: Number(id), values: [] } }
    },
  }
  // "perfil.db" and "perfil" name the same database.
  const metodos = Object.entries(nativo).map(([nome, metodo]) => [
    nome,
    (chamada: { database: string }) => metodo({ ...chamada, database: chamada.database.replace(/\.db$/, '') } as never),
  ])
  return Object.fromEntries(metodos)
}
