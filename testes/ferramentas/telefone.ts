/**
 * A make-believe phone around the page: Capacitor's own bridge, and native halves of the plugins that answer as their
 * source does. Files lie in a directory of this machine, databases in memory.
 */
import { appendFile, copyFile, mkdir, mkdtemp, readdir, readFile, rename, rm, stat, writeFile } from 'node:fs/promises'
import { createRequire } from 'node:module'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { embaralha } from '@servidor/protocolo/desordem'
import type { BrowserContext, Page } from 'playwright-core'
import { pluginNativo } from './sqliteNativo'

// biome-ignore lint/suspicious/noExplicitAny: options and results are the plugins' own
type Metodos = Record<string, (opcoes: any) => unknown>

interface Chamada {
  callbackId: string
  pluginId: string
  methodName: string
  options: { eventName?: string }
}

const APARELHOS = {
  android: {
    model: 'SM-A125M',
    osVersion: '11',
    identifier: 'a1b2c3d4e5f60718',
    arquivoPonte: 'capacitor/src/main/assets/native-bridge.js',
    diretorio: 'EXTERNAL',
  },
  ios: {
    model: 'iPhone10,4',
    osVersion: '16.0',
    identifier: '6F9619FF-8B86-D011-B42D-00C04FC964FF',
    arquivoPonte: 'Capacitor/Capacitor/assets/native-bridge.js',
    diretorio: 'DOCUMENTS',
  },
}
type Plataforma = keyof typeof APARELHOS

/** An Android phone around the pages of a Chromium. The plugins named in `quebrados` refuse every call. */
export async function simulaTelefone(contexto: BrowserContext, quebrados: string[] = []) {
  const foto = async (): Promise<object> => {
    const uri = join(pasta, 'CACHE', `${Date.now()}.jpg`)
    await contexto.pages()[0]?.screenshot({ path: uri })
    return { uri }
  }
  let rede = estadoRede(true)
  const proprios = { Screenshot: { take: foto }, Network: { getStatus: () => rede } }
  const nativo = await criaLadoNativo('android', proprios, quebrados)
  const { pasta, partilhados, ouvintes } = nativo
  await contexto.exposeFunction('chamaNativo', nativo.atende)
  await contexto.addInitScript({
    content: `
      window.androidBridge = {
        postMessage: (texto) => chamaNativo(texto).then((data) => data && androidBridge.onmessage({ data: JSON.stringify(data) })),
      }
      window.WEBVIEW_SERVER_URL = location.origin
      ${nativo.ponte}`,
  })

  async function avisa(page: Page, isOuvinte: (chamada: Chamada) => boolean, data: object) {
    for (const aviso of ouvintes.filter(isOuvinte)) {
      await page.evaluate(
        (resposta) => (globalThis as unknown as Ponte).androidBridge.onmessage({ data: resposta }),
        JSON.stringify({ ...aviso, success: true, data, save: true }),
      )
    }
  }

  return {
    partilhados,
    lista: (diretorio: string) => readdir(join(pasta, 'EXTERNAL', diretorio)),
    le: (arquivo: string) => readFile(join(pasta, 'EXTERNAL', arquivo), 'utf8'),
    /** The network comes or goes. */
    conecta(page: Page, connected: boolean) {
      rede = estadoRede(connected)
      return avisa(page, ({ pluginId }) => pluginId === 'Network', rede)
    },
    /** One frame of the camera with this barcode in it. */
    mostraCodigo: (page: Page, rawValue: string) =>
      avisa(page, ({ options }) => options.eventName === 'barcodesScanned', { barcodes: [{ rawValue }] }),
    /** The back button, told to whoever listens to the plugin and then to the page. */
    async voltar(page: Page) {
      const avisos = ouvintes.filter(
        ({ pluginId, options }) => pluginId === 'App' && options.eventName === 'backButton',
      )
      await page.evaluate(
        (respostas) => {
          const { androidBridge, Capacitor } = globalThis as unknown as Ponte
          for (const data of respostas) androidBridge.onmessage({ data })
          if (respostas.length) Capacitor.triggerEvent('backbutton', 'document')
        },
        avisos.map((aviso) => JSON.stringify({ ...aviso, success: true, data: { canGoBack: false }, save: true })),
      )
    },
    desfaz: nativo.desfaz,
  }
}

