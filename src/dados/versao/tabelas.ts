import { aguardaTodos } from '@/base/utils/aguardaTodos'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosControleVersao } from '@/dados/db/BaseDadosControleVersao'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { Coluna } from '@/dados/db/Coluna'
import type { Conexao } from '@/dados/db/Conexao'
import type { DefinicaoColuna, DefinicaoEntidade } from '@/dados/db/Definicao'
import type { Entidade } from '@/dados/db/Entidade'
import { emTransacao } from '@/dados/db/emTransacao'
import { INDICES } from './indices'

/**
 * Tables into which the app itself writes, the representative's unsent work among them. They are never made anew: they
 * keep their key whatever the dictionary says, and a new key column is a plain one there.
 */
const DO_TELEFONE = new Set([
  ...['Pedido', 'ItemPedido', 'ItemPedidoGrade', 'ItemPedidoDesconto'],
  ...['PedidoDescontoAcrescimo', 'PedidoCondicaoPagamento'],
  ...['Cliente', 'ClienteContato', 'ClienteObservacao', 'ClienteLimiteCredito', 'ClienteRepresentante'],
  ...['Atividade', 'ControleFlex', 'RepresentantesSupervisionados', 'Perfil', 'Entidade', 'Configuracoes', 'Imagem'],
  ...['ConfiguradorMobileListagem', 'ConfiguradorMobileFormulario'],
])

/** Entities whose rows are only downloaded within those of another one. */
const VEM_COM: Record<string, string> = {
  ClienteContato: 'Cliente',
  ClienteLimiteCredito: 'Cliente',
  ClienteObservacao: 'Cliente',
  ContatoTelemarketingObservacaoNovo: 'ContatoTelemarketingNovo',
  ItemNotaFiscal: 'NotaFiscal',
  ItemPedidoDravik: 'PedidoDravik',
  RotaItem: 'Rota',
  SubgrupoProduto: 'GrupoProduto',
}

/** The columns of a table by their names in lower case: SQLite tells no case apart. */
type Tabela = Map<string, DefinicaoColuna>

interface TabelasCompletas {
  /** The definitions by which the app finds its rows: with the keys that the tables have. */
  entidades: DefinicaoEntidade[]
  /** Entities to be downloaded in full: their rows lack what a new key tells apart, or those of a new table. */
  paraBaixar: string[]
}

/**
 * Makes the tables and columns that the file lacks, whatever its dictionary says, and gives tables of the server's rows
 * their new key. Nothing else changes: a changed type stays as it was, and nothing is removed.
 */
export async function completaTabelas(entidades: DefinicaoEntidade[], conexao: Conexao): Promise<TabelasCompletas> {
  const tabelas = await buscaTabelas(conexao)
  const comandos: Promise<void>[] = []
  const paraBaixar: string[] = []
  const completas = entidades.map((recebida) => {
    const tabela = tabelas.get(minusculas(recebida.nome))
    const definicao = tabela && DO_TELEFONE.has(recebida.nome) ? comChaveDaTabela(recebida, tabela) : recebida
    const nova = criaTabela(definicao.colunas)
    const isOutraChave = tabela && chaveDe(tabela) !== chaveDe(nova)
    const origem = VEM_COM[recebida.nome] ?? recebida.nome
    // Of a table that the company takes back, no answer names what it has deleted since.
    const isNova = !BaseDadosEntidade.isPossuiEntidade(recebida.nome, conexao)
    if (isOutraChave || (isNova && tabelas.has(minusculas(origem)))) paraBaixar.push(recebida.nome, origem)
    if (!tabela) {
      comandos.push(BaseDadosControleVersao.createTable(BaseDadosEntidade.create(definicao), conexao))
      tabelas.set(minusculas(definicao.nome), nova)
    } else if (isOutraChave) {
      for (const [nome, coluna] of tabela) if (!nova.has(nome)) nova.set(nome, { ...coluna, pk: false })
      const entidade = BaseDadosEntidade.create({ ...definicao, colunas: [...nova.values()] })
      comandos.push(BaseDadosControleVersao.trocaChave(entidade, [...tabela.keys()], conexao))
      tabelas.set(minusculas(definicao.nome), nova)
    } else {
      for (const [nome, coluna] of nova) {
        if (tabela.has(nome)) continue
        comandos.push(BaseDadosControleVersao.addColumn(definicao, coluna, conexao))
        tabela.set(nome, coluna)
      }
    }
    return definicao
  })
  await aguardaTodos(comandos)
  return { entidades: completas, paraBaixar: paraBaixar.filter((nome) => nome === 'Cliente' || !DO_TELEFONE.has(nome)) }
}

