/** The folders that are imported by name. `paths` in tsconfig.json tells the compiler the same. */
import { fileURLToPath } from 'node:url'

const pasta = (nome) => fileURLToPath(new URL(`../${nome}`, import.meta.url))

export const alias = { '@': pasta('src'), '@testes': pasta('testes'), '@servidor': pasta('servidor') }
