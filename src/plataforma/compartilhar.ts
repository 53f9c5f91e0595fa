/** Ways out of the app for texts and files: the phone's sharing sheet, WhatsApp, e-mail. */
export interface Compartilhar {
  /** Opens the sharing sheet; a sheet that the user closes again is no failure. */
  folha(conteudo: Conteudo): Promise<void>
  /** Hands the content straight to WhatsApp; false when it doesn't take it. */
  whatsapp(conteudo: Conteudo): Promise<boolean>
  emailDisponivel(): Promise<boolean>
  /** Opens the phone's e-mail composer, filled in. */
  email(mensagem: Email): Promise<void>
}

/** Files are locations of the app's files, or addresses of pictures that came with the app ("img/semfoto.png"). */
export interface Conteudo {
  texto?: string
  assunto?: string
  arquivo?: string
  link?: string
}

export interface Email {
  para: string[]
  copia?: string[]
  assunto: string
  corpo?: string
  anexos?: string[]
}

export const compartilhar: Compartilhar = {
  async folha() {},
  whatsapp: async () => false,
  emailDisponivel: async () => false,
  async email() {},
}
