/**
 * The one place where the app records failures and notes: on the console and, on a phone, in the day's file of the
 * profile. Nobody waits for the file, and nobody learns of a failure to write it.
 */
import { Arquivo } from '@/base/arquivos/Arquivo'
import { Diretorio } from '@/base/arquivos/Diretorio'
import { segmentoSeguro } from '@/base/arquivos/segmentoSeguro'
import { Data } from '@/base/utils/Data'
import { aparelho } from '@/plataforma/aparelho'
import { arquivos, type RegistroArquivo } from '@/plataforma/arquivos'
import { relogio } from '@/plataforma/relogio'
import { mascara } from './mascara'

type Tipo = 'LOG' | 'ERROR'

interface Entrada {
  diretorio: Promise<string>
  arquivo: string
  texto: string
}

let nomeLog: string | undefined
let quantidadeHistoricoLog: number | undefined
let fila: Entrada[] = []
let escrita: Promise<void> | undefined

export const Log = {
  log(e?: unknown): void {
    registra('LOG', e)
  },

  /** `leitura.catch(Log.error)` records a failure and goes on with `undefined`. */
  error(e?: unknown): undefined {
    registra('ERROR', e)
  },

  /** Name of the profile in its files, `contexto` and `usuario` joined; removes its old files. */
  setNome(nome: string): void {
    nomeLog = nome
    if (aparelho.noTelefone) {
      void Arquivo.apagaAntigos(Diretorio.buscaDiretorioLog(), quantidadeHistoricoLog, arquivosDoPerfil())
    }
  },

  setQuantidadeHistoricoLog(quantidade: number): void {
    quantidadeHistoricoLog = quantidade
  },

  /** The profile's files, oldest first, with all that was recorded until now. */
  async getLogs(): Promise<RegistroArquivo[]> {
    const diretorio = Diretorio.buscaDiretorioLog()
    const pertence = arquivosDoPerfil()
    await escrita
    try {
      return (await Arquivo.listDir(await diretorio)).filter(({ name }) => pertence(name))
    } catch (erro) {
      console.error(erro)
      throw erro
    }
  },
}

/** Context, profile and value are taken now: all of them may have changed by the time the file is written. */
function registra(type: Tipo, e: unknown): void {
  try {
    const erro = mascara(e)
    if (type === 'LOG') console.log(erro)
    else console.error(erro)
    if (!aparelho.noTelefone) return
    if (type === 'ERROR') console.error(`${JSON.stringify(erro)} Type: ${type}`)
    const agora = relogio.agora()
    const linha = JSON.stringify({ type, erro, data: agora.toISOString() })
    fila.push({
      diretorio: Diretorio.buscaDiretorioLog(),
      arquivo: `Log_${Data.carimbo(agora).slice(0, 8)}${nomeLog ? `_${segmentoSeguro(nomeLog)}` : ''}.log`,
      texto: `${linha}\n${linhaSqlite(erro)}`,
    })
    escrita ??= escreveFila()
  } catch (falha) {
    console.error(String(falha))
  }
}

async function escreveFila(): Promise<void> {
  while (fila.length) {
    const entradas = fila
    fila = []
    const textos = new Map<string, string>()
    for (const { diretorio, arquivo, texto } of entradas) {
      const local = (await diretorio) + arquivo
      textos.set(local, (textos.get(local) ?? '') + texto)
    }
    for (const [local, texto] of textos) {
      await arquivos.acrescenta(local, texto).catch((falha) => console.error(JSON.stringify(mascara(falha))))
    }
  }
  escrita = undefined
}

function linhaSqlite(erro: unknown): string {
  const { sqliteCode, message } = (erro ?? {}) as { sqliteCode?: unknown; message?: unknown }
  return sqliteCode !== undefined && message ? `SQLITE error message: ${message}\n` : ''
}

/** Tells the files of the profile that is named now; before one is named, every file. */
function arquivosDoPerfil(): (arquivo: string) => boolean {
  if (!nomeLog) return () => true
  const fim = `${segmentoSeguro(nomeLog)}.log`
  return (arquivo) => arquivo.replace(/^Log_\d{8}_/, '') === fim
}
