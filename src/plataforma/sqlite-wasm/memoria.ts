import type { Motor } from './contrato'
import { carregaSqlite, Executor } from './executor'

/** SQLite in memory: a file is empty at the start of the run and lives until it is deleted. */
export async function criaMotorMemoria(): Promise<Motor> {
  const sqlite3 = await carregaSqlite()
  const abertos = new Map<string, Executor>()
  return {
    async abre(nome) {
      const executor = abertos.get(nome) ?? new Executor(sqlite3, new sqlite3.oo1.DB(':memory:', 'c'))
      abertos.set(nome, executor)
      return {
        lote: async (comandos) => executor.lote(comandos),
        emTransacao: async () => executor.emTransacao(),
        fecha: async () => {},
      }
    },
    async apaga(nome) {
      abertos.get(nome)?.fecha()
      abertos.delete(nome)
    },
  }
}
