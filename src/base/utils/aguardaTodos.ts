/**
 * Waits until all have ended, then fails with the first failure, if any. `Promise.all` fails at once and leaves the
 * others running: on a database handle they would go on writing after the owner's rollback.
 */
export async function aguardaTodos<T>(promessas: Iterable<Promise<T>>): Promise<T[]> {
  const todas = [...promessas]
  await Promise.allSettled(todas)
  return Promise.all(todas)
}