interface Ponte {
  androidBridge: { onmessage(mensagem: { data: string }): void }
  Capacitor: { triggerEvent(evento: string, alvo: string): void }
}

/** The phone's own side of the bridge. The caller lays the way from the page to `atende`. */
export async function criaLadoNativo(
  plataforma: Plataforma,
  outros: Record<string, Metodos> = {},
  quebrados: string[] = [],
) {
  const { model, osVersion, identifier } = APARELHOS[plataforma]
  const pasta = await mkdtemp(join(tmpdir(), 'vorn-telefone-'))
  /** What was handed to other apps. */
  const partilhados: { files?: string[] }[] = []
  const ouvintes: Chamada[] = []
  const nada = () => {}
  const plugins: Record<string, Metodos> = {
    App: { getInfo: () => ({ version: '1.0' }), exitApp: nada },
    BarcodeScanner: { startScan: nada, stopScan: nada },
    CapacitorHttp: { request: criaHttp(plataforma) },
    CapacitorSQLite: pluginNativo(plataforma) as unknown as Metodos,
    Device: { getInfo: () => ({ model, osVersion }), getId: () => ({ identifier }) },
    FileTransfer: {
      async downloadFile({ url, path, headers }) {
        const resposta = await fetch(url, { headers })
        if (!resposta.ok) throw Object.assign(recusa('OS-PLUG-FLTR-0010'), { data: { httpStatus: resposta.status } })
        await writeFile(caminho(path), new Uint8Array(await resposta.arrayBuffer()))
      },
    },
    Filesystem: criaArquivos(pasta),
    KeepAwake: { keepAwake: nada, allowSleep: nada },
    Keyboard: plataforma === 'ios' ? { setAccessoryBarVisible: nada, hide: nada } : {},
    Network: { getStatus: () => estadoRede(true) },
    Preferences: criaGuarda('key', 'value', ['get', 'set', 'remove', 'keys']),
    ScreenOrientation: { lock: nada },
    SecureStorage: criaGuarda('prefixedKey', 'data', ['internalGetItem', 'internalSetItem']),
    Share: { share: (conteudo) => void partilhados.push(conteudo) },
    SystemBars: { setStyle: nada },
    VornNativo: { chip: () => ({ operadora: 'Vivo', pais: 'br' }), espacoLivre: () => ({ bytes: 5e9 }) },
    ...outros,
  }
  for (const diretorio of [APARELHOS[plataforma].diretorio, 'CACHE']) await mkdir(join(pasta, diretorio))

  async function atende(texto: string) {
    const chamada: Chamada = JSON.parse(texto)
    const { pluginId, methodName, options } = chamada
    if (methodName === 'addListener') ouvintes.push(chamada)
    if (/Listener$/.test(methodName)) return undefined
    try {
      if (quebrados.includes(pluginId)) throw recusa('UNAVAILABLE')
      return { ...chamada, success: true, data: (await plugins[pluginId]?.[methodName]?.(options)) ?? {} }
    } catch (erro) {
      const { message, code, data } = erro as { message: string; code?: string; data?: object }
      return { ...chamada, success: false, error: { message, code, data } }
    }
  }

  const ponte = await montaPonte(plataforma, plugins)
  return { pasta, partilhados, ouvintes, atende, ponte, desfaz: () => rm(pasta, { recursive: true }) }
}

/** What the shell puts into the page before any other code. */
async function montaPonte(plataforma: Plataforma, plugins: Record<string, Metodos>): Promise<string> {
  const pacote = dirname(createRequire(import.meta.url).resolve(`@capacitor/${plataforma}/package.json`))
  const ponte = await readFile(join(pacote, APARELHOS[plataforma].arquivoPonte), 'utf8')
  const cabecalhos = Object.entries(plugins).map(([name, metodos]) => ({
    name,
    methods: [
      ...Object.keys(metodos).map((metodo) => ({ name: metodo, rtype: 'promise' })),
      ...['addListener', 'removeListener'].map((metodo) => ({ name: metodo, rtype: 'callback' })),
    ],
  }))
  return `
    window.Capacitor = { Plugins: {} }
    ${ponte}
    Capacitor.PluginHeaders = ${JSON.stringify(cabecalhos)}
    for (const { name } of Capacitor.PluginHeaders) {
      Capacitor.Plugins[name] = { addListener: (evento, aoAvisar) => Capacitor.addListener(name, evento, aoAvisar) }
    }`
}

