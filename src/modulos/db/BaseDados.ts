import { type Arquivo, ErroSQL, type Linha, type Resultado, sqlite, type Valor } from '@/plataforma/sqlite'
import { BaseDadosEntidade } from './BaseDadosEntidade'
import { BaseDadosFiltro, Filtro, FiltroCondicao } from './BaseDadosFiltro'
import { BaseDadosFormatValue } from './BaseDadosFormatValue'
import { Conexao } from './Conexao'
import { ConexaoConfiguracao } from './ConexaoConfiguracao'
import type { Entidade } from './Entidade'

/** A row as an object, by the names of its entity's properties. */
export type Registro = Record<string, unknown>
/** Properties and the values that they must equal; one that names no column asks for every row. */
export type Chave = object

let padrao: Conexao | undefined
ConexaoConfiguracao.addEventListner(() => {
  padrao = undefined
})
const arquivos = new Map<string, Promise<Arquivo>>()
const abertas = new WeakSet<Conexao>()

/**
 * The one door to the app's records: by entity name, with a record, a key or a filter, on a handle or without one.
 *
 * Without a handle everything goes to the current database file, each write on its own. Writes on a handle are queued
 * and travel together: start many and await them at once, one after another costs 100 ms each.
 */
export const BaseDados = {
  criaConexao(nomeArquivo: string): Conexao {
    return new Conexao(nomeArquivo)
  },

  /** A handle on the current file whose writes hold from `commit` on; its owner ends it with `close`. */
  async criaConexaoTransacao(): Promise<Conexao> {
    return new Conexao(BaseDados.getConexao().name, true)
  },

  /** The default handle on the current file. */
  getConexao(): Conexao {
    const nome = ConexaoConfiguracao.getNomeConexao()
    if (!nome) throw new Error('Não foi definido conexão')
    padrao ??= new Conexao(nome)
    return padrao
  },

  async flushBash(_conexao?: Conexao): Promise<void> {},

  async commit(conexao: Conexao): Promise<void> {
    if (abertas.delete(conexao)) await executa(conexao, 'COMMIT')
  },

  async rollback(conexao: Conexao): Promise<void> {
    if (abertas.delete(conexao)) await executa(conexao, 'ROLLBACK')
  },

  async close(conexao: Conexao): Promise<void> {
    await BaseDados.commit(conexao)
  },

  async gravar(entidade: string, valores: object, conexao?: Conexao): Promise<void> {
    const info = descritor(entidade, conexao)
    const resultado = await escreve(conexao, info.sql.insert, valoresGravacao(info, valores))
    recebeChave(info, valores, resultado)
  },

  async gravarOuRegravar(entidade: string, valores: object, conexao?: Conexao): Promise<void> {
    const info = descritor(entidade, conexao)
    const resultado = await escreve(conexao, info.sql.insertOrUpdate, valoresGravacao(info, valores))
    recebeChave(info, valores, resultado)
  },

  /** Writes at once and for good, whatever becomes of the reading handle's transaction. */
  async gravarOuRegravarSemTransacao(entidade: string, valores: object, _conexaoLeitura?: Conexao): Promise<void> {
    await BaseDados.gravarOuRegravar(entidade, valores)
  },

  async regravar(entidade: string, valores: object, conexao?: Conexao): Promise<void> {
    const info = descritor(entidade, conexao)
    await escreve(conexao, info.sql.update, [...valoresGravacao(info, valores), ...valoresChave(info, valores)])
  },

  async excluir(entidade: string, valores: object, conexao?: Conexao): Promise<void> {
    const info = descritor(entidade, conexao)
    await escreve(conexao, info.sql.delete, valoresChave(info, valores))
  },

  /** Without a filter, or with a key that names no column, every row goes. */
  async excluirAll(entidade: string, filtro?: Filtro | Chave, conexao?: Conexao): Promise<void> {
    const info = descritor(entidade, conexao)
    const condicao = montaFiltro(info, filtro)
    const onde = condicao?.isPossuiFiltro() ? ` WHERE ${condicao.getSql()}` : ''
    await escreve(conexao, info.sql.deleteAll + onde, condicao?.getDados() ?? [])
  },

  async buscar<T = Registro>(entidade: string, filtro?: Filtro | Chave, conexao?: Conexao): Promise<T[]> {
    const info = descritor(entidade, conexao)
    return le(info, info.sql.select, filtro, conexao) as Promise<T[]>
  },

  async buscarPrimeiro<T = Registro>(
    entidade: string,
    filtro?: Filtro | Chave,
    conexao?: Conexao,
  ): Promise<T | undefined> {
    return (await BaseDados.buscar<T>(entidade, filtro, conexao))[0]
  },

  async isPossuiRegistro(entidade: string, filtro?: Filtro | Chave, conexao?: Conexao): Promise<boolean> {
    const info = descritor(entidade, conexao)
    const [total] = await le(info, info.sql.count, filtro, conexao)
    return Number(total?.count) > 0
  },

  /** Runs one statement at once, ahead of what is queued on the handle: `flushBash` first where the order matters. */
  async execute<T = Linha>(sql: string, valores: Valor[] = [], conexao?: Conexao): Promise<T[]> {
    const { colunas, linhas } = await escreve(conexao, sql, valores)
    return linhas.map((linha) => Object.fromEntries(colunas.map((coluna, i) => [coluna, linha[i]])) as T)
  },

  async deleteDB(nomeArquivo?: string): Promise<void> {
    const nome = nomeArquivo || BaseDados.getConexao().name
    arquivos.delete(nome)
    await sqlite.apaga(nome)
  },
}

