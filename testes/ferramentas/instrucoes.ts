/** Watches the statements that reach the SQLite door: on a phone each is a trip over the native bridge. */
import { Banco } from '@/dados/db/motor/Banco'
import { trocaPorta } from '@/plataforma/porta'
import { ErroSQL, SQLITE_FULL } from '@/plataforma/sqlite'

/** The statements that a piece of work runs, BEGIN and COMMIT too: `(await contaInstrucoes(salva)).length`. */
export async function contaInstrucoes(trabalho: () => Promise<unknown>): Promise<string[]> {
  const instrucoes: string[] = []
  await observando(trabalho, (sql) => void instrucoes.push(sql))
  return instrucoes
}

/**
 * Runs a piece of work whose n-th statement, counted from 1 as `contaInstrucoes` lists them, fails as on a full disk;
 * with a pattern, the n-th of those that match it. Ends as the work does.
 */
export function falhaNaInstrucao<T>(n: number, trabalho: () => Promise<T>, padrao = /./): Promise<T> {
  let vistas = 0
  return observando(trabalho, (sql) =>
    padrao.test(sql) && ++vistas === n ? new ErroSQL('database or disk is full', SQLITE_FULL) : undefined,
  )
}

/** Files that are open already keep the door's version that opened them, hence the step just before it. */
async function observando<T>(trabalho: () => Promise<T>, recusa: (sql: string) => ErroSQL | undefined): Promise<T> {
  const { lote } = Banco.prototype
  const desfaz = trocaPorta(Banco.prototype, {
    async lote(this: Banco, comandos) {
      for (const [i, { sql }] of comandos.entries()) {
        const erro = recusa(sql)
        if (!erro) continue
        const antes = await lote.call(this, comandos.slice(0, i))
        return antes.at(-1) instanceof ErroSQL ? antes : [...antes, erro]
      }
      return lote.call(this, comandos)
    },
  })
  try {
    return await trabalho()
  } finally {
    desfaz()
  }
}
