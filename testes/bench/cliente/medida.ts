/** How much longer a slow phone takes to show the first customers with their markers when there are 5,000, not 50. */
import { fileURLToPath } from 'node:url'
import type { Page } from 'playwright-core'
import { build } from 'vite'
import { empresaDemonstracao } from '../../../servidor/vite.ts'
import { abreApp, abreModulo, entra, tela, voltar } from '../../jornadas/app.ts'

const VOLTAS = 7

export default async function mede(): Promise<Record<string, number>> {
  const outDir = fileURLToPath(new URL('../../../build-teste/cliente', import.meta.url))
  await build({ logLevel: 'error', plugins: [empresaDemonstracao()], build: { outDir, emptyOutDir: true } })
  process.env.PASTA_APP = outDir
  const apps = [await abreApp({ clientes: 5000, produtos: 60 }), await abreApp({ clientes: 50, produtos: 60 })]
  for (const { page, contexto } of apps) {
    page.setDefaultTimeout(120_000)
    await entra(page)
    await (await contexto.newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: 4 })
  }
  const tempos: number[][] = [[], []]
  // Turn about, so that the machine's moods meet both.
  for (let volta = 0; volta < VOLTAS; volta++) {
    for (const [qual, { page }] of apps.entries()) tempos[qual]?.push(await abreLista(page))
  }
  await Promise.all(apps.map((app) => app.encerra()))
  // Whatever else runs on the machine only adds time.
  const [grande, pequena] = tempos.map((voltas) => Math.min(...voltas)) as [number, number]
  return { 'cliente.lista': grande / pequena, 'cliente.lista.ms': grande, 'cliente.pequena.ms': pequena }
}

/** Milliseconds from the tap on the home screen until a row with a marker has been painted. */
async function abreLista(page: Page): Promise<number> {
  await abreModulo(page, 'Clientes')
  const tempo = await tela(page)
    .getByText('Listagem Clientes')
    .evaluate(async (botao: HTMLElement) => {
      const inicio = performance.now()
      botao.click()
      do await new Promise(requestAnimationFrame)
      while (!document.querySelector('.vorn-list-linha .vorn-marcador')?.checkVisibility({ visibilityProperty: true }))
      await new Promise((resolve) => setTimeout(resolve))
      return performance.now() - inicio
    })
  // The rest of the list is still being read, and would slow the next turn.
  await page.waitForFunction(() => (document.querySelector('.vorn-list-linhas')?.clientHeight ?? 0) > 40 * 100)
  await voltar(page)
  await page.locator('.vorn-list-linhas').waitFor({ state: 'detached' })
  return tempo
}
