/** Builds the app once for all journeys of a run, with the pages' own address as the company's. */
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { empresaDemonstracao } from '@servidor/vite'
import { build, type Plugin } from 'vite'

export default async function preparo() {
  const pasta = await mkdtemp(join(tmpdir(), 'vorn-app-'))
  await build({ logLevel: 'error', plugins: [empresaDemonstracao(), redeDoNavegador], build: { outDir: pasta } })
  process.env.PASTA_APP = pasta
  return () => rm(pasta, { recursive: true })
}

const redeDoNavegador: Plugin = {
  name: 'rede-do-navegador',
  transformIndexHtml: {
    order: 'pre',
    handler: () => [{ tag: 'script', attrs: { type: 'module', src: '/testes/jornadas/redeDoNavegador.ts' } }],
  },
}
