/** Builds the app once for all journeys of a run, with the pages' own address as the company's. */
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { build } from 'vite'
import { empresaDemonstracao } from '../../servidor/vite.ts'

export default async function preparo() {
  const pasta = await mkdtemp(join(tmpdir(), 'vorn-app-'))
  await build({ logLevel: 'error', plugins: [empresaDemonstracao()], build: { outDir: pasta } })
  process.env.PASTA_APP = pasta
  return () => rm(pasta, { recursive: true })
}
