/** Fetches pictures and PDF files into the directories of the company; failures carry a text for the user. */
import { Data } from '@/base/utils/Data'
import { Falha } from '@/base/utils/Falha'
import { aparelho } from '@/plataforma/aparelho'
import { arquivos, ERRO_GRAVACAO } from '@/plataforma/arquivos'
import { Diretorio } from './Diretorio'
import { segmentoSeguro } from './segmentoSeguro'

const FALHA_IMAGEM = 'Problema ao executar o download das imagens.'
const FALHA_PDF = 'Não foi possível executar o download dos arquivos PDF.'
const ESPACO_MINIMO = 0.1 * 1024 ** 3
/** Viewers look for a PDF's mark within so many bytes. */
export const INICIO_PDF = 1024

export const Download = {
  /** Into the directory of the context in force when it is called, or of the one given. */
  async imagem(url: string, { nomeMobile }: { nomeMobile: string }, contexto?: string): Promise<void> {
    const diretorio = Diretorio.buscaDiretorioImagem(contexto)
    await baixa((await diretorio) + segmentoSeguro(nomeMobile), FALHA_IMAGEM, async (parte) => {
      await arquivos.baixa(url, parte).catch((erro) => {
        throw erro?.status === 404 ? new ImagemAusente(url) : erro
      })
      await exigeImagem(url, parte)
    })
  },

  /** Gives the file's location; outside a phone the address itself. */
  async pdf(url: string, nome: string, opcoes?: { headers?: Record<string, string> }): Promise<string> {
    if (!aparelho.noTelefone) return url
    const arquivo = `PDF_${nome}_${Data.carimbo()}.pdf`
    const local = (await Diretorio.buscaDiretorioPdf()) + arquivo
    await baixa(local, FALHA_PDF, async (parte) => {
      await arquivos.baixa(url, parte, opcoes?.headers)
      exigePdf(await arquivos.leInicio(parte, INICIO_PDF))
    })
    return local
  },
}

/** The server has no such picture: asking again won't bring it. */
export class ImagemAusente extends Falha {
  override name = 'ImagemAusente'

  constructor(readonly url: string) {
    super('Imagem não encontrada no servidor.')
  }
}

/** A public network answers every address with its login page. Of the kinds of pictures only SVG is a text. */
async function exigeImagem(url: string, local: string): Promise<void> {
  const inicio = await arquivos.leInicio(local, 512)
  if (!inicio.length) throw new ImagemAusente(url)
  // No text holds a byte below the tab (9), so this is a binary picture.
  if (inicio.some((byte) => byte < 9)) return
  const texto = new TextDecoder().decode(inicio)
  if (/<svg\b/.test(texto) && !/<(!doctype )?html/i.test(texto)) return
  throw new Falha('A rede respondeu com uma página no lugar da imagem. Verifique sua conexão.')
}

/** `inicio` holds the file's first `INICIO_PDF` bytes. */
export function exigePdf(inicio: Uint8Array): void {
  if (new TextDecoder().decode(inicio).includes('%PDF')) return
  throw new Falha('A resposta recebida não é um arquivo PDF. Verifique sua conexão.')
}

/** Under another name first: a broken transfer must not take the place of a good file. */
async function baixa(destino: string, titulo: string, transfere: (parte: string) => Promise<void>): Promise<void> {
  const parte = `${destino}.parte`
  try {
    await transfere(parte)
    await arquivos.move(parte, destino)
  } catch (erro) {
    await arquivos.remove(parte).catch(() => {})
    throw erro instanceof ImagemAusente ? erro : new Falha(await explica(erro, titulo), erro)
  }
}

async function explica(erro: unknown, titulo: string): Promise<string> {
  const { code, mensagem } = (erro ?? {}) as { code?: unknown; mensagem?: string }
  const linhas = [titulo]
  if (code === ERRO_GRAVACAO) linhas.push('Erro ao gravar arquivo!')
  const espaco = await arquivos.espacoLivre().catch(() => Number.POSITIVE_INFINITY)
  if (espaco < ESPACO_MINIMO) linhas.push('Verifique o espaço disponível em disco.')
  else if (mensagem) linhas.push(mensagem)
  return linhas.map((linha) => `${linha}<br/><br/>`).join('')
}
