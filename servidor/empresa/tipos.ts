/** Shapes that the demonstration company shares with the server around it. */
import type { NomeCenario } from './cenarios'
import type { ValoresConfiguracoes } from './configuracoes'

export type Valor = string | number | boolean | null

/**
 * One row as the download carries it: property names in camelCase (`idCliente`), dates without a zone
 * (`2026-03-10T14:25:40`), child rows in arrays that bear the child entity's name (`ClienteContato`).
 */
export interface Registro {
  [propriedade: string]: Valor | Registro[] | undefined
}

export interface Coluna {
  nome: string
  tipo: string
  pk: boolean
  autoIncrement: boolean
}

export interface ChaveEstrangeira {
  colunas: string[]
  reference: { tabela: string; colunas: string[] }
}

export interface Entidade {
  nome: string
  colunas: Coluna[]
  foreignKey: ChaveEstrangeira[]
}

/** The answer of `dicionario/estrutura`. */
export interface Dicionario {
  entidades: Entidade[]
}

export interface Usuario {
  usuario: string
  senha: string
  nome: string
  /** 1 representative, 2 supervisor */
  tipo: 1 | 2
  idRepresentante: number
  /** The representatives under him; a user of type 2 receives their rows with his own. */
  supervisionados: number[]
}

export interface Imagem {
  entidade: 'Produto' | 'Combinacao'
  /** Key values by property name, as the image list of the protocol carries them. */
  chave: Record<string, number>
  /** Running number over all pictures, ascending. */
  sequencia: number
  /** File name for the picture's address; `arquivoImagem` draws it. */
  nome: string
}

export interface OpcoesEmpresa<C extends string = never> {
  /** By which its users name it. */
  contexto?: string
  semente?: number
  /** The day on which the company "is"; every date is relative to it. */
  hoje?: Date
  /** Customers of the demonstration representative; his colleagues have a few besides. */
  clientes?: number
  produtos?: number
  /** Least number of product prices (quantity ranges included). */
  precos?: number
  /** Which of its sets of settings the company works by. */
  cenario?: NomeCenario
  /** Settings to hold another value than that of the set; null leaves the setting out. */
  configuracoes?: ValoresConfiguracoes<C>
}

export interface Empresa {
  readonly contexto: string
  readonly nome: string
  readonly dicionario: Dicionario
  readonly usuarios: Usuario[]
  /**
   * Rows of an entity in download order. With a representative: only what he receives (his customers, his
   * invoices …); entities common to all answer in full. An unknown name answers an empty list.
   */
  linhas(entidade: string, idRepresentante?: number): readonly Registro[]
  /** As `linhas`, only what `grava` changed at or after that moment. */
  alteradas(entidade: string, idRepresentante: number, desde: Date): readonly Registro[]
  /** Keys deleted since that moment and not there again. */
  excluidas(entidade: string, idRepresentante: number, desde: Date): readonly Registro[]
  /** Inserts the row, or replaces the one with the same primary key. */
  grava(entidade: string, registro: Registro, quando: Date): void
  exclui(entidade: string, chave: Registro, quando: Date): void
  busca(entidade: string, chave: Registro): Registro | undefined
  /** Next free number of an entity with one numeric key. */
  proximoId(entidade: string): number
  readonly imagens: readonly Imagem[]
  /** The PNG of a picture's `nome`, drawn when asked for. */
  arquivoImagem(nome: string): Uint8Array | undefined
  /** The company's logo, a PNG. */
  logo(): Uint8Array
}
