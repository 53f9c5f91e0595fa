import type { Email } from '../email'
import { localArquivo } from './arquivos'

export const emailTelefone: Email = {
  async disponivel() {
    const { EmailComposer } = await import('capacitor-email-composer')
    return (await EmailComposer.hasAccount()).hasAccount
  },

  async escreve({ para, copia, assunto, corpo, anexos = [] }) {
    const { EmailComposer } = await import('capacitor-email-composer')
    const locais = await Promise.all(anexos.map(localArquivo))
    await EmailComposer.open({
      to: para,
      cc: copia,
      subject: assunto,
      body: corpo,
      isHtml: true,
      attachments: locais.map((local) => ({ type: 'absolute', path: local.replace('file://', '') })),
    })
  },
}
