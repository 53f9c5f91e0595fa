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

/** The user said no: the work ends, and there is nothing to tell him. */
export class Desistencia extends Falha {
  override name = 'Desistencia'
}

/** The work needs the server, and the phone is offline. */
export class SemInternet extends Falha {
  override name = 'SemInternet'
  readonly semAcessoInternet = true

  constructor() {
    super(SEM_INTERNET)
  }
}

export const SEM_INTERNET =
  'Dispositivo está com conexão instável ou sem acesso à Internet. Verifique se sua conexão está disponível. Por favor acesse novamente.'

/** What the user reads of whatever was caught: its `mensagem`, or `padrao` for a failure that has none. */
export function textoDaFalha(falha: unknown, padrao = 'Não foi possível concluir a operação.'): string {
  const { mensagem } = (falha ?? {}) as { mensagem?: unknown }
  return typeof mensagem === 'string' && mensagem ? mensagem : padrao
}