function criaArquivos(pasta: string): Metodos {
  const lugar = (path: string, directory?: string) => (directory ? join(pasta, directory, path) : caminho(path))
  const existente = async (local: string) => {
    await stat(local).catch(() => Promise.reject(recusa('OS-PLUG-FILE-0008')))
    return local
  }
  return {
    getUri: ({ path, directory }) => ({ uri: encodeURI(`file://${lugar(path, directory)}`) }),
    async mkdir({ path, directory, recursive }) {
      const local = lugar(path, directory)
      if (await stat(local).catch(nenhum)) throw recusa('OS-PLUG-FILE-0010')
      await mkdir(local, { recursive })
    },
    async readdir({ path, directory }) {
      const nomes = await readdir(await existente(lugar(path, directory)))
      return { files: nomes.map((name) => ({ name })) }
    },
    async readFile({ path, directory, length }) {
      const conteudo = await readFile(await existente(lugar(path, directory)))
      return { data: conteudo.subarray(0, length).toString('base64') }
    },
    writeFile: ({ path, directory, data, encoding }) =>
      writeFile(lugar(path, directory), data, encoding ? 'utf8' : 'base64'),
    appendFile: ({ path, directory, data }) => appendFile(lugar(path, directory), data),
    deleteFile: async ({ path, directory }) => rm(await existente(lugar(path, directory))),
    /** As on iOS: a refusal comes without its status. */
    async downloadFile({ url, headers, path, directory }) {
      const resposta = await fetch(url, { headers })
      if (!resposta.ok) throw new Error(`Error downloading file: ${url}`)
      await writeFile(lugar(path, directory), new Uint8Array(await resposta.arrayBuffer()))
    },
    rename: async ({ from, to, directory, toDirectory }) =>
      rename(await existente(lugar(from, directory)), lugar(to, toDirectory ?? directory)),
    copy: async ({ from, to, directory, toDirectory }) =>
      copyFile(await existente(lugar(from, directory)), lugar(to, toDirectory ?? directory)),
  }
}

function criaGuarda(chave: string, valor: string, [busca, grava, remove, chaves]: string[]): Metodos {
  const guardados = new Map<string, string>()
  return {
    [busca as string]: (opcoes) => ({ [valor]: guardados.get(opcoes[chave]) ?? null }),
    [grava as string]: (opcoes) => void guardados.set(opcoes[chave], opcoes[valor]),
    ...(remove && { [remove]: (opcoes) => void guardados.delete(opcoes[chave]) }),
    ...(chaves && { [chaves]: () => ({ keys: [...guardados.keys()] }) }),
  }
}

/**
 * JSON comes parsed, its members in any order as on an iPhone, which has words for an empty one; all else as Base64, but
 * Android gives the text of a refusal as it is.
 */
function criaHttp(plataforma: Plataforma): Metodos[string] {
  const vazio = plataforma === 'ios' ? 'The data couldn’t be read because it isn’t in the correct format.' : ''
  const cookies = new Map<string, string>()
  return async ({ url, method, headers, data }) => {
    const resposta = await fetch(url, {
      method,
      body: data,
      headers: { ...headers, cookie: [...cookies.values()].join('; ') },
    })
    for (const cookie of resposta.headers.getSetCookie()) {
      cookies.set(cookie.split('=')[0] as string, cookie.split(';')[0] as string)
    }
    const corpo = Buffer.from(await resposta.arrayBuffer())
    const json = resposta.headers.get('content-type')?.includes('application/json')
    const texto = corpo.toString(plataforma === 'android' && resposta.status >= 400 ? 'utf8' : 'base64')
    const lido = () => (corpo.length ? embaralha(JSON.parse(corpo.toString())) : vazio)
    return {
      status: resposta.status,
      headers: Object.fromEntries(resposta.headers),
      data: json ? lido() : texto,
    }
  }
}

const estadoRede = (connected: boolean) => ({ connected, connectionType: connected ? 'wifi' : 'none' })
const nenhum = () => undefined
const caminho = (local: string) => decodeURI(local.replace('file://', ''))
const recusa = (code: string) => Object.assign(new Error(code), { code })
