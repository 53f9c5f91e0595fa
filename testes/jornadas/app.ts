/** The built app and a company of its own on a free port, with a phone-sized browser in front of it. */
import { createReadStream } from 'node:fs'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { extname, join, normalize } from 'node:path'
import { getRequestListener } from '@hono/node-server'
import { criaServidor, type OpcoesServidor } from '@servidor/index'
import {
  type Browser,
  type BrowserContext,
  type BrowserContextOptions,
  chromium,
  type Locator,
  type Page,
} from 'playwright-core'
import { chromium as caminhoChromium } from '../../scripts/chromium.mjs'
import { fotografaSeFalhar } from './fotos'

const TIPOS: Record<string, string> = {
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.mjs': 'text/javascript',
  '.css': 'text/css',
  '.wasm': 'application/wasm',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.json': 'application/json',
}

/** `pasta` holds built pages; without it, those that the run of journeys has built. */
export async function serveApp<C extends string>(
  opcoes: OpcoesServidor<C> = {},
  pasta = process.env.PASTA_APP as string,
) {
  const empresa = criaServidor(opcoes)
  const responde = getRequestListener(empresa.app.fetch, { overrideGlobalObjects: false })
  const servidor = createServer((requisicao, resposta) => {
    const endereco = requisicao.url ?? '/'
    if (empresa.atende(endereco)) return responde(requisicao, resposta)
    const caminho = join(pasta, normalize(decodeURIComponent(new URL(endereco, 'http://x').pathname)))
    const arquivo = endereco === '/' ? join(pasta, 'index.html') : caminho
    resposta.setHeader('content-type', TIPOS[extname(arquivo)] ?? 'application/octet-stream')
    createReadStream(arquivo)
      .on('error', () => resposta.writeHead(404).end())
      .pipe(resposta)
  })
  await new Promise<void>((resolve) => servidor.listen(0, '127.0.0.1', resolve))
  const endereco = `http://localhost:${(servidor.address() as AddressInfo).port}/`
  return {
    empresa,
    endereco,
    /** Afterwards no request is answered any more, the page's own files included. */
    fecha() {
      servidor.closeAllConnections()
      return new Promise((resolve) => servidor.close(resolve))
    },
  }
}

export function abreNavegador(): Promise<Browser> {
  return chromium.launch({ executablePath: caminhoChromium() })
}

interface OpcoesApp<C extends string> extends OpcoesServidor<C> {
  tela?: BrowserContextOptions
  /** What must be in the browser before the app is. */
  prepara?: (contexto: BrowserContext) => Promise<unknown>
}

export const TELA_TELEFONE = {
  viewport: { width: 360, height: 740 },
  hasTouch: true,
  locale: 'pt-BR',
  timezoneId: 'America/Sao_Paulo',
} satisfies BrowserContextOptions

export async function abreApp<C extends string>({ tela, prepara, ...empresa }: OpcoesApp<C> = {}) {
  const [servidor, navegador] = await Promise.all([serveApp(empresa), abreNavegador()])
  const contexto = await navegador.newContext({ ...TELA_TELEFONE, ...tela })
  await prepara?.(contexto)
  const pagina = await criaPagina(contexto, servidor)
  await pagina.page.goto(servidor.endereco)
  return {
    ...servidor,
    ...pagina,
    async encerra() {
      await navegador.close()
      await servidor.fecha()
    },
  }
}

/** A page that is still blank, for the app of this server. */
export async function criaPagina(contexto: BrowserContext, servidor: Awaited<ReturnType<typeof serveApp>>) {
  const page = await contexto.newPage()
  page.setDefaultTimeout(45_000)
  const erros: string[] = []
  page.on('pageerror', (erro) => erros.push(erro.stack ?? erro.message))
  fotografaSeFalhar(page)
  const doApp = ({ href, pathname }: URL) => href.startsWith(servidor.endereco) && !servidor.empresa.atende(pathname)
  return {
    page,
    contexto,
    /** Failures that no code has caught. */
    erros,
    /** The app is offline, as a phone would be: unlike with `setOffline` alone, its own pages still load. */
    async cortaRede() {
      await contexto.route(doApp, async (rota) => rota.fulfill({ response: await rota.fetch() }))
      await contexto.setOffline(true)
    },
    async religaRede() {
      await contexto.setOffline(false)
      await contexto.unroute(doApp)
    },
  }
}

/** The phone's back button. */
export const voltar = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('backbutton')))

/** The screen in front; those that are kept stand in the page too. */
export const tela = (page: Page) => page.locator('.tela:not([inert])')

/**
 * Searches the list of a screen or dialog and waits until the other rows are gone: a click is lost when what was pressed
 * is drawn anew before the release.
 */
export async function pesquisaLinhas(lista: Locator, texto: string) {
  const linhas = lista.locator('.vorn-list-linha')
  await lista.getByPlaceholder('Pesquisar').fill(texto)
  await linhas.filter({ hasText: texto }).first().waitFor()
  await linhas.filter({ hasNotText: texto }).first().waitFor({ state: 'detached' })
}

/** Answers the newest dialog, or the one with the text given as soon as it opens. */
export const responde = (page: Page, botao: string, texto?: string | RegExp) =>
  page
    .locator('.dialogo:not(.dialogo-leave-active)', { hasText: texto })
    .last()
    .getByRole('button', { name: botao, exact: true })
    .click()

/** Types the demonstration representative into the profile form; the app then stands on its home screen. */
export async function criaPerfil(page: Page, usuario = 'ana') {
  await page.getByText('Criar Perfil').click()
  const campos = { Nome: usuario, Usuário: usuario, Senha: 'campo123', Contexto: 'lojamodelo' }
  for (const [campo, valor] of Object.entries(campos)) await tela(page).getByLabel(campo).fill(valor)
  await tela(page).getByLabel('Confirmar').click()
  await responde(page, 'Sim', 'Deseja salvar o perfil?')
  await tela(page).getByText('Sincronizar').waitFor()
}

export const respondeOfertaInicial = (page: Page, botao: 'Sim' | 'Não') =>
  responde(page, botao, 'ainda não realizou a sincronização inicial')

/** Loads the app anew and opens the profile used last: the home screen, whatever went wrong before. */
export async function reabre(page: Page) {
  await page.reload()
  await tela(page).getByRole('button', { name: 'Entrar' }).click()
}

/** Accepts the home screen's offer of the first synchronisation and waits for its end. */
export async function primeiraSincronizacao(page: Page, rede: 'wifi' | 'outra' = 'outra') {
  await respondeOfertaInicial(page, 'Sim')
  if (rede !== 'wifi') await responde(page, 'Sim', 'É recomendável utilizar a conexão Wi-Fi')
  await responde(page, 'OK', 'Sincronização realizada com sucesso!')
}

/** A new representative with his company's data, on the home screen. */
export async function entra(page: Page, usuario = 'ana') {
  await criaPerfil(page, usuario)
  await primeiraSincronizacao(page)
}

/** Taps the home screen's buttons with these texts, one after another. */
export async function abreModulo(page: Page, ...botoes: string[]) {
  for (const botao of botoes) await tela(page).getByText(botao, { exact: true }).click()
}

/** From the home screen through a synchronisation and back; `fim` is the text of its closing message. */
export async function sincroniza(page: Page, fim: string | RegExp = 'Sincronização realizada com sucesso!') {
  await abreModulo(page, 'Sincronizar')
  await tela(page)
    .getByRole('button', { name: /Sincronizar dados/i })
    .click()
  await responde(page, 'OK', fim)
  await voltar(page)
}
