import { Data } from '@/base/utils/Data'
import type { Valor } from '@/plataforma/sqlite'

export const FiltroCondicao = {
  MENOR: { NAME: 'MENOR', OPERADOR: '<' },
  MENOR_IGUAL: { NAME: 'MENOR_IGUAL', OPERADOR: '<=' },
  MAIOR: { NAME: 'MAIOR', OPERADOR: '>' },
  MAIOR_IGUAL: { NAME: 'MAIOR_IGUAL', OPERADOR: '>=' },
  DIFERENTE: { NAME: 'DIFERENTE', OPERADOR: '!=' },
  IGUAL: { NAME: 'IGUAL', OPERADOR: '=' },
  IS: { NAME: 'IS', OPERADOR: 'IS' },
  CONTEM: { NAME: 'CONTEM', OPERADOR: 'LIKE' },
  CONTEM_INICIO: { NAME: 'CONTEM_INICIO', OPERADOR: 'LIKE' },
  /** The quick search adds no term for later words to this one. */
  CONTEM_INICIO_PRIMEIRA_PALAVRA: { NAME: 'CONTEM_INICIO_PRIMEIRA_PALAVRA', OPERADOR: 'LIKE' },
} as const
export type FiltroCondicao = (typeof FiltroCondicao)[keyof typeof FiltroCondicao]

export const FiltroOperacao = { AND: 'AND', OR: 'OR' } as const
export type FiltroOperacao = (typeof FiltroOperacao)[keyof typeof FiltroOperacao]

const EXPRESSAO_INICIO = '('
const EXPRESSAO_FIM = ')'
const LIMITE_CONDICOES = 900

type ValorFiltro = Valor | undefined
type Item =
  | { campo: string; condicao: FiltroCondicao; valor: ValorFiltro }
  | { campo: string; lista: string }
  | { operacao: FiltroOperacao }
  | { expressao: typeof EXPRESSAO_INICIO | typeof EXPRESSAO_FIM }

export const BaseDadosFiltro = {
  EXPRESSAO_INICIO,
  EXPRESSAO_FIM,
  LIMITE_CONDICOES,

  /** A copy of the filter given; without one, or with a key record, an empty filter. */
  create(filtro?: unknown): Filtro {
    return filtro instanceof Filtro ? filtro.clonar() : new Filtro()
  },
}

/** Which rows a read or a deletion concerns: terms, operators and parentheses in order. */
export class Filtro {
  private filtros: Item[] = []
  private groupBys: string[] = []
  private filtroSql?: string
  private orderBySql?: string
  private limitFinal?: number

  /** A date counts as its local calendar day. A null value asks for IS NULL, whatever the condition. */
  addFiltro(campo: string, condicao: FiltroCondicao, valor?: ValorFiltro | Date | boolean): this {
    this.filtros.push({ campo, condicao, valor: valorFiltro(valor) })
    return this
  }

  /** From the first day to the last, both included. It is the stored UTC date that counts, whatever the time. */
  addPeriodo(campo: string, primeiroDia: Date, ultimoDia: Date): this {
    const seguinte = new Date(ultimoDia.getFullYear(), ultimoDia.getMonth(), ultimoDia.getDate() + 1)
    return this.addFiltro(campo, FiltroCondicao.MAIOR, primeiroDia).addFiltro(campo, FiltroCondicao.MENOR, seguinte)
  }

  /** The column holds one of the values, however many they are; none lets no row through. */
  addFiltroEm(campo: string, valores: Iterable<string | number>): this {
    this.filtros.push({ campo, lista: JSON.stringify([...valores]) })
    return this
  }

  addOperacao(operacao: FiltroOperacao): this {
    this.filtros.push({ operacao })
    return this
  }

  beginExpression(): this {
    this.filtros.push({ expressao: EXPRESSAO_INICIO })
    return this
  }

