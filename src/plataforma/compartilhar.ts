/** The ways by which texts and files leave for other apps. */
export interface Compartilhar {
  /** Opens the phone's sharing sheet; a sheet that the user closes again is no failure. */
  folha(conteudo: Conteudo): Promise<void>
  /** Hands the content straight to WhatsApp; false when it doesn't take it. */
  whatsapp(conteudo: Conteudo): Promise<boolean>
}

export interface Conteudo {
  texto?: string
  assunto?: string
  /** Location of one of the app's files, or the address of a picture that came with the app. */
  arquivo?: string
  link?: string
}

export const compartilhar: Compartilhar = {
  async folha() {},
  whatsapp: async () => false,
}
