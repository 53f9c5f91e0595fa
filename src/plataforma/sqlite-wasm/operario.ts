/** Worker that owns the browser's database files: SQLite on the private file system, for one tab at a time. */
import type { Database, SAHPoolUtil, Sqlite3Static } from '@sqlite.org/sqlite-wasm'
import { type Comando, ErroSQL, falhaAoAbrir, SQLITE_FULL } from './contrato'
import { carregaSqlite, Executor } from './executor'

export type Chamada = { id: number; nome: string } & (
  | { acao: 'abre' | 'apaga' | 'fecha' | 'emTransacao' }
  | { acao: 'lote'; comandos: Comando[] }
)
export type Resposta = { id: number; valor?: unknown; erro?: { mensagem: string; codigo: number } }

/** Long enough for a tab that is just being reloaded to let go. */
const ESPERA_OUTRA_ABA = 3000
/** Room for the files that one database takes at a time: itself, its journal and temporary ones. */
const FOLGA = 6

const abertos = new Map<string, Executor>()
let inicio: Promise<{ sqlite3: Sqlite3Static; pasta: SAHPoolUtil }> | undefined
// What a failed start has got already serves the next try, which would else wait for this worker's own lock.
let isAbaReservada = false
let carregado: Sqlite3Static | undefined

/** Whether the browser has refused a write for its quota since the last failure was told. */
let cotaCheia = false

self.onmessage = async ({ data }: MessageEvent<Chamada>) => {
  const resposta: Resposta = { id: data.id }
  try {
    resposta.valor = await atende(data)
  } catch (erro) {
    resposta.erro = simplifica(erro)
  }
  self.postMessage(resposta)
}

async function atende(chamada: Chamada): Promise<unknown> {
  const { nome } = chamada
  if (chamada.acao === 'lote') {
    // Only plain data crosses over: an error would lose its code.
    return executor(nome)
      .lote(chamada.comandos)
      .map((resultado) => (resultado instanceof ErroSQL ? simplifica(resultado) : resultado))
  }
  if (chamada.acao === 'emTransacao') return executor(nome).emTransacao()
  if (chamada.acao === 'fecha') {
    executor(nome).fecha()
    abertos.delete(nome)
    return
  }
  inicio ??= inicia()
  inicio.catch(() => {
    inicio = undefined
  })
  try {
    const { sqlite3, pasta } = await inicio
    if (chamada.acao === 'apaga') pasta.unlink(caminho(nome))
    else if (!abertos.has(nome)) {
      await pasta.reserveMinimumCapacity(pasta.getFileCount() + FOLGA)
      const banco = new pasta.OpfsSAHPoolDb(caminho(nome))
      desfazInterrompida(sqlite3, banco)
      abertos.set(nome, new Executor(sqlite3, banco))
    }
  } catch (erro) {
    throw falhaAoAbrir(erro)
  }
}

async function inicia(): Promise<{ sqlite3: Sqlite3Static; pasta: SAHPoolUtil }> {
  if (!isAbaReservada) await reservaAba()
  isAbaReservada = true
  if (!carregado) {
    carregado = await carregaSqlite()
    vigiaCota()
    protegePasta()
  }
  // Without the second option, which its types leave out, the package repeats its first failure for good.
  const opcoes = { name: 'vorn', forceReinitIfPreviouslyFailed: true }
  return { sqlite3: carregado, pasta: await carregado.installOpfsSAHPoolVfs(opcoes) }
}

/** When the package fails to open its directory it removes it, with every database in it. Nothing else removes a whole one. */
function protegePasta(): void {
  const { prototype } = FileSystemDirectoryHandle
  const { removeEntry } = prototype
  prototype.removeEntry = async function (nome, opcoes) {
    if (!opcoes?.recursive) await removeEntry.call(this, nome)
  }
}

/**
 * The package tells SQLite that somebody else is writing, always: a transaction that ended with its tab would pass for one
 * under way, and the half of it that is in the file already would stay. Only this worker writes.
 */
function desfazInterrompida({ capi, wasm }: Sqlite3Static, banco: Database): void {
  const pilha = wasm.pstack.pointer
  const endereco = wasm.pstack.allocPtr()
  capi.sqlite3_file_control(banco, 'main', capi.SQLITE_FCNTL_FILE_POINTER, endereco)
  const { $pMethods } = new capi.sqlite3_file(wasm.peekPtr(endereco))
  wasm.pstack.restore(pilha)
  new capi.sqlite3_io_methods($pMethods).installMethod('xCheckReservedLock', (_arquivo: number, resposta: number) => {
    wasm.poke32(resposta, 0)
    return 0
  })
}

/** The package reports a full quota as any other failure, and the browser's own estimate of free space hides it. */
function vigiaCota(): void {
  type Escrita = { write(...argumentos: unknown[]): number }
  const { prototype } = (self as unknown as { FileSystemSyncAccessHandle: { prototype: Escrita } })
    .FileSystemSyncAccessHandle
  const { write } = prototype
  prototype.write = function (...argumentos) {
    try {
      return write.apply(this, argumentos)
    } catch (erro) {
      cotaCheia ||= (erro as Error).name === 'QuotaExceededError'
      throw erro
    }
  }
}

/** The lock is kept until this worker ends with its tab. */
function reservaAba(): Promise<void> {
  return new Promise((resolve, reject) => {
    const paraSempre = new Promise<void>(() => {})
    navigator.locks
      .request('vorn-base-dados', { signal: AbortSignal.timeout(ESPERA_OUTRA_ABA) }, () => {
        resolve()
        return paraSempre
      })
      .catch(() =>
        reject(new ErroSQL('O aplicativo já está aberto em outra aba. Feche a outra aba e tente novamente.')),
      )
  })
}

function executor(nome: string): Executor {
  const aberto = abertos.get(nome)
  if (!aberto) throw new ErroSQL('A base de dados está fechada.')
  return aberto
}

/** The private file system reads the name as an address. */
function caminho(nome: string): string {
  return `/${encodeURIComponent(nome)}`
}

function simplifica(erro: unknown): { mensagem: string; codigo: number } {
  if (cotaCheia) {
    cotaCheia = false
    return {
      mensagem: 'Não foi possível gravar os dados. Verifique o espaço disponível em disco.',
      codigo: SQLITE_FULL,
    }
  }
  const { message, sqliteCode, resultCode } = erro as { message?: string; sqliteCode?: number; resultCode?: number }
  return { mensagem: message ?? String(erro), codigo: sqliteCode ?? resultCode ?? 1 }
}
