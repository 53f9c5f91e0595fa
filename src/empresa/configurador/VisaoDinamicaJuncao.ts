import { BaseDados } from '@/dados/db/BaseDados'

import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { Filtro } from '@/dados/db/BaseDadosFiltro'
import type { Coluna } from '@/dados/db/Coluna'
import type { Conexao } from '@/dados/db/Conexao'
import type { Entidade } from '@/dados/db/Entidade'
import type { Nivel } from './layouts'
import type { TipoJuncao } from './TipoJuncao'
import { acrescenta, type DadosVisao, VisaoDinamicaDados } from './VisaoDinamicaDados'

/** Builds query descriptions whose joins no layout expresses: other keys, INNER joins, one table twice. */
export const VisaoDinamicaJuncao = {
  /** Starts with every column of the table. */
  create(nomeTabelaConsulta: string, conexao = BaseDados.getConexao()): ConstrutorJuncao {
    const tabela = BaseDadosEntidade.get(nomeTabelaConsulta, conexao)
    return new ConstrutorJuncao({ tabela, colunas: [...tabela.getColunas()], juncao: [] }, conexao)
  },

  /** Goes on with the description given and completes the columns of its main table. */
  createJuncao(dados: DadosVisao, conexao = BaseDados.getConexao()): ConstrutorJuncao {
    for (const coluna of dados.tabela.getColunas()) acrescenta(dados.colunas, coluna)
    return new ConstrutorJuncao(dados, conexao)
  },
}

export class ConstrutorJuncao {
  constructor(
    private dados: DadosVisao,
    private readonly conexao: Conexao,
  ) {}

  /** A key is a column that both tables have, or the main table's column and the joined one's. */
  addJuncao(tipo: TipoJuncao, tabela: string, chaves: (string | [string, string])[], aliasJuncao?: string): this {
    const juntada = BaseDadosEntidade.get(tabela, this.conexao)
    const chave = chaves.map((nomes) => {
      const [origem, destino] = typeof nomes === 'string' ? [nomes, nomes] : nomes
      return { origem: buscaColuna(this.dados.tabela, origem), destino: buscaColuna(juntada, destino) }
    })
    this.dados.juncao.push({ tipo, tabela: juntada, alias: aliasJuncao, chave, colunas: [] })
    return this
  }

  /** Adds a property of the table joined last; an unknown one adds nothing. */
  addJuncaoColuna(campo: string): this {
    const juncao = this.dados.juncao.at(-1)
    if (!juncao) throw new Error(`Nenhuma junção para a coluna ${campo}`)
    acrescenta(juncao.colunas, juncao.tabela.getColunaNomeVariavel(campo))
    return this
  }

  /** One row for each value of the main table's column; a grouping that stands already is kept. */
  addGroupBy(chave: string): this {
    const { tabela } = this.dados
    this.dados.groupBy ??= [{ tabela, coluna: buscaColuna(tabela, chave) }]
    return this
  }

  /** Replaces what was built by the layout's own description: comes first. */
  addAgrupador(nomeEntidade: string, agrupador?: Nivel, filtro?: Filtro | object, isCargaTotal = false): this {
    const monta = isCargaTotal ? VisaoDinamicaDados.montaVisaoCargaTotal : VisaoDinamicaDados.monta
    this.dados = monta(nomeEntidade, agrupador, filtro, this.conexao)
    return this
  }

  addAgrupadorCargaTotal(nomeEntidade: string, agrupador?: Nivel, filtro?: Filtro | object): this {
    return this.addAgrupador(nomeEntidade, agrupador, filtro, true)
  }

  getDados(): DadosVisao {
    return this.dados
  }
}

function buscaColuna(tabela: Entidade, nome: string): Coluna {
  const coluna = tabela.getColuna(nome)
  if (!coluna) throw new Error(`Coluna desconhecida: ${tabela.nome}.${nome}`)
  return coluna
}
