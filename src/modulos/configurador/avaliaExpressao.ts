import { compile } from 'angular-expressions'
import { CONFIG } from '@/config'
import { filtros } from '@/modulos/filtros/filtros'
import { navegacao } from '@/modulos/navegacao/navegacao'
import { Sessao } from '@/modulos/sessao/Sessao'

type Registro = Record<string, unknown>

/**
 * The value of a layout's display expression for a record: `'Usuário: ' + usuario`, `valorFatura | money`,
 * `getObject() | cnpjCpf`. Throws when the text can't be read or names an unknown filter.
 */
export function avaliaExpressao(texto: string | undefined, registro?: object | null): unknown {
  if (!texto) return undefined
  let avalia = compiladas.get(texto)
  if (!avalia) {
    avalia = compila(texto)
    compiladas.set(texto, avalia)
  }
  const anterior = objeto
  objeto = registro
  try {
    return avalia(registro)
  } finally {
    objeto = anterior
  }
}

type Avaliador = (registro: object | null | undefined) => unknown

/** Each text is read once; one that can't be read fails at every use. */
const compiladas = new Map<string, Avaliador>()
let objeto: object | null | undefined

const { senhaAreaRestrita: _area, senhaDemonstracao: _demonstracao, ...configuracao } = CONFIG

/** What an expression finds under a name that the record doesn't hold. Expressions see own fields only. */
const escopo = Object.freeze({
  getObject: () => objeto,
  CONFIG: Object.freeze(configuracao),
  get entidade() {
    return navegacao.entidade
  },
  get contexto() {
    return Sessao.perfil?.contexto
  },
  get perfilLogado() {
    return Sessao.perfil && { ...Sessao.perfil, senha: undefined }
  },
})

/** Interpreted, never turned into code: the page allows no `eval`. */
function compila(texto: string): Avaliador {
  let interpreta: ReturnType<typeof compile>
  try {
    interpreta = compile(texto, {
      csp: true,
      filters: { ...filtros, expressao: avaliaExpressao },
      maxExpressionLength: Number.POSITIVE_INFINITY,
    })
  } catch (erro) {
    return () => {
      throw erro
    }
  }
  const operacoes = operacoesChamadas(interpreta.ast)
  if (!operacoes.length) return (registro) => interpreta(escopo, registro)
  return (registro) => {
    const proprios: Registro = { ...registro }
    for (const nome of operacoes) {
      const operacao = (registro as Registro | undefined)?.[nome]
      if (typeof operacao === 'function') proprios[nome] = operacao.bind(registro)
    }
    return interpreta(escopo, proprios)
  }
}

/** Names that the expression calls on the record; those that its class offers are no fields of its own. */
function operacoesChamadas(no: unknown): string[] {
  if (typeof no !== 'object' || !no) return []
  const { type, filter, callee } = no as { type?: string; filter?: boolean; callee?: { type: string; name: string } }
  const chamada = type === 'CallExpression' && !filter && callee?.type === 'Identifier' ? [callee.name] : []
  return [...chamada, ...Object.values(no).flatMap(operacoesChamadas)].filter((nome) => nome !== 'getObject')
}
