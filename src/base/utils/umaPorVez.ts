/**
 * The result runs `acao` one call at a time. A call that comes meanwhile, such as a second tap, is not queued: it ends
 * at once, without a value.
 */
export function umaPorVez<A extends unknown[], R>(acao: (...argumentos: A) => Promise<R>) {
  let emAndamento = false
  return async (...argumentos: A): Promise<R | undefined> => {
    if (emAndamento) return undefined
    emAndamento = true
    try {
      return await acao(...argumentos)
    } finally {
      emAndamento = false
    }
  }
}
