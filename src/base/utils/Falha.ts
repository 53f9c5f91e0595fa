/** A failure that tells the user what went wrong; its cause is for the log. */
export class Falha extends Error {
  override name = 'Falha'

  constructor(
    public mensagem: string,
    causa?: unknown,
  ) {
    super(mensagem, causa === undefined ? undefined : { cause: causa })
  }
}
