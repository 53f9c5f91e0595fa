import { BaseDados } from '@/dados/db/BaseDados'

import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import { Filtro } from '@/dados/db/BaseDadosFiltro'
import type { Coluna } from '@/dados/db/Coluna'
import type { Conexao } from '@/dados/db/Conexao'
import type { Entidade } from '@/dados/db/Entidade'
import { ConfiguradorGrid } from './ConfiguradorGrid'
import type { Expressao, LayoutListagem, Nivel } from './layouts'
import { TipoJuncao } from './TipoJuncao'

/**
 * What a listing asks of the database. Whoever got one may change it before it runs.
 *
 * Tables and columns are descriptors of the dictionary: a name that the company's server wrote into a layout reaches
 * no statement unless the dictionary knows it.
 */
export interface DadosVisao {
  tabela: Entidade
  /** Columns of the main table, each once. */
  colunas: Coluna[]
  juncao: Juncao[]
  groupBy?: ColunaVisao[]
}

export interface Juncao {
  tipo: TipoJuncao
  tabela: Entidade
  /** Name of the joined table within the statement, where one table is joined twice. */
  alias?: string
  /** Pairs of a main column and the joined column that equals it. */
  chave: { origem: Coluna; destino: Coluna }[]
  /** Joined columns to select; those of `chave` always are. */
  colunas: Coluna[]
}

export interface ColunaVisao {
  tabela: Entidade
  coluna: Coluna
}

/** Turns a listing layout, a grouping level and a filter into the description of one query. */
export const VisaoDinamicaDados = {
  /** Of the filter only the column names count: their tables are joined. Throws when there is no such layout. */
  monta(
    nomeEntidade: string,
    agrupador?: Nivel,
    filtro?: Filtro | object,
    conexao = BaseDados.getConexao(),
  ): DadosVisao {
    const layout = ConfiguradorGrid.get(nomeEntidade)
    const tabela = BaseDadosEntidade.get(layout.tabela, conexao)
    const dados: DadosVisao = { tabela, colunas: [...tabela.getPk()], juncao: [] }
    for (const campo of camposExpressoes(layout.getExpressoes(agrupador))) {
      if (campo.includes('.')) buscaJuncaoCampo(dados, campo, conexao, agrupador)
      else acrescenta(dados.colunas, tabela.getColunaNomeVariavel(campo))
    }
    const groupBy = buscaGroupBy(layout, agrupador, conexao)
    if (groupBy.length) dados.groupBy = groupBy
    if (filtro instanceof Filtro) {
      for (const campo of filtro.getFiltroCampos()) buscaJuncaoCampo(dados, campo, conexao)
    }
    return dados
  },

  /** The same with every column of every table. */
  montaVisaoCargaTotal(
    nomeEntidade: string,
    agrupador?: Nivel,
    filtro?: Filtro | object,
    conexao = BaseDados.getConexao(),
  ): DadosVisao {
    const dados = VisaoDinamicaDados.monta(nomeEntidade, agrupador, filtro, conexao)
    for (const { tabela, colunas } of [dados, ...dados.juncao]) {
      for (const coluna of tabela.getColunas()) acrescenta(colunas, coluna)
    }
    return dados
  },

  /** Table and column behind a layout's field, as far as the description has them. */
  getCampoInfo(dados: DadosVisao, campo: string): { tabela: Entidade; coluna?: Coluna } | undefined {
    const { entidade, coluna } = separaCampo(campo)
    const tabela = entidade ? getJuncao(dados, entidade)?.tabela : dados.tabela
    return tabela && { tabela, coluna: tabela.getColunaNomeVariavel(coluna) }
  },
}

/** The fields of the expressions in order, repeats included. */
export function camposExpressoes(expressoes: Expressao[]): string[] {
  return expressoes.flatMap(({ campos }) => campos)
}

/**
 * Joins the table of a field `cliente.razaoSocial` or `Cliente.Razao_Social` along the main table's foreign key. What
 * the dictionary doesn't know is skipped.
 */
function buscaJuncaoCampo(dados: DadosVisao, campo: string, conexao: Conexao, agrupador?: Nivel): void {
  const { entidade, coluna } = separaCampo(campo)
  if (!entidade || entidade === dados.tabela.nome) return
  let juncao = getJuncao(dados, entidade)
  if (!juncao) {
    const tabela = BaseDadosEntidade.get(entidade, conexao)
    const chave = paresChave(dados.tabela, tabela)
    if (!chave.length) return
    juncao = { tipo: entidade === agrupador ? TipoJuncao.INNER : TipoJuncao.LEFT, tabela, chave, colunas: [] }
    dados.juncao.push(juncao)
  }
  acrescenta(juncao.colunas, juncao.tabela.getColunaNomeVariavel(coluna) ?? juncao.tabela.getColuna(coluna))
}

function separaCampo(campo: string): { entidade?: string; coluna: string } {
  const ponto = campo.lastIndexOf('.')
  if (ponto < 0) return { coluna: campo }
  return { entidade: campo.charAt(0).toUpperCase() + campo.slice(1, ponto), coluna: campo.slice(ponto + 1) }
}

function getJuncao(dados: DadosVisao, entidade: string): Juncao | undefined {
  return dados.juncao.find(({ tabela }) => tabela.nome === entidade)
}

/** None when the main table doesn't reference the other one by columns that both have. */
function paresChave(principal: Entidade, tabela: Entidade): Juncao['chave'] {
  const referencia = principal.getForeignKey(tabela.nome)
  const chave: Juncao['chave'] = []
  for (const [posicao, nome] of referencia?.reference.colunas.entries() ?? []) {
    const origem = principal.getColuna(referencia?.colunas[posicao] ?? '')
    const destino = tabela.getColuna(nome)
    if (!origem || !destino) return []
    chave.push({ origem, destino })
  }
  return chave
}

function buscaGroupBy(layout: LayoutListagem, agrupador: Nivel, conexao: Conexao): ColunaVisao[] {
  return (layout.agrupadores ?? [])
    .filter(({ tabela }) => tabela === agrupador)
    .flatMap(({ tabela: nome, colunas }) => {
      const tabela = BaseDadosEntidade.get(nome, conexao)
      return colunas.flatMap((propriedade) => {
        const coluna = tabela.getColunaNomeVariavel(propriedade)
        return coluna ? [{ tabela, coluna }] : []
      })
    })
}

/** Each column once. */
export function acrescenta(colunas: Coluna[], coluna: Coluna | undefined): void {
  if (coluna && !colunas.includes(coluna)) colunas.push(coluna)
}
