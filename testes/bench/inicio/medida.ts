/** How long a cold start takes until the login can be touched, beside a page with a single button. */
import { fileURLToPath } from 'node:url'
import { empresaDemonstracao } from '@servidor/vite'
import type { Browser } from 'playwright-core'
import { build } from 'vite'
import { abreNavegador, serveApp } from '../../jornadas/app.ts'

const VOLTAS = 9
const aqui = (caminho: string) => fileURLToPath(new URL(caminho, import.meta.url))

export default async function mede(): Promise<Record<string, number>> {
  const app = aqui('../../../build-teste/inicio-app')
  const vazia = aqui('../../../build-teste/inicio-vazia')
  await build({ logLevel: 'error', plugins: [empresaDemonstracao()], build: { outDir: app, emptyOutDir: true } })
  await build({
    root: aqui('./vazia'),
    // Both pages are built the same way.
    configFile: aqui('../../../vite.config.ts'),
    logLevel: 'error',
    build: { outDir: vazia, emptyOutDir: true },
  })
  const servidores = [
    await serveApp({ clientes: 1, produtos: 1 }, app),
    await serveApp({ clientes: 1, produtos: 1 }, vazia),
  ]
  const navegador = await abreNavegador()
  const tempos: number[][] = [[], []]
  // Turn about, so that the machine's moods meet both.
  for (let volta = 0; volta < VOLTAS; volta++) {
    for (const [qual, { endereco }] of servidores.entries()) tempos[qual]?.push(await partida(navegador, endereco))
  }
  await navegador.close()
  await Promise.all(servidores.map((servidor) => servidor.fecha()))
  const [doApp, daVazia] = tempos.map(mediana) as [number, number]
  return { 'inicio.login': doApp / daVazia, 'inicio.login.ms': doApp, 'inicio.vazia.ms': daVazia }
}

/** Milliseconds from the navigation until the button "ENTRAR" is drawn and answers, in a browser without a cache. */
async function partida(navegador: Browser, endereco: string): Promise<number> {
  const contexto = await navegador.newContext({ viewport: { width: 360, height: 740 } })
  const page = await contexto.newPage()
  const cdp = await contexto.newCDPSession(page)
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  await page.addInitScript(() => {
    const procura = () => {
      const botao = [...document.querySelectorAll('ion-button')].find((b) => b.textContent?.includes('ENTRAR'))
      const pronto = botao?.shadowRoot?.querySelector('button') && botao.checkVisibility()
      if (pronto) requestAnimationFrame(() => Object.assign(globalThis, { pronto: performance.now() }))
      else requestAnimationFrame(procura)
    }
    procura()
  })
  await page.goto(endereco)
  const tempo = await page.waitForFunction(() => (globalThis as { pronto?: number }).pronto)
  const valor = (await tempo.jsonValue()) as number
  await contexto.close()
  return valor
}

const mediana = (valores: number[]) => [...valores].sort((a, b) => a - b)[valores.length >> 1] as number
