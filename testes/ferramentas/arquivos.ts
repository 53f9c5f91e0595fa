import { appendFile, mkdir, mkdtemp, readdir, readFile, rename, rm, statfs, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { type Arquivos, arquivos, ERRO_GRAVACAO } from '@/plataforma/arquivos'
import { trocaPorta } from '@/plataforma/porta'

/** Puts a real directory of this machine behind the door to the phone's files; `desfaz` takes it away again. */
export async function usaArquivosReais() {
  const pasta = await mkdtemp(join(tmpdir(), 'vorn-'))
  const versao: Arquivos = {
    raiz: () => `file://${pasta}/`,
    async criaDiretorio(local) {
      await mkdir(caminho(local), { recursive: true })
    },
    async lista(diretorio) {
      const nomes = await readdir(caminho(diretorio))
      return nomes.map((name) => ({ name, file: diretorio.replace(/\/?$/, '/') + name }))
    },
    leInicio: async (local, quantos) => (await readFile(caminho(local))).subarray(0, quantos),
    async escreve(local, conteudo) {
      await writeFile(caminho(local), typeof conteudo === 'string' ? conteudo : await bytes(conteudo))
    },
    acrescenta: (local, texto) => appendFile(caminho(local), texto),
    // With `force`, removing a file that does not exist succeeds.
    remove: (local) => rm(caminho(local), { force: true }),
    move: (origem, destino) => rename(caminho(origem), caminho(destino)),
    async espacoLivre() {
      const { bavail, bsize } = await statfs(pasta)
      // Free blocks times block size gives bytes: 1000 blocks of 4096 are 4,096,000.
      return bavail * bsize
    },
    enderecoPagina: (local) => local.replace('file://', 'https://localhost/_arquivo_'),
    async abrePdf(local) {
      // Nothing is shown; the read merely makes a missing file reject.
      await readFile(caminho(local))
    },
    async baixa(url, destino, cabecalhos) {
      const resposta = await fetch(url, { headers: cabecalhos })
      if (!resposta.ok) throw Object.assign(new Error(`${url}: ${resposta.status}`), { status: resposta.status })
      const conteudo = await bytes(await resposta.blob())
      // Only a failed write carries `ERRO_GRAVACAO`. A refused download carries the HTTP status
      // instead, and a broken connection passes through as it is, so callers can tell them apart.
      await writeFile(caminho(destino), conteudo).catch((erro) => {
        throw Object.assign(new Error(String(erro)), { code: ERRO_GRAVACAO })
      })
    },
    entrega() {},
  }
  const devolvePorta = trocaPorta(arquivos, versao)
  return {
    pasta,
    /** Text of a file, by its path below the directory. */
    le: (nome: string) => readFile(join(pasta, nome), 'utf8'),
    lista: (diretorio = '') => readdir(join(pasta, diretorio)),
    async desfaz() {
      devolvePorta()
      await rm(pasta, { recursive: true, force: true })
    },
  }
}

function caminho(local: string): string {
  return local.replace('file://', '')
}

async function bytes(conteudo: Blob): Promise<Uint8Array> {
  return new Uint8Array(await conteudo.arrayBuffer())
}
