/** The released app on a make-believe iPhone, in WebKit, with a company of its own. */
import { once } from 'node:events'
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { serve } from '@hono/node-server'
import type { OpcoesServidor } from '@servidor/index'
import { Hono } from 'hono'
import { cors } from 'hono/cors'
import { constroiLancamento } from '../ferramentas/lancamento'
import { criaLadoNativo } from '../ferramentas/telefone'
import { serveApp } from '../jornadas/app'
import { abreWebkit } from './navegador'

/** An iPhone 8, the oldest that runs iOS 16. */
const [LARGURA, ALTURA] = [375, 667]

/** What iOS's own style sheet has and WPE's lacks. In a layer it yields to every rule of the app, as it does there. */
const ESTILO_IOS = '@layer ios { button { padding: 0 1em } }'

/** `aoEncerrar` is given what ends each piece as soon as that is started. */
export async function abreIphone<C extends string>(
  opcoes: OpcoesServidor<C>,
  aoEncerrar: (encerra: () => Promise<unknown>) => void,
) {
  const pasta = await mkdtemp(join(tmpdir(), 'vorn-iphone-'))
  aoEncerrar(() => rm(pasta, { recursive: true, force: true }))
  const { empresa, endereco, fecha } = await serveApp(opcoes, pasta)
  aoEncerrar(fecha)
  await constroiLancamento(pasta, new URL(endereco).host)

  const nativo = await criaLadoNativo('ios')
  aoEncerrar(nativo.desfaz)
  const casca = serve({ fetch: rotasCasca(nativo).fetch, hostname: '127.0.0.1', port: 0, overrideGlobalObjects: false })
  aoEncerrar(() => once(casca.close(), 'close'))
  await once(casca, 'listening')
  await poeCasca(pasta, `http://127.0.0.1:${(casca.address() as AddressInfo).port}`, nativo.ponte)

  const navegador = await abreWebkit(LARGURA, ALTURA)
  aoEncerrar(navegador.fecha)
  await navegador.abre(endereco)
  /** Failures that no code has caught. */
  const erros = () => navegador.executa(() => (globalThis as unknown as { erros: string[] }).erros)
  return { navegador, empresa: empresa.empresa, erros }
}

/** The shell answers the page's calls and shows it the phone's files. */
function rotasCasca({ atende }: Awaited<ReturnType<typeof criaLadoNativo>>) {
  return new Hono()
    .use(cors())
    .post('/', async (c) => c.json((await atende(await c.req.text())) ?? null))
    .get('/_capacitor_file_/:arquivo{.+}', async (c) => c.body(await readFile(`/${c.req.param('arquivo')}`)))
}

/** WebDriver can't run a script before the page's own, so the built page is made to load it. */
async function poeCasca(pasta: string, casca: string, ponte: string) {
  const script = `
    window.erros = []
    addEventListener('error', ({ message }) => erros.push(message))
    addEventListener('unhandledrejection', ({ reason }) => erros.push(String(reason)))

    // One call after the other, as on the phone: requests sent together may overtake each other.
    let fila = Promise.resolve()
    function postMessageNativo(chamada) {
      const body = JSON.stringify(chamada)
      fila = fila.then(async () => {
        const resposta = await (await fetch('${casca}', { method: 'POST', body })).json()
        if (resposta) Capacitor.fromNative(resposta)
      })
    }
    window.webkit = { messageHandlers: { bridge: { postMessage: postMessageNativo } } }
    window.WEBVIEW_SERVER_URL = '${casca}'
    ${ponte}`
  await writeFile(join(pasta, 'casca.js'), script)
  const pagina = await readFile(join(pasta, 'index.html'), 'utf8')
  const inicio = `<style>${ESTILO_IOS}</style><script src="/casca.js"></script>`
  await writeFile(join(pasta, 'index.html'), pagina.replace('<script', `${inicio}<script`))
}
