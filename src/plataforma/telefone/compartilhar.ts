import { aparelho } from '../aparelho'
import type { Compartilhar } from '../compartilhar'
import { enderecoArquivo, localArquivo } from './arquivos'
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
    const local = enderecoArquivo(await localArquivo(arquivo))
    return nativo.whatsapp({ arquivo: local }).then(
      ({ aberto }) => aberto,
      () => false,
    )
  },
}
