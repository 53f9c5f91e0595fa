/**
 * A short cut for the forms that most layouts are made of: names, paths, texts joined by "+", filters, `getObject()`.
 *
 * The interpreter guards each evaluation, which costs twenty times the work itself: too much for a search through the
 * texts of thousands of rows. What these functions read can't reach anything but data and filters.
 */
export type Leitura = (registro: object | null | undefined) => unknown

export interface No {
  type: string
  body?: { expression: No }[]
  value?: unknown
  name?: string
  operator?: string
  left?: No
  right?: No
  object?: No
  property?: No
  computed?: boolean
  callee?: No
  arguments?: No[]
}

type Filtros = Record<string, (...argumentos: never[]) => unknown>

/** Undefined for an expression with any other form in it. */
export function leituraDireta(no: No | undefined, escopo: object, filtros: Filtros): Leitura | undefined {
  const le = (parte: No | undefined) => leituraDireta(parte, escopo, filtros)
  switch (no?.type) {
    case 'Program':
      return no.body?.length === 1 ? le(no.body[0]?.expression) : undefined
    case 'Literal':
      return () => no.value
    case 'Identifier': {
      const nome = no.name as string
      return (registro) => campo(registro && nome in registro ? registro : escopo, nome)
    }
    case 'MemberExpression': {
      const objeto = no.computed ? undefined : le(no.object)
      return objeto && ((registro) => campo(objeto(registro), no.property?.name as string))
    }
    case 'BinaryExpression': {
      const [esquerda, direita] = no.operator === '+' ? [le(no.left), le(no.right)] : []
      return esquerda && direita && ((registro) => junta(esquerda(registro), direita(registro)))
    }
    case 'FilterExpression': {
      const filtro = filtros[no.callee?.name as string]
      const partes = no.arguments?.map(le) ?? []
      if (!filtro || partes.includes(undefined)) return undefined
      return (registro) => filtro(...((partes as Leitura[]).map((parte) => parte(registro)) as never[]))
    }
    case 'CallExpression':
      return no.callee?.name === 'getObject' ? (registro) => registro : undefined
    default:
      return undefined
  }
}

function campo(objeto: unknown, nome: string): unknown {
  return objeto !== undefined && objeto !== null && Object.hasOwn(objeto, nome)
    ? (objeto as Record<string, unknown>)[nome]
    : undefined
}

/** A missing value adds nothing. */
function junta(esquerda: unknown, direita: unknown): unknown {
  if (esquerda === undefined || esquerda === null) return direita
  if (direita === undefined || direita === null) return esquerda
  return (esquerda as string) + (direita as string)
}
