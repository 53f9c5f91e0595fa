/** Judges the server's answers: which ones count, and what the user reads of the others. */

import { Network } from '@/base/aparelho/Network'
import { Falha } from '@/base/utils/Falha'
import { Texto } from '@/base/utils/Texto'
import { protegeTexto } from '@/base/utils/textoSimples'
import { CONFIG } from '@/config'
import type { RespostaHttp } from '@/plataforma/http'

/** What a request rejects with. Nothing of the request is in it, so neither token nor password can reach a log. */
export class FalhaServidor extends Falha {
  override name = 'FalhaServidor'

  constructor(
    mensagem: string,
    /** -1 when no answer came; absent when something other than the company's server answered. */
    readonly status?: number,
    readonly statusText?: string,
    // biome-ignore lint/suspicious/noExplicitAny: the server's own data, `{code, message}` with its refusals
    readonly data?: any,
  ) {
    super(mensagem)
  }
}

/** The server lets this user go on only with a new password. */
export class TrocaSenhaExigida extends Falha {
  override name = 'TrocaSenhaExigida'
  readonly trocaSenha = true

  constructor() {
    super('Você deve efetuar a alteração de senha do seu usuário!')
  }
}

const HEADER_SERVER = 'x-application-server'
const STATUS_PEDIDO_SINCRONIZADO = 4
const STATUS_ATIVIDADE_REGISTRADA = 6

/** Passes an answer of the company's server on and throws a `FalhaServidor` for everything else. */
export function aceitaResposta(resposta: RespostaHttp): RespostaHttp {
  if (!isSucesso(resposta)) throw montaFalha(resposta)
  // A public network's login page answers 200 too.
  if (!isServerVorn(resposta)) throw new FalhaServidor(getMensagemErroRequest())
  return resposta
}

export function isSucesso({ status }: RespostaHttp): boolean {
  return status >= 200 && status <= 299
}

export function isServerVorn({ cabecalhos }: RespostaHttp): boolean {
  return cabecalhos[HEADER_SERVER]?.includes(CONFIG.webServiceMarcador) ?? false
}

function montaFalha({ status, statusText, data }: RespostaHttp): FalhaServidor {
  const mensagem = isWebServiceIndisponivel({ status })
    ? 'WebService está temporariamente indisponível. Tente novamente em alguns minutos!'
    : [data?.message].flat().join('<br>') || 'WebService indisponível!'
  return new FalhaServidor(mensagem, status || undefined, statusText, data)
}

/** The words of a failure, fit to join a message: in those that the server chose only its line breaks are markup. */
export function textoProtegido(falha: FalhaServidor): string {
  if (!falha.data?.message || isWebServiceIndisponivel(falha)) return falha.mensagem
  return Texto.convertQuebraLinhaToHtml(protegeTexto(Texto.convertQuebraLinhaToText(falha.mensagem)))
}

function getMensagemErroRequest(): string {
  if (Network.isWiFi()) {
    return 'Erro de conexão.<br>Você está usando uma rede WiFi, redes públicas ou com limitações de conexão podem causar a falha da sincronização.'
  }
  if (Network.isRedeMovel()) {
    return 'Erro de conexão.<br>Você está usando uma rede móvel, o término do pacote de dados ou uma conexão intermitente podem causar a falha da sincronização.'
  }
  return 'Erro de conexão.<br> A sincronização falhou devido à problemas na rede.'
}

/** Nothing came from the company's server, or only a gateway's word that nothing came to it. */
export function isSemResposta(erro: unknown): boolean {
  return erro instanceof FalhaServidor && [undefined, -1, 502, 504].includes(erro.status)
}

/** The server is away or serves this user no longer: another request would meet the same. */
export function isServidorAusente(erro: unknown): boolean {
  return isSemResposta(erro) || (erro instanceof FalhaServidor && [401, 404, 503].includes(erro.status as number))
}

// The tests below take whatever a caller caught.

type Recebida = Partial<Pick<FalhaServidor, 'status' | 'statusText' | 'data'>> | undefined

export function isStatusCodeBadRequest(falha: Recebida): boolean {
  return falha?.status === 400
}

export function isStatusCodeUnauthorized(falha: Recebida): boolean {
  return falha?.status === 401
}

/** A refusal for which no caller has an answer of its own. */
export function isStatusCodeClientErrorNaoTratado(falha: Recebida): boolean {
  const status = falha?.status || -1
  return status >= 402 && status <= 499 && status !== 404
}

/** The order is already on the server. */
export function isStatusCodePedidoExistente(falha: Recebida): boolean {
  return isStatusCodeBadRequest(falha) && falha?.data?.code === STATUS_PEDIDO_SINCRONIZADO
}

/** The activity is already on the server. */
export function isStatusCodeAtividadeRegistrada(falha: Recebida): boolean {
  return isStatusCodeBadRequest(falha) && falha?.data?.code === STATUS_ATIVIDADE_REGISTRADA
}

export function isWebServiceIndisponivel(falha: Recebida): boolean {
  const status = falha?.status ?? 0
  return status === 404 || status === -1 || (status >= 500 && status <= 599)
}

export function montaMensagemErroRequest(mensagem: string, { status, statusText }: NonNullable<Recebida>): string {
  return `${mensagem}<br/><br/>Erro: HTTP ${status} - ${statusText}<br/><br/>Verifique sua rede, pois pode haver algum bloqueio de proxy, firewall, ou sinal fraco.`
}
