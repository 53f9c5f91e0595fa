// Measures what the app promises about speed, in a real browser, one line a figure: name value.
// `npm run bench -- inicio` measures one of them.
import { readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { importa } from './importa.mjs'

const pasta = fileURLToPath(new URL('../testes/bench', import.meta.url))
const escolhidas = process.argv.slice(2)
const medidas = readdirSync(pasta).filter((nome) => escolhidas.length === 0 || escolhidas.includes(nome))

for (const nome of medidas) {
  const { default: mede } = await importa(`testes/bench/${nome}/medida.ts`)
  for (const [figura, valor] of Object.entries(await mede())) console.log(figura, Number(valor.toPrecision(4)))
}
process.exit(0)
