/**
 * The product browser on a slow phone, with 20,000 products beside 200: from the tap that opens it to priced rows, and
 * from a tap on plus to the painted quantity and totals.
 */
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { empresaDemonstracao } from '@servidor/vite'
import type { Page } from 'playwright-core'
import { build } from 'vite'
import { abreNavegador, entra, serveApp, tela, voltar } from '../../jornadas/app'
import { capaPedido, escolhaCliente } from '../../jornadas/telas/capa'
import { listaPedidos } from '../../jornadas/telas/pedidos'
import { browserProdutos } from '../../jornadas/telas/produtos'

const raiz = fileURLToPath(new URL('../../..', import.meta.url))
const pasta = join(raiz, 'build-teste/pedido')
const ABERTURAS = 5
const TOQUES = 61
const PRODUTO = '.tela:not([inert]) .produto[aria-busy=false]'

/** Every product takes plus, and the browser opens on all of them, without groups. */
const configuracoes = {
  'config.aceitaGrade': 'false',
  'config.utilizaCombinacao': '1',
  'config.sistema.mobile.modoBuscaProdutos': '2',
  'config.sistema.mobile.quantidadeRegistrosNavegacaoRapida': '100000',
}

export default async function mede(): Promise<Record<string, number>> {
  await build({
    root: raiz,
    logLevel: 'error',
    plugins: [empresaDemonstracao()],
    build: { outDir: pasta, emptyOutDir: true },
  })
  const [pequena, grande] = await Promise.all([abreEmpresa(200), abreEmpresa(20_000)])
  const aberturas = await alterna(ABERTURAS, pequena.page, grande.page, medeAbertura)
  await Promise.all([escolhe(pequena, 1), escolhe(grande, 200)])
  const toques = await alterna(TOQUES, pequena.page, grande.page, (page) => page.evaluate(medeToque, PRODUTO))
  const [abertura200, abertura] = aberturas.map(menor) as [number, number]
  const [toque200, toque] = toques.map(mediana) as [number, number]
  await Promise.all([pequena.fecha(), grande.fecha()])
  return {
    'pedido.produtos': abertura / abertura200,
    'pedido.produtos.ms': abertura,
    'pedido.produtos.200.ms': abertura200,
    'pedido.toque': toque / toque200,
    'pedido.toque.ms': toque,
    'pedido.toque.200.ms': toque200,
  }
}

/** Turn about, so that the machine's moods meet both; each page's times come shortest first. */
async function alterna(voltas: number, uma: Page, outra: Page, medida: (page: Page) => Promise<number>) {
  const [deUma, daOutra]: [number[], number[]] = [[], []]
  for (let volta = 0; volta < voltas; volta++) {
    deUma.push(await medida(uma))
    daOutra.push(await medida(outra))
  }
  return [deUma, daOutra].map((tempos) => tempos.sort((a, b) => a - b))
}

/** Whatever else runs on the machine only adds time. */
const menor = (tempos: number[]) => tempos[0] as number
/** The processor is slowed in pauses, and a tap is short enough to slip between them now and then. */
const mediana = (tempos: number[]) => tempos[Math.floor(tempos.length / 2)] as number

/** Ends in the product browser of a new order, with the processor slowed. */
async function abreEmpresa(produtos: number) {
  const [servidor, navegador] = await Promise.all([
    serveApp({ clientes: 10, produtos, configuracoes }, pasta),
    abreNavegador(),
  ])
  const page = await navegador.newPage({ viewport: { width: 360, height: 740 }, locale: 'pt-BR' })
  page.setDefaultTimeout(120_000)
  await page.goto(servidor.endereco)
  await entra(page)
  await listaPedidos(page).entra()
  await listaPedidos(page).novo()
  await escolhaCliente(page).escolhe()
  await capaPedido(page).abre('ITENS')
  await aguardaTodos(page)
  const cdp = await page.context().newCDPSession(page)
  const atrasa = (rate: number) => cdp.send('Emulation.setCPUThrottlingRate', { rate })
  await atrasa(4)
  return { page, atrasa, fecha: () => Promise.all([navegador.close(), servidor.fecha()]) }
}

async function aguardaTodos(page: Page): Promise<void> {
  await browserProdutos(page).aguarda()
  await browserProdutos(page).aguardaTodos(100)
}

async function medeAbertura(page: Page): Promise<number> {
  await voltar(page)
  await page.locator('.produtos').waitFor({ state: 'detached' })
  const tempo = await tela(page)
    .getByLabel('Adicionar', { exact: true })
    .evaluate(async (botao: HTMLElement, produto) => {
      const inicio = performance.now()
      botao.click()
      const isUsavel = () => document.querySelector(produto)?.checkVisibility({ visibilityProperty: true })
      do await new Promise(requestAnimationFrame)
      while (!isUsavel() || document.querySelector('.espera'))
      await new Promise((resolve) => setTimeout(resolve))
      return performance.now() - inicio
    }, PRODUTO)
  await aguardaTodos(page)
  return tempo
}

/** Scrolls down the list and taps plus on so many products. */
async function escolhe({ page, atrasa }: Awaited<ReturnType<typeof abreEmpresa>>, quantos: number): Promise<void> {
  await atrasa(1)
  await page.evaluate(
    async ([produto, total]) => {
      const escolhidos = () => Number(document.querySelector('.tela:not([inert]) .barra-totais b')?.textContent)
      while (escolhidos() < total) {
        const linha = document.querySelector(`${produto}:not(.escolhido)`)
        linha?.querySelector<HTMLElement>('.mais')?.click()
        linha?.scrollIntoView({ block: 'center' })
        await new Promise(requestAnimationFrame)
      }
    },
    [PRODUTO, quantos] as const,
  )
  await atrasa(4)
}

/** Runs in the page. The tap comes at the start of a frame, so that no wait for the next one is counted. */
async function medeToque(produto: string): Promise<number> {
  const linha = [...document.querySelectorAll(`${produto}.escolhido`)].at(-1) as Element
  const textos = () => [
    linha.querySelector('.quantidade'),
    document.querySelector('.tela:not([inert]) .barra-totais button'),
  ]
  const antes = textos().map((elemento) => elemento?.textContent)
  await new Promise(requestAnimationFrame)
  const inicio = performance.now()
  linha.querySelector<HTMLElement>('.mais')?.click()
  do await new Promise((resolve) => setTimeout(resolve))
  while (textos().some((elemento, posicao) => elemento?.textContent === antes[posicao]))
  return performance.now() - inicio
}
