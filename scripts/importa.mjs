import { fileURLToPath } from 'node:url'
import { runnerImport } from 'vite'
import { alias } from './alias.mjs'

const raiz = fileURLToPath(new URL('..', import.meta.url))

/** Loads one of the project's TypeScript modules, which Node alone can't read, by its path from the project's root. */
export async function importa(caminho) {
  const { module } = await runnerImport(raiz + caminho, { root: raiz, resolve: { alias } })
  return module
}
