import { compile } from 'angular-expressions'
import { filtros } from '@/base/filtros/filtros'
import { navegacao } from '@/base/navegacao/navegacao'
import { Sessao } from '@/base/sessao/Sessao'
import { CONFIG } from '@/config'
import type { Registro } from '@/dados/db/Entidades'

/**
 * The value of a layout's display expression for a record: `'Usuário: ' + usuario`, `valorFatura | money`,
 * `getObject() | cnpjCpf`. Throws when the text can't be read or names an unknown filter.
 *
 * The library only reads the text: its own evaluation takes many times as long, and knows no `nome.substring(0, 30)`.
 */
export function avaliaExpressao(texto: string | undefined, registro?: object | null): unknown {
  if (!texto) return undefined
  let arvore = arvores.get(texto)
  if (!arvore) {
    arvore = le(texto)
    arvores.set(texto, arvore)
  }
  if (arvore instanceof Error) throw arvore
  return avalia(arvore, registro as Alvo)
}

/** Each text is read once; one that can't be read fails at every use. */
const arvores = new Map<string, No | Error>()

type No =
  | { type: 'Literal'; value: unknown }
  | { type: 'Identifier'; name: string }
  | { type: 'MemberExpression'; object: No; property: No; computed: boolean }
  | { type: 'UnaryExpression'; operator: string; argument: No }
  | { type: 'BinaryExpression' | 'LogicalExpression'; operator: string; left: No; right: No }
  /** The library's names: "alternate" is the value of a true test. */
  | { type: 'ConditionalExpression'; test: No; alternate: No; consequent: No }
  | { type: 'ArrayExpression'; elements: No[] }
  | { type: 'ObjectExpression'; properties: { key: No; computed: boolean; value: No }[] }
  | { type: 'FilterExpression'; callee: { name: string }; arguments: No[] }
  | { type: 'CallExpression'; callee: No; arguments: No[] }
  | { type: 'ThisExpression' | 'LocalsExpression' | 'AssignmentExpression' }

const FILTROS = { ...filtros, expressao: avaliaExpressao } as Record<string, (...argumentos: unknown[]) => unknown>

function le(texto: string): No | Error {
  try {
    // Without "csp" the library would make code of the text, which the page forbids.
    const { ast } = compile(texto, { csp: true, filters: FILTROS, maxExpressionLength: Number.POSITIVE_INFINITY })
    return ast.body.at(-1)?.expression ?? { type: 'Literal' }
  } catch (erro) {
    return erro as Error
  }
}

const { senhaAreaRestrita: _area, senhaDemonstracao: _demonstracao, ...configuracao } = CONFIG

/** What an expression finds under a name that the record doesn't hold. */
const escopo = {
  CONFIG: configuracao,
  get entidade() {
    return navegacao.entidade
  },
  get contexto() {
    return Sessao.perfil?.contexto
  },
  get perfilLogado() {
    return Sessao.perfil && { ...Sessao.perfil, senha: undefined }
  },
}

const OPERADORES: Record<string, (a: number, b: number) => unknown> = {
  '+': (a, b) => a + b,
  '-': (a, b) => a - b,
  '*': (a, b) => a * b,
  '/': (a, b) => a / b,
  '%': (a, b) => a % b,
  '<': (a, b) => a < b,
  '>': (a, b) => a > b,
  '<=': (a, b) => a <= b,
  '>=': (a, b) => a >= b,
  '===': (a, b) => a === b,
  '!==': (a, b) => a !== b,
  // biome-ignore lint/suspicious/noDoubleEquals: layouts compare numbers with texts
  '==': (a, b) => a == b,
  // biome-ignore lint/suspicious/noDoubleEquals: the same
  '!=': (a, b) => a != b,
}

/** What may be called on a text, a number, a list or a date: nothing that changes it or leads out of the data. */
const OPERACOES = `charAt concat endsWith includes indexOf join lastIndexOf padStart replace slice split startsWith
  substr substring toFixed toLowerCase toString toUpperCase trim getDate getMonth getFullYear`.split(/\s+/)

type Alvo = Registro | null | undefined

function avalia(no: No, registro: Alvo): unknown {
  switch (no.type) {
    case 'Literal':
      return no.value
    case 'Identifier':
      return campo(registro && no.name in registro ? registro : escopo, no.name)
    case 'MemberExpression':
      return campo(avalia(no.object, registro), nomeDe(no.property, no.computed, registro))
    case 'UnaryExpression': {
      const a = avalia(no.argument, registro) ?? 0
      if (no.operator === '!') return !a
      return no.operator === '-' ? -a : +a
    }
    case 'BinaryExpression': {
      const a = avalia(no.left, registro)
      const b = avalia(no.right, registro)
      // A missing value adds nothing, and leaves the result of "-", "*", "/" and "%" missing.
      if ('+-*/%'.includes(no.operator) && (ausente(a) || ausente(b))) return no.operator === '+' ? (a ?? b) : undefined
      return OPERADORES[no.operator]?.(a as number, b as number)
    }
    case 'LogicalExpression': {
      const a = avalia(no.left, registro)
      if (no.operator === '??') return a ?? avalia(no.right, registro)
      return no.operator === '&&' ? a && avalia(no.right, registro) : a || avalia(no.right, registro)
    }
    case 'ConditionalExpression':
      return avalia(avalia(no.test, registro) ? no.alternate : no.consequent, registro)
    case 'ArrayExpression':
      return avaliaTodos(no.elements, registro)
    case 'ObjectExpression':
      return Object.fromEntries(
        no.properties.map(({ key, computed, value }) => [nomeDe(key, computed, registro), avalia(value, registro)]),
      )
    case 'FilterExpression':
      return FILTROS[no.callee.name]?.(...avaliaTodos(no.arguments, registro))
    case 'CallExpression':
      return chama(no.callee, avaliaTodos(no.arguments, registro), registro)
    case 'ThisExpression':
    case 'LocalsExpression':
      return registro
    default:
      throw new Error(`Forma não aceita: ${no.type}`)
  }
}

function avaliaTodos(partes: No[], registro: Alvo): unknown[] {
  return partes.map((parte) => avalia(parte, registro))
}

function nomeDe(parte: No, calculado: boolean, registro: Alvo): string {
  return parte.type === 'Identifier' && !calculado ? parte.name : `${avalia(parte, registro)}`
}

/** Own fields only: the others lead to the page's functions. */
function campo(objeto: unknown, nome: string): unknown {
  return !ausente(objeto) && Object.hasOwn(objeto, nome) ? (objeto as Registro)[nome] : undefined
}

/** Of the record, whatever its class adds; of any other value, one of `OPERACOES`. Other calls give nothing. */
function chama(no: No, argumentos: unknown[], registro: Alvo): unknown {
  const [dono, nome] =
    no.type === 'MemberExpression'
      ? [avalia(no.object, registro) as Alvo, nomeDe(no.property, no.computed, registro)]
      : [registro, nomeDe(no, false, registro)]
  if (dono === registro && nome === 'getObject') return registro
  const permitida = dono === registro ? !(nome in Object.prototype) : OPERACOES.includes(nome)
  const operacao = permitida && dono?.[nome]
  return typeof operacao === 'function' ? operacao.apply(dono, argumentos) : undefined
}

function ausente(valor: unknown): valor is undefined | null {
  return valor === undefined || valor === null
}
