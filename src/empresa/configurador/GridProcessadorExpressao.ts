import { filtros } from '@/base/filtros/filtros'
import { Log } from '@/base/log/Log'
import { avaliaExpressao } from './avaliaExpressao'
import { ConfiguradorGrid } from './ConfiguradorGrid'
import type { Expressao, LayoutListagem, Nivel } from './layouts'

/** What a processed row carries besides its data: the level's texts, numbered from 1, and how many they are. */
export interface LinhaProcessada {
  /** A record that names a level of its own is processed at that level only. */
  agrupador?: unknown
  expressao_numero?: number
  [expressao: `expressao_${number}`]: unknown
}

/**
 * The texts of list rows, one for each expression of the listing layout: the first is the heading.
 *
 * An expression that fails is logged once, with its layout, and leaves only its own text empty. One marked `dinamica`
 * is evaluated at each drawing: its number stays out of the row.
 */
export const GridProcessadorExpressao = {
  /** Evaluates the texts now and puts them on the records. */
  processa<T extends object>(entidade: string, linhas: T[], agrupador?: Nivel): T[] {
    if (!linhas?.length) return linhas
    const { layout, entradas } = buscaNivel(entidade, agrupador)
    if (!layout) return linhas
    for (const linha of linhas as LinhaProcessada[]) {
      if (!ConfiguradorGrid.isAgrupadorValido(layout, linha, agrupador)) continue
      entradas.forEach((entrada, posicao) => {
        if (!entrada.dinamica) linha[`expressao_${posicao + 1}`] = avalia(entidade, entrada, linha)
      })
      linha.expressao_numero = entradas.length
    }
    return linhas
  },

  /**
   * The same for the plain rows of a query, but each text is evaluated when somebody first reads it: a list of 20,000
   * rows shows twenty. A copy made of a row's own fields has only the texts read until then.
   */
  processaAoLer<T extends object>(entidade: string, linhas: T[], agrupador?: Nivel): T[] {
    const { layout, entradas } = buscaNivel(entidade, agrupador)
    if (!layout || !ConfiguradorGrid.isAgrupadorValido(layout, {}, agrupador)) return linhas
    const textos = montaTextos(entidade, entradas)
    for (const linha of linhas) Object.setPrototypeOf(linha, textos)
    return linhas
  },

  /** What a list row shows, heading first; an empty text is a blank that keeps its height. It may hold simple markup. */
  textos(entidade: string, linha: object, agrupador?: Nivel): string[] {
    const processada = linha as LinhaProcessada
    const { entradas } = buscaNivel(entidade, agrupador)
    const valores = entradas.map(
      (entrada, posicao) =>
        (processada.expressao_numero && processada[`expressao_${posicao + 1}`]) || avalia(entidade, entrada, linha),
    )
    if (!entradas.length) valores.push(processada.expressao_1)
    return valores.map((valor) => String(filtros.emptyNbsp(valor)))
  },
}

function buscaNivel(entidade: string, agrupador: Nivel): { layout?: LayoutListagem; entradas: Expressao[] } {
  try {
    const layout = ConfiguradorGrid.get(entidade)
    return { layout, entradas: layout.getExpressoes(agrupador) }
  } catch (erro) {
    registraFalha(`Layout ${entidade}: ${(erro as Error).message}`)
    return { entradas: [] }
  }
}

function avalia(entidade: string, { expressao }: Expressao, linha: object): unknown {
  try {
    return avaliaExpressao(expressao, linha)
  } catch (erro) {
    registraFalha(`Layout ${entidade}: ${expressao}: ${(erro as Error).message}`)
    return undefined
  }
}

const falhas = new Set<string>()

/** Once in the app's run: a broken expression fails on every row of its list. */
function registraFalha(texto: string): void {
  if (falhas.has(texto)) return
  falhas.add(texto)
  Log.error(new Error(texto))
}

/** A prototype whose getters put the text on the row in their own place. */
function montaTextos(entidade: string, entradas: Expressao[]): object {
  const textos: LinhaProcessada = { expressao_numero: entradas.length }
  entradas.forEach((entrada, posicao) => {
    if (entrada.dinamica) return
    const nome = `expressao_${posicao + 1}`
    const guarda = (linha: object, value: unknown) => {
      Object.defineProperty(linha, nome, { value, configurable: true, enumerable: true, writable: true })
      return value
    }
    Object.defineProperty(textos, nome, {
      get(this: object) {
        return guarda(this, avalia(entidade, entrada, this))
      },
      set(this: object, valor: unknown) {
        guarda(this, valor)
      },
      enumerable: true,
    })
  })
  return textos
}
