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

  /**
   * Makes the table anew with its key and its rows, of which `colunas` names the present columns in lower case. A new key
   * column holds 0; of rows that the key no longer tells apart the last one stays.
   */
  async trocaChave(entidade: Entidade, colunas: string[], conexao: Conexao): Promise<void> {
    const antiga = `${entidade.nome}_antiga`
    const valores = entidade.colunas.map(({ nome, pk, autoIncrement }) => {
      const vazio = pk && !autoIncrement ? '0' : 'NULL'
      return colunas.includes(nome.toLowerCase()) ? `ifnull(${nome}, ${vazio})` : vazio
    })
    const nomes = entidade.colunas.map(({ nome }) => nome)
    await BaseDados.execute(`ALTER TABLE ${entidade.nome} RENAME TO ${antiga}`, [], conexao)
    await BaseDadosControleVersao.createTable(entidade, conexao)
    await BaseDados.execute(
      `INSERT OR REPLACE INTO ${entidade.nome} (${nomes.join(', ')}) SELECT ${valores.join(', ')} FROM ${antiga}`,
      [],
      conexao,
    )
    await BaseDadosControleVersao.dropTable({ nome: antiga }, conexao)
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
