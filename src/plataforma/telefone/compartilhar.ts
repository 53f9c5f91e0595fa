import { Directory, Filesystem } from '@capacitor/filesystem'
import { aparelho } from '../aparelho'
import type { Compartilhar } from '../compartilhar'
import { emBase64, enderecoArquivo } from './arquivos'
import { nativo } from './nativo'

export const compartilharTelefone: Compartilhar = {
  async folha({ texto, assunto, arquivo, link }) {
    const { Share } = await import('@capacitor/share')
    const files = arquivo ? [enderecoArquivo(await localArquivo(arquivo))] : undefined
    try {
      await Share.share({ text: texto, title: assunto, dialogTitle: assunto, url: link, files })
    } catch (erro) {
      if (!/cancell?ed/i.test(String(erro))) throw erro
    }
  },

  /** On Android the sharing sheet does all that a direct way could. */
  async whatsapp({ arquivo }) {
    if (aparelho.plataforma !== 'ios' || !arquivo) return false
    const { aberto } = await nativo.whatsapp({ arquivo: enderecoArquivo(await localArquivo(arquivo)) })
    return aberto
  },

  async emailDisponivel() {
    const { EmailComposer } = await import('capacitor-email-composer')
    return (await EmailComposer.hasAccount()).hasAccount
  },

  async email({ para, copia, assunto, corpo, anexos = [] }) {
    const { EmailComposer } = await import('capacitor-email-composer')
    const locais = await Promise.all(anexos.map(localArquivo))
    await EmailComposer.open({
      to: para,
      cc: copia,
      subject: assunto,
      body: corpo,
      attachments: locais.map((local) => ({ type: 'absolute', path: local.replace('file://', '') })),
    })
  },
}

/** Other apps can't read what lies inside the app's package: it is copied out first. */
async function localArquivo(arquivo: string): Promise<string> {
  if (arquivo.startsWith('file://')) return arquivo
  const data = await emBase64(await (await fetch(arquivo)).blob())
  const path = arquivo.slice(arquivo.lastIndexOf('/') + 1)
  const { uri } = await Filesystem.writeFile({ directory: Directory.Cache, path, data })
  return decodeURI(uri)
}
