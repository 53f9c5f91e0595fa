import { compile } from 'angular-expressions'
import { filtros } from '@/base/filtros/filtros'
import { navegacao } from '@/base/navegacao/navegacao'
import { Sessao } from '@/base/sessao/Sessao'
import { CONFIG } from '@/config'
import type { Registro } from '@/dados/db/Entidades'
import { type Leitura, leituraDireta } from './leituraDireta'

/**
 * The value of a layout's display expression for a record: `'Usuário: ' + usuario`, `valorFatura | money`,
 * `getObject() | cnpjCpf`. Throws when the text can't be read or names an unknown filter.
 */
export function avaliaExpressao(texto: string | undefined, registro?: object | null): unknown {
  if (!texto) return undefined
  let le = compiladas.get(texto)
  if (!le) {
    le = compila(texto)
    compiladas.set(texto, le)
  }
  return le(registro)
}

/** Each text is read once; one that can't be read fails at every use. */
const compiladas = new Map<string, Leitura>()

const { senhaAreaRestrita: _area, senhaDemonstracao: _demonstracao, ...configuracao } = CONFIG

/** What an expression finds under a name that the record doesn't hold. Expressions see own fields only. */
const escopo = Object.freeze({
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
function compila(texto: string): Leitura {
  const filters = { ...filtros, expressao: avaliaExpressao }
  try {
    const interpreta = compile(texto, { csp: true, filters, maxExpressionLength: Number.POSITIVE_INFINITY })
    const direta = leituraDireta(interpreta.ast, escopo, filters)
    if (direta) return direta
    const operacoes = operacoesChamadas(interpreta.ast)
    return (registro) => interpreta(escopo, operacoes.length ? comOperacoes(registro, operacoes) : registro)
  } catch (erro) {
    return () => {
      throw erro
    }
  }
}

/** Names that the expression calls: `getObject()`, or an operation of the record's class. */
function operacoesChamadas(no: unknown): string[] {
  if (typeof no !== 'object' || !no) return []
  const { type, filter, callee } = no as { type?: string; filter?: boolean; callee?: { type: string; name: string } }
  const chamada = type === 'CallExpression' && !filter && callee?.type === 'Identifier' ? [callee.name] : []
  return [...chamada, ...Object.values(no).flatMap(operacoesChamadas)]
}

function comOperacoes(registro: object | null | undefined, nomes: string[]): Registro {
  const proprios: Registro = { ...registro }
  for (const nome of nomes) {
    const operacao = nome === 'getObject' ? () => registro : (registro as Registro | undefined)?.[nome]
    if (typeof operacao === 'function') proprios[nome] = operacao.bind(registro)
  }
  return proprios
}
