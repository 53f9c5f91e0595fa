/**
 * The first synchronisation of a large company in the app as it is, beside the fastest known program that fetches the same
 * pages and stores the same rows; and a second one that brings ten changes.
 */
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { empresaDemonstracao } from '@servidor/vite'
import { type BrowserContext, chromium, type Page } from 'playwright-core'
import { build } from 'vite'
import { chromium as caminhoChromium } from '../../../scripts/chromium.mjs'
import { criaPerfil, responde, respondeOfertaInicial, serveApp, tela } from '../../jornadas/app'

const VOLTAS = 3
const EMPRESA = { clientes: 5000, produtos: 20_000, precos: 200_000 }
const SUCESSO = 'Sincronização realizada com sucesso!'
const raiz = fileURLToPath(new URL('../../..', import.meta.url))

type Servidor = Awaited<ReturnType<typeof serveApp>>

export default async function mede(): Promise<Record<string, number>> {
  const pasta = join(raiz, 'build-teste/sincronizacao')
  // Both pages come out of one build, so that one server offers the app and the raw program under
  // the same origin.
  const input = [join(raiz, 'index.html'), join(raiz, 'testes/bench/sincronizacao/cru.html')]
  await build({
    root: raiz,
    logLevel: 'error',
    plugins: [empresaDemonstracao()],
    build: { outDir: pasta, emptyOutDir: true, rollupOptions: { input } },
  })
  const servidor = await serveApp(EMPRESA, pasta)
  const voltas: Record<string, number>[] = []
  // Turn about, so that the machine's moods meet both.
  for (let volta = 0; volta < VOLTAS; volta++) {
    // The raw program gets the very pages that the app has just fetched in this round, so the app
    // has to go first. Both start on a fresh browser profile.
    const { paginas, ...doApp } = await comNavegador((contexto) => medeAplicativo(contexto, servidor))
    voltas.push({ ...doApp, ...(await comNavegador((contexto) => medeCru(contexto, servidor, paginas))) })
  }
  await servidor.fecha()
  // Whatever else runs on the machine only adds time.
  const menor = (figura: string) => Math.min(...voltas.map((volta) => volta[figura] as number))
  // Each figure takes its own minimum, so a ratio may join two rounds: `primeira` of 9000, 8000
  // and 8500 beside `cru` of 4000, 4200 and 4100 gives 8000 / 4000 = 2.
  return {
    'sincronizacao.primeira': menor('primeira') / menor('cru'),
    'sincronizacao.primeira.ms': menor('primeira'),
    'sincronizacao.cru.ms': menor('cru'),
    'sincronizacao.linhas': menor('linhas'),
    'sincronizacao.tarefaMaisLonga.ms': menor('tarefa'),
    'sincronizacao.memoria': menor('memoriaFim') / menor('memoriaInicio'),
    'sincronizacao.memoriaInicio.MB': menor('memoriaInicio'),
    'sincronizacao.memoriaFim.MB': menor('memoriaFim'),
    'sincronizacao.segunda.ms': menor('segunda'),
  }
}

interface Volta {
  primeira: number
  segunda: number
  /** The longest task of the page's main thread, the run's first second left out. */
  tarefa: number
  /**
   * Megabytes after a forced collection, taken before the first synchronisation and right after
   * it.
   */
  memoriaInicio: number
  memoriaFim: number
  /** What the first run fetched. */
  paginas: string[]
}

async function medeAplicativo(contexto: BrowserContext, { empresa, endereco }: Servidor): Promise<Volta> {
  const { controle } = empresa
  const page = await contexto.newPage()
  page.setDefaultTimeout(600_000)
  // The script has to be registered before `goto`, as it runs only in documents loaded afterwards.
  await page.addInitScript(observa)
  await page.goto(endereco)
  await criaPerfil(page)
  await respondeOfertaInicial(page, 'Sim')
  const memoriaInicio = await memoria(page)

  // Drops what the start of the app requested, so that the list read below holds the
  // synchronisation alone.
  controle.esqueceRequisicoes()
  await responde(page, 'Sim', 'É recomendável utilizar a conexão Wi-Fi')
  const { tempo: primeira, tarefa } = await espera(page)
  // Keeps the GET requests whose path starts with a capital letter, and rebuilds their addresses:
  // "GET Produto" with its query becomes "Produto?…". Lower-case paths such as the dictionary's
  // drop out, and the raw program fetches that one by itself.
  const paginas = controle
    .requisicoes()
    .filter(({ requisicao }) => /^GET [A-Z]/.test(requisicao))
    .map(({ requisicao, consulta }) => `${requisicao.slice(4)}?${new URLSearchParams(consulta)}`)
  const memoriaFim = await memoria(page)

  // These changes come after the first run has ended and its requests have been read, so they
  // belong to the second run alone. The random note makes the ten records differ from what the
  // phone holds, in later rounds too, although the server is shared.
  for (const produto of empresa.empresa.linhas('Produto').slice(0, 10)) {
    controle.grava({ entidade: 'Produto', registro: { ...produto, observacao: String(Math.random()) } })
  }
  await tela(page).getByText('Sincronizar').click()
  await tela(page).getByText('SINCRONIZAR DADOS').click()
  const { tempo: segunda } = await espera(page)
  return { primeira, segunda, tarefa, memoriaInicio, memoriaFim, paginas }
}