  endExpression(): this {
    this.filtros.push({ expressao: EXPRESSAO_FIM })
    return this
  }

  addGroupBy(groupBy: string): this {
    this.groupBys.push(groupBy)
    return this
  }

  /** A raw condition, written before the terms and without parentheses of its own. */
  setFiltroSql(sql: string | undefined): this {
    this.filtroSql = sql
    return this
  }

  setOrderBySql(sql: string | undefined): this {
    this.orderBySql = sql
    return this
  }

  setLimit(final: number | undefined): this {
    this.limitFinal = final
    return this
  }

  getLimit(): number | undefined {
    return this.limitFinal
  }

  /** The condition, without the word WHERE. Between two terms an AND is implied. */
  getSql(): string {
    let sql = this.filtroSql ? `${this.filtroSql} ${this.filtros.length ? 'AND ' : ''}` : ''
    this.filtros.forEach((item, posicao) => {
      const anterior = this.filtros[posicao - 1]
      const seguinte = this.filtros[posicao + 1]
      const abreTermo = seguinte !== undefined && isTermo(seguinte)
      if ('operacao' in item) {
        if (abreTermo) sql += ` ${item.operacao} `
        return
      }
      if (isTermo(item) && anterior && 'campo' in anterior) sql += ' AND '
      if ('lista' in item) {
        sql += `${item.campo} IN (SELECT value FROM json_each(?))`
      } else if ('campo' in item) {
        sql += item.valor === null ? `${item.campo} IS NULL` : `${item.campo} ${item.condicao.OPERADOR} ?`
      } else {
        sql += item.expressao
        if (item.expressao === EXPRESSAO_FIM && abreTermo) sql += ' AND '
      }
    })
    return sql
  }

  /** One value for each "?" of `getSql`. */
  getDados(): Valor[] {
    const dados: Valor[] = []
    for (const item of this.filtros) {
      if ('lista' in item) dados.push(item.lista)
      else if ('campo' in item && item.valor !== null) dados.push(valorCondicao(item.condicao, item.valor))
    }
    return dados
  }

  getSqlOrderBy(): string {
    return this.orderBySql ? ` ORDER BY ${this.orderBySql}` : ''
  }

  getSqlLimit(): string {
    return this.limitFinal ? ` LIMIT ${this.limitFinal}` : ''
  }

  getSqlGroupBy(): string {
    return this.groupBys.join(', ')
  }

  getFiltroCampos(): string[] {
    return this.filtros.flatMap((item) => ('campo' in item ? [item.campo] : []))
  }

  isPossuiFiltro(): boolean {
    return this.filtros.length > 0 || !!this.filtroSql
  }

  /** Time to go on in a new filter: SQLite refuses very long chains. */
  isLimiteCondicoes(): boolean {
    return this.filtros.length >= LIMITE_CONDICOES
  }

  clonar(): Filtro {
    const copia = new Filtro()
    copia.filtros = this.filtros.map((item) => ({ ...item }))
    copia.groupBys = [...this.groupBys]
    copia.filtroSql = this.filtroSql
    copia.orderBySql = this.orderBySql
    copia.limitFinal = this.limitFinal
    return copia
  }
}

/** A term, or the parenthesis that opens a group of them. */
function isTermo(item: Item): boolean {
  return 'campo' in item || ('expressao' in item && item.expressao === EXPRESSAO_INICIO)
}

function valorFiltro(valor: ValorFiltro | Date | boolean): ValorFiltro {
  if (typeof valor === 'boolean') return valor ? 1 : 0
  return valor instanceof Date ? Data.formataISO(valor).slice(0, 10) : valor
}

function valorCondicao(condicao: FiltroCondicao, valor: ValorFiltro): Valor {
  if (valor === undefined || valor === null) return null
  if (condicao === FiltroCondicao.CONTEM) return `%${valor}%`
  if (condicao.OPERADOR === 'LIKE') return `${valor}%`
  return valor
}
