import { Capacitor, CapacitorHttp } from '@capacitor/core'
import { Directory, type DownloadFileOptions, Encoding, Filesystem } from '@capacitor/filesystem'
import { type Arquivos, ERRO_GRAVACAO } from '../arquivos'
import { nativo } from './nativo'

const NAO_EXISTE = 'OS-PLUG-FILE-0008'
const JA_EXISTE = 'OS-PLUG-FILE-0010'
const SEM_PERMISSAO = 'OS-PLUG-FLTR-0006'
/** Of the files asked for together an iPhone fetches only a few at a time: the others wait for their turn. */
const ESPERA_ARQUIVO = 120_000

export async function arquivosTelefone(plataforma: 'android' | 'ios'): Promise<Arquivos> {
  const { directory, raiz } = await buscaRaiz(plataforma)

  /** Android's plugins may take a location literally, and nothing in our names could be decoded; iOS reads an address. */
  const paraPlugin = plataforma === 'android' ? (local: string) => local : enderecoArquivo

  /** Below our own directory the plugin asks for no storage permission, but only when it is told the directory. */
  function lugar(local: string): { path: string; directory?: Directory } {
    return local.startsWith(raiz) ? { path: local.slice(raiz.length), directory } : { path: enderecoArquivo(local) }
  }

  return {
    raiz: () => raiz,
    async criaDiretorio(local) {
      try {
        await Filesystem.mkdir({ ...lugar(local.replace(/\/$/, '')), recursive: true })
      } catch (erro) {
        if (codigo(erro) !== JA_EXISTE) throw erro
      }
    },
    async lista(diretorio) {
      const { files } = await Filesystem.readdir(lugar(diretorio.replace(/\/$/, '')))
      return files.map(({ name }) => ({ name, file: diretorio.replace(/\/?$/, '/') + name }))
    },
    async leInicio(local, quantos) {
      const { data } = await Filesystem.readFile({ ...lugar(local), offset: 0, length: quantos })
      return Uint8Array.from(atob(String(data).replace(/\s/g, '')), (letra) => letra.charCodeAt(0))
    },
    async escreve(local, conteudo) {
      if (typeof conteudo === 'string') {
        await Filesystem.writeFile({ ...lugar(local), data: conteudo, encoding: Encoding.UTF8 })
      } else {
        await Filesystem.writeFile({ ...lugar(local), data: await emBase64(conteudo) })
      }
    },
    async acrescenta(local, texto) {
      const dados = { ...lugar(local), data: texto, encoding: Encoding.UTF8 }
      try {
        await Filesystem.appendFile(dados)
      } catch (erro) {
        if (codigo(erro) !== NAO_EXISTE) throw erro
        await Filesystem.writeFile(dados)
      }
    },
    async remove(local) {
      await Filesystem.deleteFile(lugar(local)).catch((erro) => {
        if (codigo(erro) !== NAO_EXISTE) throw erro
      })
    },
    async move(origem, destino) {
      const [de, para] = [lugar(origem), lugar(destino)]
      const caminhos = { from: de.path, directory: de.directory, to: para.path, toDirectory: para.directory }
      if (de.directory === para.directory) {
        await Filesystem.rename(caminhos).catch(async () => {
          // Fails for a file that isn't there: it must not cost the one at the destination.
          await Filesystem.stat(de)
          await Filesystem.deleteFile(para).catch(() => {})
          await Filesystem.rename(caminhos)
        })
      } else {
        // Another directory may lie on another volume, where a rename fails.
        await Filesystem.copy(caminhos)
        await Filesystem.deleteFile(de)
      }
    },
    espacoLivre: async () => (await nativo.espacoLivre()).bytes,
    enderecoPagina: (local) => Capacitor.convertFileSrc(enderecoArquivo(local)),
    async abrePdf(local) {
      const { FileViewer } = await import('@capacitor/file-viewer')
      await FileViewer.openDocumentFromLocalPath({ path: paraPlugin(local) })
    },
    async baixa(url, destino, cabecalhos) {
      const pedido = { url: enderecoRemoto(url), headers: cabecalhos }
      if (plataforma === 'ios') return baixaNoIphone({ ...pedido, ...lugar(destino), readTimeout: ESPERA_ARQUIVO })
      const { FileTransfer } = await import('@capacitor/file-transfer')
      try {
        await FileTransfer.downloadFile({ ...pedido, path: destino })
      } catch (erro) {
        const status = Number((erro as { data?: { httpStatus?: unknown } }).data?.httpStatus)
        if (status) throw Object.assign(new Error(String(erro)), { status })
        const gravacao = codigo(erro) === SEM_PERMISSAO || /ENOSPC|EROFS|EACCES|no space/i.test(String(erro))
        throw gravacao ? Object.assign(new Error(String(erro)), { code: ERRO_GRAVACAO }) : erro
      }
    },
    entrega() {},
  }
}

/**
 * On iOS the transfer plugin leaves a session open for each file, and after some 500 the phone lets the app make no
 * connection until it is closed. This older way shares one session, but hides the status of a refusal.
 */
async function baixaNoIphone(pedido: DownloadFileOptions): Promise<void> {
  try {
    await Filesystem.downloadFile(pedido)
  } catch (erro) {
    if (!/^Error downloading file/.test((erro as Error).message)) throw erro
    const { status } = await CapacitorHttp.request(pedido)
    throw Object.assign(new Error(String(erro)), { status })
  }
}

/**
 * The server's picture names may hold blanks, which iOS refuses in an address, a "%" as in "100% algodão", which the
 * server refuses, and a "#", which cuts the name off.
 */
export function enderecoRemoto(url: string): string {
  return new URL(url.replace(/%(?![\da-f]{2})/gi, '%25').replaceAll('#', '%23')).href
}

/** A location as an address. */
export function enderecoArquivo(local: string): string {
  return local.startsWith('file://') ? encodeURI(local) : local
}

/** Other apps can't read what lies inside the app's package ("img/semfoto.png"): it is copied out first. */
export async function localArquivo(arquivo: string): Promise<string> {
  if (arquivo.startsWith('file://')) return arquivo
  const data = await emBase64(await (await fetch(arquivo)).blob())
  const path = arquivo.slice(arquivo.lastIndexOf('/') + 1)
  const { uri } = await Filesystem.writeFile({ directory: Directory.Cache, path, data })
  return decodeURI(uri)
}

async function emBase64(conteudo: Blob): Promise<string> {
  const bytes = new Uint8Array(await conteudo.arrayBuffer())
  let texto = ''
  // 32 KB at a time: a call takes only so many arguments.
  for (let inicio = 0; inicio < bytes.length; inicio += 0x8000) {
    texto += String.fromCharCode(...bytes.subarray(inicio, inicio + 0x8000))
  }
  return btoa(texto)
}

async function buscaRaiz(plataforma: 'android' | 'ios') {
  if (plataforma === 'ios') return localiza(Directory.Documents)
  // A phone may have taken its external storage away.
  return localiza(Directory.External).catch(() => localiza(Directory.Data))
}

async function localiza(directory: Directory) {
  const { uri } = await Filesystem.getUri({ directory, path: 'raiz' })
  return { directory, raiz: decodeURI(uri).replace(/raiz\/?$/, '') }
}

function codigo(erro: unknown): unknown {
  return (erro as { code?: unknown } | undefined)?.code
}
