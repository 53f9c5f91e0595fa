// Measures what the app promises about speed, in a real browser, one line a figure: name value.
// `npm run bench -- inicio` measures one of them.
//
// The goals are ratios, to the least that the work can cost or to the same screen with little data, on an idle machine:
//   1.1  lista.consulta, sincronizacao.primeira (stands at 1.2 to 1.3)
//   1.2  inicio.login (stands at 1.2 to 1.35)
//   1.3  banco.gravacao
//   1.5  pedido.toque, pedido.envio
//   2    pedido.produtos, pedido.capa, pedido.lista, pedido.consultas, cliente.lista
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
