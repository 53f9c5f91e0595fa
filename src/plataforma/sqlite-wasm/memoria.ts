import iniciaSqlite from '@sqlite.org/sqlite-wasm'
import type { Motor } from './contrato'
import { Executor } from './executor'

/** SQLite in memory: every file is empty at the start of the run and lives until it is deleted. */
export async function criaMotorMemoria(): Promise<Motor> {
  const sqlite3 = await iniciaSqlite()
  const abertos = new Map<string, Executor>()
  return {
    async abre(nome) {
      let executor = abertos.get(nome)
      if (!executor) {
        executor = new Executor(sqlite3, new sqlite3.oo1.DB(':memory:', 'c'))
        abertos.set(nome, executor)
      }
      const aberto = executor
      return {
        lote: async (comandos) => aberto.lote(comandos),
        emTransacao: async () => aberto.emTransacao(),
        fecha: async () => {},
      }
    },
    async apaga(nome) {
      abertos.get(nome)?.fecha()
      abertos.delete(nome)
    },
  }
}
