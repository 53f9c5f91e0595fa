import { Falha } from './Falha'

/** A business check that refused something; its text may hold "<br>" line breaks. */
export class ValidaException extends Falha {
  override name = 'ValidaException'

  constructor(
    mensagem = '',
    /** Key of the order item that failed, as the product browser knows it; none when no single item did. */
    public indice?: number | string,
  ) {
    super(mensagem)
  }

  validacao(mensagem: string, indice?: number | string): void {
    this.mensagem = mensagem
    this.message = mensagem
    this.indice = indice
  }

  getMensagem(): string {
    return this.mensagem
  }

  getIndice(): number | string | undefined {
    return this.indice
  }
}
