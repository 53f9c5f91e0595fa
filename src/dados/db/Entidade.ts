import { Coluna } from './Coluna'
import type { DefinicaoChaveEstrangeira, DefinicaoEntidade } from './Definicao'
import type { Massa } from './motor/instrucoes'

/** Descriptor of an entity's table: its columns, keys and ready statements. Never changed once built. */
export class Entidade {
  readonly nome: string
  readonly colunas: readonly Coluna[]
  readonly foreignKey: readonly DefinicaoChaveEstrangeira[] | undefined
  readonly pk: readonly Coluna[]
  /** Place of the key column that the database numbers; -1 when there is none. */
  readonly chaveNumerada: number
  readonly sql: {
    readonly insert: string
    readonly insertOrUpdate: string
    /** The two inserts for many rows at once. */
    readonly insertMassa: Massa
    readonly insertOrUpdateMassa: Massa
    readonly update: string
    readonly delete: string
    readonly deleteAll: string
    readonly select: string
    readonly count: string
  }
  private readonly porNome = new Map<string, Coluna>()
  private readonly porVariavel = new Map<string, Coluna>()

  /** Without a definition: the empty descriptor, whose statements the database refuses. */
  constructor(definicao?: DefinicaoEntidade) {
    this.nome = definicao?.nome ?? ''
    this.foreignKey = definicao?.foreignKey ?? undefined
    const estrangeiras = new Set(definicao?.foreignKey?.flatMap((chave) => chave.colunas))
    this.colunas = (definicao?.colunas ?? []).map((coluna) => new Coluna(coluna, estrangeiras.has(coluna.nome)))
    this.pk = this.colunas.filter((coluna) => coluna.pk)
    this.chaveNumerada = this.pk[0]?.autoIncrement ? this.colunas.indexOf(this.pk[0]) : -1
    for (const coluna of this.colunas) {
      const nome = coluna.nome.toLowerCase()
      if (!this.porNome.has(nome)) this.porNome.set(nome, coluna)
      if (!this.porVariavel.has(coluna.variavel)) this.porVariavel.set(coluna.variavel, coluna)
    }
    this.sql = montaSql(this.nome, this.colunas, this.pk)
    // Frozen: a page may hold records that point here, and nothing should watch their descriptor.
    Object.freeze(this)
  }

  getPk(): readonly Coluna[] {
    return this.pk
  }

  getPkNome(): string[] {
    return this.pk.map((coluna) => coluna.nome)
  }

  getColunas(): readonly Coluna[] {
    return this.colunas
  }

  /** Letter case doesn't matter. */
  getColuna(nome: string): Coluna | undefined {
    return this.porNome.get(nome.toLowerCase())
  }

  getColunaNomeVariavel(variavel: string): Coluna | undefined {
    return this.porVariavel.get(variavel)
  }

  isPossuiColuna(nome: string): boolean {
    return this.getColuna(nome) !== undefined
  }

  getForeignKey(tabela: string): DefinicaoChaveEstrangeira | undefined {
    return this.foreignKey?.find((chave) => chave.reference.tabela === tabela)
  }

  /** `ItemInstrucao` gives `itemInstrucao`. */
  getNomeFormatado(): string {
    return this.nome.charAt(0).toLowerCase() + this.nome.slice(1)
  }

  /** The key's values joined by "_". */
  formataPk(valores: object): string {
    return this.pk.map((coluna) => (valores as Record<string, unknown>)[coluna.variavel] ?? '').join('_')
  }
}

function montaSql(nome: string, colunas: readonly Coluna[], pk: readonly Coluna[]): Entidade['sql'] {
  const nomes = colunas.map((coluna) => coluna.nome).join(', ')
  const valores = colunas.map(() => '?').join(', ')
  const massa = `(${nomes}) SELECT ${colunas.map((_, i) => `value->>${i}`).join(', ')} FROM json_each(?)`
  const chave = pk.map((coluna) => `${coluna.nome} = ?`).join(' AND ')
  return {
    insert: `INSERT INTO ${nome} (${nomes}) VALUES (${valores})`,
    insertOrUpdate: `INSERT OR REPLACE INTO ${nome} (${nomes}) VALUES (${valores})`,
    insertMassa: { tabela: nome, sql: `INSERT INTO ${nome} ${massa}` },
    insertOrUpdateMassa: { tabela: nome, sql: `INSERT OR REPLACE INTO ${nome} ${massa}` },
    update: `UPDATE ${nome} SET ${colunas.map((coluna) => `${coluna.nome} = ?`).join(', ')} WHERE ${chave}`,
    delete: `DELETE FROM ${nome} WHERE ${chave}`,
    deleteAll: `DELETE FROM ${nome}`,
    select: `SELECT ${nomes} FROM ${nome}`,
    count: `SELECT COUNT(*) FROM ${nome}`,
  }
}