function comChaveDaTabela(definicao: DefinicaoEntidade, tabela: Tabela): DefinicaoEntidade {
  const recebidas = criaTabela(definicao.colunas)
  const colunas = (definicao.colunas ?? []).map((coluna) => {
    const { pk = false, autoIncrement = false } = tabela.get(minusculas(coluna.nome)) ?? {}
    // A number that the table gives it gives whatever the dictionary says; one without can still learn it.
    const isIgual = (coluna.pk === true) === pk && (!autoIncrement || coluna.autoIncrement === true)
    return isIgual ? coluna : { ...coluna, pk, autoIncrement }
  })
  const retiradas = [...tabela].flatMap(([nome, coluna]) => (coluna.pk && !recebidas.has(nome) ? coluna : []))
  return { ...definicao, colunas: [...colunas, ...retiradas] }
}

/** The same for the same key columns in any order. One that the database numbers is the key by itself. */
function chaveDe(tabela: Tabela): string {
  const chave = [...tabela].filter(([, { pk }]) => pk === true)
  const numerada = chave.filter(([, { autoIncrement }]) => autoIncrement === true)
  return (numerada.length ? numerada : chave)
    .map(([nome]) => nome)
    .sort()
    .join()
}

function criaTabela(colunas: DefinicaoColuna[] = []): Tabela {
  return new Map(colunas.map((coluna) => [minusculas(coluna.nome), coluna]))
}

/** Makes the missing indexes for the app's own look-ups and for the references by which lists join their tables. */
export async function criaIndices(definicoes: DefinicaoEntidade[]): Promise<void> {
  const entidades = new Map(definicoes.map((definicao) => [definicao.nome, BaseDadosEntidade.create(definicao)]))
  const indices = new Map<string, string>()
  const indexa = (entidade: Entidade | undefined, colunas: (Coluna | undefined)[]) => {
    if (!entidade || !colunas.every((coluna) => coluna !== undefined) || comecaChave(entidade, colunas)) return
    const nomes = colunas.map(({ nome }) => nome)
    indices.set(minusculas(`indice_${[entidade.nome, ...nomes].join('_')}`), `${entidade.nome} (${nomes.join(', ')})`)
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
  for (const { name } of linhas) indices.delete(minusculas(name))
  // Together: on its own each would wait for the disk.
  await emTransacao((conexao) =>
    aguardaTodos([...indices].map(([nome, alvo]) => BaseDados.execute(`CREATE INDEX ${nome} ON ${alvo}`, [], conexao))),
  )
}

/** Whether the table's key already leads to the rows, in whatever order it names its columns. */
function comecaChave(entidade: Entidade, colunas: Coluna[]): boolean {
  return entidade.pk.slice(0, colunas.length).every((chave) => colunas.includes(chave)) && entidade.pk.length > 0
}

async function buscaTabelas(conexao: Conexao): Promise<Map<string, Tabela>> {
  const linhas = await BaseDados.execute<{ tabela: string; nome: string; tipo: string; pk: number; numerada: number }>(
    "SELECT t.name AS tabela, c.name AS nome, c.type AS tipo, c.pk AS pk, t.sql LIKE '%AUTOINCREMENT%' AS numerada " +
      "FROM sqlite_master t JOIN pragma_table_info(t.name) c WHERE t.type = 'table'",
    [],
    conexao,
  )
  const tabelas = new Map<string, Tabela>()
  for (const { tabela, nome, tipo, pk, numerada } of linhas) {
    const colunas = tabelas.get(minusculas(tabela)) ?? new Map()
    const coluna = { nome, tipo, pk: pk > 0, autoIncrement: pk > 0 && numerada > 0 }
    tabelas.set(minusculas(tabela), colunas.set(minusculas(nome), coluna))
  }
  return tabelas
}

function minusculas(nome = ''): string {
  return nome.toLowerCase()
}
