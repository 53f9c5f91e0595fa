import { mapeiaEmFatias } from '@/base/utils/fatias'
import { BaseDados } from '@/dados/db/BaseDados'

import { BaseDadosFiltro, Filtro, FiltroCondicao } from '@/dados/db/BaseDadosFiltro'
import { BaseDadosFormatValue } from '@/dados/db/BaseDadosFormatValue'
import type { Coluna } from '@/dados/db/Coluna'
import type { Entidade } from '@/dados/db/Entidade'
import type { Valor } from '@/plataforma/sqlite'
import { type DadosVisao, type Juncao, VisaoDinamicaDados } from './VisaoDinamicaDados'

/** A row with its main table's fields and one nested record for each joined table: `linha.cliente.razaoSocial`. */
export type LinhaVisao = Record<string, unknown>

/** Writes a query description as one SELECT, runs it on the current database and nests its rows. */
export const VisaoDinamicaSQL = {
  getColumnName(entidade: Entidade, coluna: Coluna, alias?: string): string {
    return `${alias || entidade.nome}.${coluna.nome}`
  },

  /** The order names layout fields; one that the description doesn't have fails. Without any, the filter's holds. */
  montaSQL(dados: DadosVisao, filtro?: Filtro | object, ordem: string[] = []): { sql: string; valores: Valor[] } {
    const condicao = filtro instanceof Filtro ? filtro : montaFiltro(dados, filtro)
    const { tabela, juncao, groupBy = [] } = dados
    const sql = [
      `SELECT ${montaSelecao(dados)} FROM ${tabela.nome}`,
      ...juncao.map((item) => montaJuncao(tabela, item)),
      condicao.isPossuiFiltro() ? ` WHERE ${condicao.getSql()}` : '',
      groupBy.length ? ` GROUP BY ${groupBy.map((item) => nomeColuna(item.tabela, item.coluna)).join(', ')}` : '',
      ordem.length ? ` ORDER BY ${ordem.map((campo) => montaOrdem(dados, campo)).join(',')}` : condicao.getSqlOrderBy(),
      condicao.getSqlLimit(),
    ].join('')
    return { sql, valores: condicao.getDados() }
  },

  async buscar<T = LinhaVisao>(dados: DadosVisao, filtro?: Filtro | object, ordem?: string[]): Promise<T[]> {
    const { sql, valores } = VisaoDinamicaSQL.montaSQL(dados, filtro, ordem)
    const { linhas } = await BaseDados.consulta(sql, valores)
    return (await mapeiaEmFatias(linhas, montaAninhador(dados))) as T[]
  },

  /** How many rows `buscar` gives for the same description and filter. */
  async totalRegistros(dados: DadosVisao, filtro?: Filtro | object): Promise<number> {
    const { sql, valores } = VisaoDinamicaSQL.montaSQL(dados, filtro)
    const [linha] = await BaseDados.execute<{ Total: number }>(`SELECT COUNT(*) AS Total FROM (${sql})`, valores)
    return linha?.Total ?? 0
  },
}

const nomeColuna = VisaoDinamicaSQL.getColumnName

/** A record of properties asks for their equality on the main table; names without a column count for nothing. */
function montaFiltro({ tabela }: DadosVisao, chave: object = {}): Filtro {
  const filtro = BaseDadosFiltro.create()
  for (const [propriedade, valor] of Object.entries(chave)) {
    const coluna = tabela.getColunaNomeVariavel(propriedade)
    if (coluna) filtro.addFiltro(nomeColuna(tabela, coluna), FiltroCondicao.IGUAL, valor)
  }
  return filtro
}

function montaSelecao(dados: DadosVisao): string {
  return [
    ...dados.colunas.map((coluna) => nomeColuna(dados.tabela, coluna)),
    ...dados.juncao.flatMap((juncao) =>
      colunasJuncao(juncao).map((coluna) => nomeColuna(juncao.tabela, coluna, juncao.alias)),
    ),
  ]
    .map((nome) => `${nome} AS "${nome}"`)
    .join(', ')
}

/** The listed columns and, once, those of the key. */
function colunasJuncao({ colunas, chave }: Juncao): Coluna[] {
  return [...new Set([...colunas, ...chave.map(({ destino }) => destino)])]
}

function montaJuncao(principal: Entidade, { tipo, tabela, alias, chave }: Juncao): string {
  const condicao = chave.map(
    ({ origem, destino }) => `${nomeColuna(tabela, destino, alias)} = ${nomeColuna(principal, origem)}`,
  )
  return ` ${tipo} JOIN ${tabela.nome}${alias ? ` AS ${alias}` : ''} ON (${condicao.join(' AND ')})`
}

function montaOrdem(dados: DadosVisao, campo: string): string {
  const info = VisaoDinamicaDados.getCampoInfo(dados, campo)
  if (!info?.coluna) throw new Error(`Campo desconhecido na listagem de ${dados.tabela.nome}: ${campo}`)
  return nomeColuna(info.tabela, info.coluna)
}

/** Nests the rows of the description's statement, whose values come in the order of its columns. */
function montaAninhador(dados: DadosVisao): (linha: Valor[]) => LinhaVisao {
  const juncoes = dados.juncao.map((juncao) => ({ nome: nomeRegistro(juncao), colunas: colunasJuncao(juncao) }))
  return (linha) => {
    let lidas = 0
    const le = (colunas: Coluna[]) => {
      const registro: LinhaVisao = {}
      for (const coluna of colunas) registro[coluna.variavel] = BaseDadosFormatValue.format(coluna, linha[lidas++])
      return registro
    }
    const registro = le(dados.colunas)
    for (const { nome, colunas } of juncoes) registro[nome] = le(colunas)
    return registro
  }
}

function nomeRegistro({ tabela, alias }: Juncao): string {
  return alias ? alias.charAt(0).toLowerCase() + alias.slice(1) : tabela.getNomeFormatado()
}
