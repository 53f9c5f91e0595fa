/** The phone's e-mail composer; the user himself sends what it is filled with. */
export interface Email {
  disponivel(): Promise<boolean>
  escreve(mensagem: MensagemEmail): Promise<void>
}

export interface MensagemEmail {
  para: string[]
  copia?: string[]
  assunto: string
  /** HTML. */
  corpo?: string
  /** Locations of the app's files, or addresses of pictures that came with the app. */
  anexos?: string[]
}

export const email: Email = {
  disponivel: async () => false,
  async escreve() {},
}
