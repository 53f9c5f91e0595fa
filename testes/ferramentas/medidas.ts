/** For figures that hold two runs of the whole app against each other. */
import { fileURLToPath } from 'node:url'
import { empresaDemonstracao } from '@servidor/vite'
import type { Page } from 'playwright-core'
import { build } from 'vite'
import type { abreApp } from '../jornadas/app.ts'

type App = Awaited<ReturnType<typeof abreApp>>

const VOLTAS = 7

/** `abreApp` then serves what was built. */
export async function constroiApp(nome: string): Promise<void> {
  const outDir = fileURLToPath(new URL(`../../build-teste/${nome}`, import.meta.url))
  await build({ logLevel: 'error', plugins: [empresaDemonstracao()], build: { outDir, emptyOutDir: true } })
  process.env.PASTA_APP = outDir
}

/** From now on the processor is four times slower. */
export async function desacelera({ page, contexto }: App): Promise<void> {
  await (await contexto.newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: 4 })
}

/** The best time of each app, since whatever else runs on the machine only adds time. Closes both. */
export async function melhoresTempos(apps: App[], mede: (page: Page) => Promise<number>): Promise<[number, number]> {
  const tempos: number[][] = [[], []]
  // Turn about, so that the machine's moods meet both.
  for (let volta = 0; volta < VOLTAS; volta++) {
    for (const [qual, { page }] of apps.entries()) tempos[qual]?.push(await mede(page))
  }
  await Promise.all(apps.map((app) => app.encerra()))
  return tempos.map((voltas) => Math.min(...voltas)) as [number, number]
}
