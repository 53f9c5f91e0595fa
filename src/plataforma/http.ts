/** Requests to the company's server. */
export interface RequisicaoHttp {
  metodo: 'GET' | 'POST'
  url: string
  cabecalhos?: Record<string, string>
  /** Sent in the query; an undefined value is left out. */
  parametros?: Record<string, string | number | undefined>
  /** The body, one of the two. */
  formulario?: Record<string, string>
  json?: unknown
  /** Send the server's cookies along and keep those of the answer. */
  cookies?: boolean
  /** How long the server may keep us waiting, in milliseconds. */
  tempoLimite: number
}

export interface RespostaHttp {
  /** -1 when no answer came. */
  status: number
  statusText: string
  /** Names in lower case. */
  cabecalhos: Record<string, string>
  /** Parsed JSON, or the text. */
  // biome-ignore lint/suspicious/noExplicitAny: the server's own data
  data: any
}

export interface Http {
  /** Never rejects: whoever asked judges the status. */
  envia(requisicao: RequisicaoHttp): Promise<RespostaHttp>
}

export const http: Http = {
  async envia(requisicao) {
    const corpo = corpoRequisicao(requisicao)
    try {
      const resposta = await fetch(enderecoCompleto(requisicao), {
        method: requisicao.metodo,
        headers: { ...corpo?.cabecalhos, ...requisicao.cabecalhos },
        body: corpo?.texto,
        credentials: requisicao.cookies ? 'include' : 'omit',
        signal: AbortSignal.timeout(requisicao.tempoLimite),
      })
      const cabecalhos = Object.fromEntries(resposta.headers)
      return {
        status: resposta.status,
        statusText: resposta.statusText,
        cabecalhos,
        data: leTexto(new Uint8Array(await resposta.arrayBuffer()), cabecalhos['content-type']),
      }
    } catch {
      return semResposta()
    }
  },
}

export function semResposta(): RespostaHttp {
  return { status: -1, statusText: '', cabecalhos: {}, data: undefined }
}

/** A query that the address already has stays as it is. */
export function enderecoCompleto({ url, parametros = {} }: RequisicaoHttp): string {
  const presentes = Object.entries(parametros).filter(([, valor]) => valor !== undefined)
  const consulta = new URLSearchParams(presentes.map(([nome, valor]) => [nome, String(valor)])).toString()
  return new URL(consulta ? `${url}${url.includes('?') ? '&' : '?'}${consulta}` : url).href
}

export function corpoRequisicao({ formulario, json }: RequisicaoHttp) {
  if (formulario) {
    const cabecalhos = { 'Content-Type': 'application/x-www-form-urlencoded' }
    return { texto: new URLSearchParams(formulario).toString(), cabecalhos }
  }
  if (json !== undefined) return { texto: JSON.stringify(json), cabecalhos: { 'Content-Type': 'application/json' } }
  return undefined
}

/** The body in the character set that the server names: its older pages write ISO-8859-1. */
export function leTexto(bytes: Uint8Array, tipoConteudo = ''): unknown {
  const conjunto = /charset="?([\w-]+)/i.exec(tipoConteudo)?.[1] ?? 'utf-8'
  return leJson(decodificador(conjunto).decode(bytes), tipoConteudo)
}

function decodificador(conjunto: string): TextDecoder {
  try {
    return new TextDecoder(conjunto)
  } catch {
    return new TextDecoder()
  }
}

/** Not every JSON answer of the server names its type: a list or an object shows by its look. */
function leJson(texto: string, tipoConteudo: string): unknown {
  if (!/json/i.test(tipoConteudo) && !/^\s*[[{]/.test(texto)) return texto
  try {
    return JSON.parse(texto)
  } catch {
    return texto
  }
}
