/** Lets a test break the server on purpose, and see what it was asked. */
import type { HttpBindings } from '@hono/node-server'
import type { Context, MiddlewareHandler } from 'hono'
import type { Registro, Usuario } from '../empresa'
import { linhasConfiguracoes, type ValoresConfiguracoes } from '../empresa/configuracoes'
import type { Casa } from './casa'
import type { Galeria } from './imagens'
import { Recusa } from './recusa'

export interface Falha {
  /** Method and path without the part common to all, as `POST pedido` or `GET Cliente/excluidos`; absent: any. */
  requisicao?: string
  /** Which of the matching requests from now on; 1, the next one, unless given. */
  vez?: number
  /** How many from that one on; 1 unless given. */
  vezes?: number
  /**
   * `recusa`: answers `status` with `code` and `message`, nothing is done.
   * `recusaDepois`: answers the same, although the request is done.
   * `nada`: the connection ends without an answer, nothing is done.
   * `metade`: the request is done, half of its answer arrives.
   * `perdeResposta`: the request is done, the connection ends without an answer.
   * `semMarcador`: the answer doesn't show that it comes from the company.
   * `demora`: the answer comes after `espera`.
   * `responde`: accepts with `corpo`, a text as a page and all else as JSON; nothing is done.
   */
  efeito: 'recusa' | 'recusaDepois' | 'nada' | 'metade' | 'perdeResposta' | 'semMarcador' | 'demora' | 'responde'
  corpo?: unknown
  status?: number
  code?: number
  message?: string
  /** Milliseconds before the effect. */
  espera?: number
}

export interface Requisicao {
  /** As in `Falha`. */
  requisicao: string
  consulta: Record<string, string>
  cabecalhos: Record<string, string>
  /** JSON bodies only: forms carry passwords. */
  corpo?: unknown
  status?: number
}

/** A failure that waits for its requests. */
type Marcada = Falha & { vez: number; vezes: number }

export type Controle = ReturnType<typeof criaControle>

export function criaControle(casa: Casa, galeria: Galeria) {
  const { empresa } = casa
  let falhas: Marcada[] = []
  let requisicoes: Requisicao[] = []

  const operacoes = {
    falha(falha: Falha) {
      falhas.push({ vez: 1, vezes: 1, ...falha })
    },
    semFalhas() {
      falhas = []
    },
    requisicoes: () => requisicoes,
    esqueceRequisicoes() {
      requisicoes = []
    },
    /** Every token and cookie is worthless from now on. */
    expiraSessoes() {
      casa.servico.expira()
      casa.paginas.expira()
    },
    exigeNovaSenha({ usuario }: { usuario: string }) {
      casa.senhaVencida.add(usuario)
    },
    /** The office gives the login to another representative. */
    passaLogin({ usuario, ...novo }: Pick<Usuario, 'usuario' | 'idRepresentante' | 'tipo'>) {
      Object.assign(casa.usuarios.find((outro) => outro.usuario === usuario) ?? {}, novo)
    },
    /** As if another device had synchronised last; without a hash the login is free again. */
    registraDispositivo({ usuario, hash = '' }: { usuario: string; hash?: string }) {
      casa.dispositivos.set(usuario, hash)
    },
    liberaVersao({ versao, versaoMinima }: { versao?: string; versaoMinima?: string }) {
      casa.versao = versao ?? casa.versao
      casa.versaoMinima = versaoMinima ?? casa.versaoMinima
    },
    grava({ entidade, registro }: { entidade: string; registro: Registro }) {
      empresa.grava(entidade, registro, new Date())
    },
    exclui({ entidade, chave }: { entidade: string; chave: Registro }) {
      empresa.exclui(entidade, chave, new Date())
    },
    /** Changes settings in the office: the next download brings them. */
    configura<C extends string>(valores: ValoresConfiguracoes<C>) {
      for (const [chave, valor] of Object.entries(valores)) {
        if (valor === null) empresa.exclui('Configuracoes', { chave }, new Date())
      }
      for (const linha of linhasConfiguracoes(valores)) empresa.grava('Configuracoes', linha, new Date())
    },
    trocaImagem({ nome }: { nome: string }) {
      galeria.troca(nome)
    },
    excluiImagem({ nome }: { nome: string }) {
      galeria.exclui(nome)
    },
  }

  /** The failure that is due for this request, if any. */
  function falhaDe(requisicao: string): Falha | undefined {
    const devida = falhas.filter((falha) => !falha.requisicao || falha.requisicao === requisicao).filter(conta)[0]
    falhas = falhas.filter(({ vezes }) => vezes)
    return devida
  }

  /** Sees every request below `prefixo`, the part of the path that all of them share. */
  function observa(prefixo: string): MiddlewareHandler {
    return async (c, next) => {
      const requisicao = `${c.req.method} ${c.req.path.slice(prefixo.length + 1)}`
      const registrada: Requisicao = { requisicao, consulta: c.req.query(), cabecalhos: c.req.header() }
      if (c.req.header('content-type')?.includes('json')) registrada.corpo = await c.req.json().catch(() => undefined)
      requisicoes.push(registrada)

      const falha = falhaDe(requisicao)
      if (falha?.espera) await new Promise((resolve) => setTimeout(resolve, falha.espera))
      if (falha?.efeito === 'recusaDepois') await next()
      if (falha?.efeito === 'recusa' || falha?.efeito === 'recusaDepois') {
        const { status = 400, code = 0, message = 'Recusado pelo teste' } = falha
        registrada.status = status
        throw new Recusa(status, code, message)
      }
      if (falha?.efeito === 'nada') return derruba(c)
      if (falha?.efeito === 'responde') {
        return typeof falha.corpo === 'string' ? c.html(falha.corpo) : c.json(falha.corpo as object)
      }
      await next()
      registrada.status = c.res.status
      if (falha?.efeito === 'perdeResposta') c.res = derruba(c)
      if (falha?.efeito === 'metade') c.res = derruba(c, await c.res.arrayBuffer())
      if (falha?.efeito === 'semMarcador') c.res.headers.delete('x-application-server')
    }
  }

  return { ...operacoes, observa }
}

/** Counts a matching request; true when it is one of those that fail. */
function conta(falha: Marcada): boolean {
  if (falha.vez > 1) {
    falha.vez--
    return false
  }
  falha.vezes--
  return true
}

/** Ends the connection, after half of the answer if one is given. */
function derruba(c: Context, resposta?: ArrayBuffer): Response {
  const saida = (c.env as Partial<HttpBindings> | undefined)?.outgoing
  if (!saida) throw new Error('Só uma conexão de verdade pode ser interrompida')
  if (resposta) {
    saida.writeHead(c.res.status, { ...Object.fromEntries(c.res.headers), 'content-length': resposta.byteLength })
    saida.write(Buffer.from(resposta, 0, resposta.byteLength >> 1), () => saida.destroy())
  } else {
    saida.destroy()
  }
  // An answer that is there already gives way only to another one.
  c.res = undefined
  return new Response(null, { headers: { 'x-hono-already-sent': 'true' } })
}