interface Cru {
  cru: number
  linhas: number
}

async function medeCru(contexto: BrowserContext, { endereco }: Servidor, paginas: string[]): Promise<Cru> {
  const page = await contexto.newPage()
  await page.goto(`${endereco}testes/bench/sincronizacao/cru.html`)
  // `evaluate` waits for the promise that the page's own function returns, so the worker's figures
  // come back as plain data.
  return page.evaluate(
    (nomes) => (globalThis as unknown as { medeCru(nomes: string[]): Promise<Cru> }).medeCru(nomes),
    paginas,
  )
}

/** From the user's tap to the closing message, which it then takes away. */
async function espera(page: Page): Promise<Medicao> {
  await page.locator('.dialogo', { hasText: SUCESSO }).waitFor()
  const medicao = await page.evaluate(() => (globalThis as unknown as { medicao: Medicao }).medicao)
  // The message has to go before another run starts; otherwise the next wait would find the old
  // dialog and return at once.
  await responde(page, 'OK', SUCESSO)
  return medicao
}

interface Medicao {
  tempo: number
  tarefa: number
}

/** Runs in the page before the app. */
function observa() {
  let toque = 0
  const tarefas: PerformanceEntry[] = []
  // The browser reports a task as long from 50 ms on, so shorter ones never reach the list.
  new PerformanceObserver((lista) => tarefas.push(...lista.getEntries())).observe({ type: 'longtask' })
  addEventListener(
    'click',
    () => {
      // Listening in the capture phase notes the time before the app's own click handlers run.
      // Each click overwrites the last, so the one that starts the synchronisation counts.
      toque = performance.now()
    },
    true,
  )
  new MutationObserver((mudancas) => {
    // The text is spelled out again because only the source of this function travels to the page,
    // where `SUCESSO` does not exist.
    const mensagem = mudancas.some(({ addedNodes }) =>
      [...addedNodes].some((no) => no.textContent?.includes('Sincronização realizada com sucesso!')),
    )
    if (!mensagem) return
    const fim = performance.now()
    // With the tap at 2000 and the message at 9000, a task starting at 2500 is left out and one
    // starting at 3200 counts. The 0 below stands in when none is left, as the maximum of nothing
    // would be -Infinity.
    const contadas = tarefas.filter(({ startTime }) => startTime > toque + 1000 && startTime < fim)
    const tarefa = Math.max(0, ...contadas.map(({ duration }) => duration))
    // A second synchronisation replaces these figures, so they have to be read after each message.
    Object.assign(globalThis, { medicao: { tempo: fim - toque, tarefa } })
  }).observe(document, { childList: true, subtree: true })
}

/** Megabytes that the page holds once its garbage is gone. */
async function memoria(page: Page): Promise<number> {
  const cdp = await page.context().newCDPSession(page)
  await cdp.send('HeapProfiler.collectGarbage')
  const { usedSize } = await cdp.send('Runtime.getHeapUsage')
  await cdp.detach()
  // From bytes: 52,428,800 / 1,048,576 = 50.
  return usedSize / 1024 ** 2
}

/** On the disk: a private window would keep its files in memory. */
async function comNavegador<T>(usa: (contexto: BrowserContext) => Promise<T>): Promise<T> {
  // A new directory for each call keeps the database and the profile of one measurement out of the
  // next.
  const perfil = await mkdtemp(join(tmpdir(), 'vorn-perfil-'))
  const contexto = await chromium.launchPersistentContext(perfil, {
    executablePath: caminhoChromium(),
    viewport: { width: 360, height: 740 },
    timezoneId: 'America/Sao_Paulo',
  })
  try {
    // The `await` matters: without it the `finally` would close the browser while the work still
    // runs. The browser closes before its directory is removed, so that it no longer writes there.
    return await usa(contexto)
  } finally {
    await contexto.close()
    await rm(perfil, { recursive: true, force: true })
  }
}
