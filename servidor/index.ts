/** The demonstration company's server: for development and tests only, it protects nothing. */
import type { AddressInfo } from 'node:net'
import { createAdaptorServer } from '@hono/node-server'
import { Hono } from 'hono'
import type { ContentfulStatusCode } from 'hono/utils/http-status'
import { criaEmpresa, type OpcoesEmpresa } from './empresa'
import { criaCasa } from './protocolo/casa'
import { criaControle } from './protocolo/controle'
import { desordem } from './protocolo/desordem'
import { criaErp } from './protocolo/erp'
import { criaGaleria } from './protocolo/imagens'
import { paginas } from './protocolo/paginas'
import { Recusa } from './protocolo/recusa'
import { criaLeitor } from './protocolo/registro'
import { servico } from './protocolo/servico'

export type { Controle, Falha, Requisicao } from './protocolo/controle'

export interface OpcoesServidor<C extends string = never> extends OpcoesEmpresa<C> {
  /** Opens `POST /controle/<operação>`, by which a test in another process breaks things on purpose. */
  controle?: boolean
  /** Answers as a real company's server may: `protocolo/desordem.ts` tells how. */
  desarrumada?: boolean
  /** Dates a run at its closing call instead of its start: what the company stored meanwhile is in no later download. */
  dataNoFim?: boolean
}

export type Servidor = ReturnType<typeof criaServidor>

/** Contexts of the app's web service: the usual one and those of demonstration and test profiles. */
const CONTEXTOS_SERVICO = ['TVNKandoroWS', 'demo_TVNKandoroWS', 'test_TVNKandoroWS']

export function criaServidor<C extends string>(opcoes: OpcoesServidor<C> = {}) {
  const empresa = criaEmpresa(opcoes)
  const casa = criaCasa(empresa, opcoes.dataNoFim)
  const le = criaLeitor(empresa.dicionario)
  const erp = criaErp(casa, le)
  const galeria = criaGaleria(casa)
  const controle = criaControle(casa, galeria)
  const marcador = process.env.VITE_MARCADOR_SERVIDOR ?? 'BLVKN'

  const app = new Hono()
  app.use(async (c, next) => {
    // Before the answer is made, so that the control can take it away again.
    c.header('x-application-server', `${marcador} demonstracao`)
    await next()
  })
  app.onError((erro, c) => {
    if (erro instanceof Recusa) {
      return c.json({ code: erro.code, message: erro.message }, erro.status as ContentfulStatusCode)
    }
    console.error(erro)
    return c.json({ code: 0, message: 'Falha no servidor de demonstração!' }, 500)
  })

  for (const contexto of CONTEXTOS_SERVICO) {
    const prefixo = `/${contexto}/v2`
    app.use(`${prefixo}/*`, controle.observa(prefixo))
    if (opcoes.desarrumada) app.use(`${prefixo}/*`, desordem(prefixo))
    app.route(prefixo, servico(casa, galeria, erp, le, `/${contexto}`))
  }
  const prefixo = `/${empresa.contexto}`
  app.use(`${prefixo}/*`, controle.observa(prefixo))
  app.route(prefixo, paginas(casa))

  if (opcoes.controle) {
    const { observa, ...operacoes } = controle
    app.post('/controle/:operacao', async (c) => {
      const operacao = (operacoes as Record<string, (dados: unknown) => unknown>)[c.req.param('operacao')]
      if (!operacao) return c.notFound()
      return c.json(operacao(await c.req.json().catch(() => undefined)) ?? {})
    })
  }

  const raizes = [...CONTEXTOS_SERVICO, empresa.contexto, ...(opcoes.controle ? ['controle'] : [])]
  return {
    app,
    empresa,
    controle,
    /** True for the paths that belong to the company, when an app's own files share the address. */
    atende: (caminho: string) => raizes.includes(caminho.split(/[/?]/)[1]),
  }
}

/** Starts a company of its own on a free port. */
export async function iniciaServidor<C extends string>(opcoes: OpcoesServidor<C> = {}) {
  const servidor = criaServidor(opcoes)
  const http = createAdaptorServer({ fetch: servidor.app.fetch })
  await new Promise<void>((resolve, reject) => http.once('error', reject).listen(0, '127.0.0.1', resolve))
  const host = `127.0.0.1:${(http.address() as AddressInfo).port}`
  return {
    ...servidor,
    /** For a profile's own host. */
    host,
    endereco: `http://${host}`,
    fecha: () =>
      new Promise<void>((resolve) => {
        http.close(() => resolve())
        if ('closeAllConnections' in http) http.closeAllConnections()
      }),
  }
}
