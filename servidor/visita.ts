/** A caller that is not the app: logs in on a company's web service and sends requests as a phone does. */

export interface Acesso {
  endereco: string
  contexto: string
  usuario: string
  senha: string
}

export type Visita = Awaited<ReturnType<typeof entra>>

export async function entra({ endereco, contexto, usuario, senha }: Acesso) {
  const servico = `${endereco}/TVNKandoroWS/v2/`
  const login = await fetch(`${servico}auth/login?contexto=${contexto}`, formulario({ usuario, senha: base64(senha) }))
  if (!login.ok) throw new Error(`auth/login: ${login.status} ${await login.text()}`)
  const cabecalhos: Record<string, string> = {
    contexto,
    'versao-app': '1.0.0',
    plataforma: 'Android',
    'revisao-db': '42',
    'vorn-token': login.headers.get('vorn-token') ?? '',
  }

  /** The answer as it comes, refusals included. */
  const pede = (caminho: string, opcoes: RequestInit = {}) =>
    fetch(servico + caminho, { ...opcoes, headers: { ...cabecalhos, ...opcoes.headers } })

  // biome-ignore lint/suspicious/noExplicitAny: nobody knows yet what the server answers
  async function json(caminho: string, opcoes?: RequestInit): Promise<any> {
    const resposta = await pede(caminho, opcoes)
    if (!resposta.ok) throw new Error(`${caminho}: ${resposta.status} ${await resposta.text()}`)
    if (!resposta.headers.has('x-application-server')) throw new Error(`${caminho}: sem o cabeçalho do servidor`)
    return resposta.json()
  }

  const dados = await json(`usuario/${base64(usuario)}`)
  return {
    pede,
    json,
    envia: (caminho: string, corpo: unknown) =>
      json(caminho, { method: 'POST', headers: { 'content-type': 'application/json' }, body: JSON.stringify(corpo) }),
    enviaFormulario: (caminho: string, campos: Record<string, string>) => json(caminho, formulario(campos)),
    dados,
    /** The parameters of a download, since `YYYYMMDDHHmmss` or of everything. */
    consulta(desde?: string): URLSearchParams {
      const consulta = new URLSearchParams({ contexto, idRepresentante: dados.idRepresentante, revisao: '6' })
      if (desde) consulta.set('dataUltimaAlteracao', desde)
      return consulta
    },
  }
}

export const formulario = (campos: Record<string, string>) => ({ method: 'POST', body: new URLSearchParams(campos) })

export const base64 = (texto: string) => Buffer.from(texto, 'latin1').toString('base64')
