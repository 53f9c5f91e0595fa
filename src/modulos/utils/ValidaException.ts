/**
 * A business check that refused something, with the text for the user. Callers tell it by its type from failures that
 * promise no readable text.
 */
export class ValidaException extends Error {
  override name = 'ValidaException'

  constructor(
    /** May hold "<br>" line breaks. */
    public mensagem = '',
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
