/** WPE WebKit on a screen that exists only in memory, spoken to by WebDriver. Debian 12's is of Safari 16's age. */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { access, mkdtemp, rm } from 'node:fs/promises'
import { type AddressInfo, createServer } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { vi } from 'vitest'
import { procuraPrograma } from '../../scripts/chromium.mjs'

const PARTIDA = { timeout: 60_000, interval: 100 }

export type Navegador = Awaited<ReturnType<typeof abreWebkit>>

export async function abreWebkit(largura: number, altura: number) {
  const pasta = await mkdtemp(join(tmpdir(), 'vorn-webkit-'))
  // Nothing of the user's own session: there may be none, and a real screen must stay untouched.
  const ambiente = {
    PATH: process.env.PATH,
    TZ: process.env.TZ,
    LANG: 'C.UTF-8',
    HOME: pasta,
    XDG_RUNTIME_DIR: pasta,
    WAYLAND_DISPLAY: 'tela',
    LIBGL_ALWAYS_SOFTWARE: '1',
    COG_PLATFORM_WL_VIEW_WIDTH: String(largura),
    COG_PLATFORM_WL_VIEW_HEIGHT: String(altura),
  }
  const programas: ReturnType<typeof inicia>[] = []
  async function fecha() {
    for (const programa of programas) await programa.encerra()
    await rm(pasta, { recursive: true, force: true, maxRetries: 5 })
  }

  try {
    const tela = ['--backend=headless-backend.so', '--use-pixman', '--socket=tela', '--idle-time=0', '--no-config']
    programas.unshift(inicia(['weston', ...tela, `--width=${2 * largura}`, `--height=${2 * altura}`], ambiente))
    await vi.waitFor(() => access(join(pasta, 'tela')), PARTIDA)

    const porta = await portaLivre()
    const driver = `http://127.0.0.1:${porta}`
    programas.unshift(inicia(['WPEWebDriver', '--host=127.0.0.1', `--port=${porta}`], ambiente))
    await vi.waitFor(() => pede(`${driver}/status`), PARTIDA)

    const cog = { binary: procuraPrograma(['cog']), args: ['--automation', '--platform=wl'] }
    const capabilities = { alwaysMatch: { 'wpe:browserOptions': cog } }
    const { sessionId } = await pede<{ sessionId: string }>(`${driver}/session`, { capabilities })
    return { ...comandos(`${driver}/session/${sessionId}`), fecha }
  } catch (cause) {
    await fecha()
    throw new Error(`WebKit didn't start.\n${programas.map(({ saida }) => saida()).join('')}`, { cause })
  }
}

function comandos(sessao: string) {
  return {
    abre: (url: string) => pede(`${sessao}/url`, { url }),
    /** Runs a function in the page, where it knows nothing but its arguments. */
    executa: <A extends unknown[], R>(funcao: (...argumentos: A) => R, ...args: A) =>
      pede<Awaited<R>>(`${sessao}/execute/sync`, { script: `return (${funcao})(...arguments)`, args }),
    clica(x: number, y: number) {
      const actions = [
        { type: 'pointerMove', x, y },
        { type: 'pointerDown', button: 0 },
        { type: 'pointerUp', button: 0 },
      ]
      return pede(`${sessao}/actions`, { actions: [{ type: 'pointer', id: 'dedo', actions }] })
    },
    tecla(texto: string) {
      const actions = [...texto].flatMap((value) => ['keyDown', 'keyUp'].map((type) => ({ type, value })))
      return pede(`${sessao}/actions`, { actions: [{ type: 'key', id: 'teclado', actions }] })
    },
    foto: async () => Buffer.from(await pede<string>(`${sessao}/screenshot`), 'base64'),
  }
}

async function pede<T>(url: string, corpo?: object): Promise<T> {
  const signal = AbortSignal.timeout(PARTIDA.timeout)
  const resposta = await fetch(url, { method: corpo ? 'POST' : 'GET', body: JSON.stringify(corpo), signal })
  const { value } = await resposta.json()
  if (!resposta.ok) throw new Error(`WebDriver: ${value.error}: ${value.message}`)
  return value
}

/**
 * Starts a program in a process group of its own, beside a shell that ends the group as soon as its input closes.
 * So neither the program nor its children outlive this process, even when it is killed.
 */
function inicia(comando: string[], env: NodeJS.ProcessEnv) {
  const processo = spawn('sh', ['-c', '"$@" & read -r _; kill -KILL 0', 'sh', ...comando], { env, detached: true })
  const fim = once(processo, 'exit')
  let saida = ''
  for (const canal of [processo.stdout, processo.stderr]) {
    canal.on('data', (trecho) => {
      saida += trecho
    })
  }
  return {
    saida: () => saida,
    encerra() {
      processo.stdin.end()
      return fim
    },
  }
}

async function portaLivre(): Promise<number> {
  const servidor = createServer().listen(0, '127.0.0.1')
  await once(servidor, 'listening')
  const { port } = servidor.address() as AddressInfo
  await once(servidor.close(), 'close')
  return port
}
