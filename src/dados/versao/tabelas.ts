import { aguardaTodos } from '@/base/utils/aguardaTodos'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosControleVersao } from '@/dados/db/BaseDadosControleVersao'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { Coluna } from '@/dados/db/Coluna'
import type { Conexao } from '@/dados/db/Conexao'
import type { DefinicaoEntidade } from '@/dados/db/Definicao'
import type { Entidade } from '@/dados/db/Entidade'
import { emTransacao } from '@/dados/db/emTransacao'
import { INDICES } from './indices'

/**
 * Makes the tables and columns that the file lacks, whatever its dictionary says. Nothing else changes: a new key column
 * isn't added, a changed type stays as it was, and nothing is removed.
 */
export async function completaTabelas(entidades: DefinicaoEntidade[], conexao: Conexao): Promise<void> {
  const tabelas = await buscaTabelas(conexao)
  const comandos: Promise<void>[] = []
  for (const definicao of entidades) {
    const entidade = BaseDadosEntidade.create(definicao)
    const colunas = tabelas.get(minusculas(entidade.nome))
    if (!colunas) {
      comandos.push(BaseDadosControleVersao.createTable(entidade, conexao))
      tabelas.set(minusculas(entidade.nome), new Set(entidade.colunas.map(({ nome }) => minusculas(nome))))
      continue
    }
    for (const coluna of entidade.colunas) {
      if (coluna.pk || colunas.has(minusculas(coluna.nome))) continue
      comandos.push(BaseDadosControleVersao.addColumn(entidade, coluna, conexao))
      colunas.add(minusculas(coluna.nome))
    }
  }
  await aguardaTodos(comandos)
}

/** Makes the missing indexes for the app's own look-ups and for the references by which lists join their tables. */
export async function criaIndices(definicoes: DefinicaoEntidade[]): Promise<void> {
  const entidades = new Map(definicoes.map((definicao) => [definicao.nome, BaseDadosEntidade.create(definicao)]))
  const indices = new Map<string, string>()
  const indexa = (entidade: Entidade | undefined, colunas: (Coluna | undefined)[]) => {
    if (!entidade || !colunas.every((coluna) => coluna !== undefined) || comecaChave(entidade, colunas)) return
    const nomes = colunas.map(({ nome }) => nome)
    indices.set(`indice_${[entidade.nome, ...nomes].join('_')}`, `${entidade.nome} (${nomes.join(', ')})`)
  }
  for (const entidade of entidades.values()) {
    for (const propriedades of INDICES[entidade.nome] ?? []) {
      indexa(
        entidade,
        propriedades.map((propriedade) => entidade.getColunaNomeVariavel(propriedade)),
      )
    }
    for (const { reference } of entidade.foreignKey ?? []) {
      const referida = entidades.get(reference.tabela)
      indexa(
        referida,
        reference.colunas.map((coluna) => referida?.getColuna(coluna)),
      )
    }
  }
  const linhas = await BaseDados.execute<{ name: string }>("SELECT name FROM sqlite_master WHERE type = 'index'")
  for (const { name } of linhas) indices.delete(name)
  // Together: on its own each would wait for the disk.
  await emTransacao((conexao) =>
    aguardaTodos([...indices].map(([nome, alvo]) => BaseDados.execute(`CREATE INDEX ${nome} ON ${alvo}`, [], conexao))),
  )
}

/** Whether the table's key already leads to the rows, in whatever order it names its columns. */
function comecaChave(entidade: Entidade, colunas: Coluna[]): boolean {
  return entidade.pk.slice(0, colunas.length).every((chave) => colunas.includes(chave)) && entidade.pk.length > 0
}

/** Names of tables and columns in lower case: SQLite tells no case apart. */
async function buscaTabelas(conexao: Conexao): Promise<Map<string, Set<string>>> {
  const linhas = await BaseDados.execute<{ tabela: string; coluna: string }>(
    'SELECT t.name AS tabela, c.name AS coluna FROM sqlite_master t JOIN pragma_table_info(t.name) c ' +
      "WHERE t.type = 'table'",
    [],
    conexao,
  )
  const tabelas = new Map<string, Set<string>>()
  for (const { tabela, coluna } of linhas) {
    const colunas = tabelas.get(minusculas(tabela)) ?? new Set()
    tabelas.set(minusculas(tabela), colunas.add(minusculas(coluna)))
  }
  return tabelas
}

function minusculas(nome = ''): string {
  return nome.toLowerCase()
}
