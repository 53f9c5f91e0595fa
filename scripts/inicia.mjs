/** Starts the app and the demonstration company on one address: what `npm start` runs. */
import { parseArgs } from 'node:util'
import { createServer } from 'vite'
import { importa } from './importa.mjs'

/**
 * parseArgs throws on an option that isn't listed here, so a misspelt one stops the start. Numbers
 * arrive as text and are converted below.
 */
const { values } = parseArgs({
  options: {
    porta: { type: 'string', default: '5173' },
    rede: { type: 'boolean', default: false },
    cenario: { type: 'string' },
    clientes: { type: 'string' },
    produtos: { type: 'string' },
    precos: { type: 'string' },
  },
})
/**
 * An option left out stays undefined; Number(undefined) would hand the company NaN in its place.
 */
const numero = (valor) => (valor === undefined ? undefined : Number(valor))

const { empresaDemonstracao } = await importa('servidor/vite.ts')
const empresa = empresaDemonstracao({
  cenario: values.cenario,
  clientes: numero(values.clientes),
  produtos: numero(values.produtos),
  precos: numero(values.precos),
})
/**
 * Without --rede the host is false, and the server listens on this machine only.
 */
const servidor = await createServer({ plugins: [empresa], server: { port: Number(values.porta), host: values.rede } })
await servidor.listen()

/**
 * resolvedUrls is null until listen has finished, so this can't move up. Without --rede the
 * network list is empty and the telephone line is left out.
 */
const naRede = servidor.resolvedUrls.network.map((url) => `\n  Para o telefone:    ${new URL(url).host}`)
console.log(`
  Abra no navegador:  ${servidor.resolvedUrls.local[0]}${naRede.join('')}

  Crie um perfil da empresa de demonstração:
    Contexto  lojamodelo
    Usuário   ana        (supervisor: rui; sem listas de preço: joão)
    Senha     campo123
`)
