import { BaseDados } from './BaseDados'
import type { Conexao } from './Conexao'
import type { Entidade } from './Entidade'

/** Makes, extends and drops the tables of entities. */
export const BaseDadosControleVersao = {
  async isPossuiTabela(nome: string, conexao?: Conexao): Promise<boolean> {
    const sql = "SELECT name FROM sqlite_master WHERE type = 'table' AND name = ?"
    return (await BaseDados.execute(sql, [nome], conexao)).length > 0
  },

  /** Fails when the table exists. */
  async createTable(entidade: Entidade, conexao?: Conexao): Promise<void> {
    const colunas = entidade.colunas.map(({ nome, tipo, pk, autoIncrement }) =>
      [nome, tipo, pk && autoIncrement && 'PRIMARY KEY AUTOINCREMENT', pk && 'NOT NULL'].filter(Boolean).join(' '),
    )
    const numerada = entidade.pk.some(({ autoIncrement }) => autoIncrement)
    if (entidade.pk.length && !numerada) colunas.push(`PRIMARY KEY (${entidade.getPkNome().join(', ')})`)
    await BaseDados.execute(`CREATE TABLE ${entidade.nome} (${colunas.join(', ')})`, [], conexao)
  },

  async addColumn(
    entidade: { nome: string },
    coluna: { nome: string; tipo?: string },
    conexao?: Conexao,
  ): Promise<void> {
    await BaseDados.execute(`ALTER TABLE ${entidade.nome} ADD COLUMN ${coluna.nome} ${coluna.tipo} NULL`, [], conexao)
  },

  async dropTable(entidade: { nome: string }, conexao?: Conexao): Promise<void> {
    await BaseDados.execute(`DROP TABLE ${entidade.nome}`, [], conexao)
  },

  /** The table's rows are lost. */
  async recreateTable(entidade: Entidade, conexao?: Conexao): Promise<void> {
    await BaseDadosControleVersao.dropTable(entidade, conexao)
    await BaseDadosControleVersao.createTable(entidade, conexao)
  },
}
