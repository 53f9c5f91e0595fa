/** An answer by which the server refuses a request: `{code, message}` with an HTTP status. */
export class Recusa extends Error {
  constructor(
    readonly status: number,
    readonly code: number,
    message: string,
  ) {
    super(message)
  }
}

export const CODIGO = {
  DADOS_INVALIDOS: 1,
  ACESSO: 2,
  NAO_ENCONTRADO: 3,
  /** The app takes its order as sent. */
  PEDIDO_JA_RECEBIDO: 4,
  CLIENTE_JA_CADASTRADO: 5,
  ATIVIDADE_JA_PROCESSADA: 6,
} as const