function descritor(entidade: string, conexao?: Conexao): Entidade {
  return BaseDadosEntidade.get(entidade, conexao ?? BaseDados.getConexao())
}

async function executa(conexao: Conexao, sql: string, valores: Valor[] = []): Promise<Resultado> {
  let arquivo = arquivos.get(conexao.name)
  if (!arquivo) {
    arquivo = sqlite.abre(conexao.name)
    arquivos.set(conexao.name, arquivo)
  }
  const [resultado] = await (await arquivo).lote([{ sql, valores }])
  if (!resultado || resultado instanceof ErroSQL) throw resultado
  return resultado
}

async function escreve(conexao: Conexao | undefined, sql: string, valores: Valor[]): Promise<Resultado> {
  const alvo = conexao ?? BaseDados.getConexao()
  if (alvo.transacional && !abertas.has(alvo)) {
    abertas.add(alvo)
    await executa(alvo, 'BEGIN')
  }
  return executa(alvo, sql, valores)
}

async function le(info: Entidade, sql: string, filtro: object | undefined, conexao?: Conexao): Promise<Registro[]> {
  const condicao = montaFiltro(info, filtro)
  const onde = condicao?.isPossuiFiltro() ? ` WHERE ${condicao.getSql()}` : ''
  const fim = condicao ? condicao.getSqlOrderBy() + condicao.getSqlLimit() : ''
  const resultado = await executa(conexao ?? BaseDados.getConexao(), sql + onde + fim, condicao?.getDados())
  return resultado.linhas.map((linha) => {
    const registro: Registro = {}
    resultado.colunas.forEach((nome, i) => {
      const coluna = info.getColuna(nome)
      if (/count/i.test(nome)) registro.count = linha[i]
      else if (coluna) registro[coluna.variavel] = BaseDadosFormatValue.format(coluna, linha[i])
    })
    return registro
  })
}

function montaFiltro(info: Entidade, filtro: object | undefined): Filtro | undefined {
  if (!filtro || filtro instanceof Filtro) return filtro
  const condicao = BaseDadosFiltro.create()
  for (const [variavel, valor] of Object.entries(filtro)) {
    const coluna = info.getColunaNomeVariavel(variavel)
    if (!coluna) continue
    const semValor = valor === undefined || valor === null
    condicao.addFiltro(
      coluna.nome,
      FiltroCondicao.IGUAL,
      semValor ? undefined : BaseDadosFormatValue.unformat(coluna, valor),
    )
  }
  return condicao
}

function valoresGravacao(info: Entidade, valores: object): Valor[] {
  return info.colunas.map((coluna) => {
    if (coluna.nome === 'Data_Ultima_Alteracao') return BaseDadosFormatValue.unformat(coluna, new Date())
    const valor = (valores as Registro)[coluna.variavel]
    return coluna.autoIncrement && valor === 0 ? null : BaseDadosFormatValue.unformat(coluna, valor)
  })
}

function valoresChave(info: Entidade, valores: object): Valor[] {
  return info.pk.map((coluna) => BaseDadosFormatValue.unformat(coluna, (valores as Registro)[coluna.variavel]))
}

function recebeChave(info: Entidade, valores: object, { idInserido }: Resultado): void {
  const chave = info.pk[0]
  if (chave?.autoIncrement && idInserido) (valores as Registro)[chave.variavel] = idInserido
}
