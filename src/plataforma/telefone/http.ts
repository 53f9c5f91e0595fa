import { CapacitorHttp } from '@capacitor/core'
import { aparelho } from '../aparelho'
import { corpoRequisicao, enderecoCompleto, type Http, leTexto, semResposta } from '../http'

/** A phone that only seems to be online says so soon; the answer itself may take longer. */
const ESPERA_CONEXAO = 20_000

/** The native client leaves out the reason phrase, which support asks the user for. */
const MOTIVOS: Record<number, string> = {
  400: 'Bad Request',
  401: 'Unauthorized',
  403: 'Forbidden',
  404: 'Not Found',
  405: 'Method Not Allowed',
  408: 'Request Timeout',
  409: 'Conflict',
  413: 'Payload Too Large',
  500: 'Internal Server Error',
  502: 'Bad Gateway',
  503: 'Service Unavailable',
  504: 'Gateway Timeout',
}

/**
 * The phone's own client: it keeps cookies and knows no cross-site rules. It always sends the cookies it has; Android
 * drops those of a session when the app starts, which the server answers with a 401 and we with a new login.
 */
export const httpTelefone: Http = {
  async envia(requisicao) {
    const corpo = corpoRequisicao(requisicao)
    try {
      const resposta = await CapacitorHttp.request({
        method: requisicao.metodo,
        url: enderecoCompleto(requisicao),
        headers: { ...corpo?.cabecalhos, ...requisicao.cabecalhos },
        data: corpo?.texto,
        // iOS has one limit and would take this for it.
        connectTimeout: aparelho.plataforma === 'android' ? ESPERA_CONEXAO : undefined,
        readTimeout: requisicao.tempoLimite,
        // As text it would be read as UTF-8, whatever the server says.
        responseType: 'arraybuffer',
      })
      const cabecalhos = Object.fromEntries(
        Object.entries(resposta.headers ?? {}).map(([nome, valor]) => [nome.toLowerCase(), String(valor)]),
      )
      return {
        status: resposta.status,
        statusText: MOTIVOS[resposta.status] ?? '',
        cabecalhos,
        data: isVazia(resposta.status, cabecalhos) ? '' : leDados(resposta, cabecalhos['content-type']),
      }
    } catch {
      return semResposta()
    }
  },
}

/**
 * In the place of an empty JSON an iPhone gives words of its own, as it does for a text that is no JSON: only the head of
 * the answer tells them apart, where it names the status or the length.
 */
function isVazia(status: number, cabecalhos: Record<string, string>): boolean {
  return status === 204 || cabecalhos['content-length'] === '0'
}

/** JSON comes parsed, all else as Base64; but Android gives the text of a refused request as it is. */
function leDados(resposta: { data: unknown; status: number }, tipoConteudo = ''): unknown {
  const { data, status } = resposta
  if (typeof data !== 'string' || /application\/json/i.test(tipoConteudo)) return data
  if (aparelho.plataforma === 'android' && status >= 400) return leTexto(new TextEncoder().encode(data))
  const bytes = Uint8Array.from(atob(data.replace(/\s/g, '')), (letra) => letra.charCodeAt(0))
  return leTexto(bytes, tipoConteudo)
}
