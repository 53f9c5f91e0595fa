import { Falha } from '@/base/utils/Falha'
import { ErroSQL, isLeitura, type Linha, type Resultado, type Valor } from '@/plataforma/sqlite'
import { BaseDadosEntidade } from './BaseDadosEntidade'
import type { Filtro } from './BaseDadosFiltro'
import { BaseDadosLocalStorage } from './BaseDadosLocalStorage'
import { Conexao } from './Conexao'
import { ConexaoConfiguracao } from './ConexaoConfiguracao'
import type { Entidade } from './Entidade'
import type { DadosDe, NomeEntidade, RegistroDe } from './Entidades'
import { buscaBanco } from './motor/Banco'
import { Fila } from './motor/Fila'
import type { Massa } from './motor/instrucoes'
import { leRegistros, montaFiltro, montaFiltroExclusao, recebeChave, valoresChave, valoresGravacao } from './registros'

let padrao: Conexao | undefined
ConexaoConfiguracao.addEventListner(() => {
  padrao = undefined
  // Once chosen, the other access mode holds for the rest of the run.
  if (!ConexaoConfiguracao.isModoAcessoSQL()) Object.assign(BaseDados, BaseDadosLocalStorage)
})

/**
 * The one door to the app's records: by entity name, with a record, a key or a filter, on a handle or without one.
 *
 * Without a handle everything goes to the current database file, each write on its own and at once. Writes on a handle
 * are queued and travel together: start many and await them at once, one after another is slow. A read on a handle takes
 * the queued writes along and sees them.
 *
 * Write through `emTransacao`, which takes everything back on any failure. A bare transaction handle knows only of failed
 * statements: after one nothing more runs on it and nothing of it is kept, but after any other failure, such as a refused
 * validation, `close` keeps what ran unless `rollback` came first. While a transaction writes, other writers of the same
 * file wait. Readers never wait: they see what it has written so far.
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
    if (!padrao) {
      const nome = ConexaoConfiguracao.getNomeConexao()
      if (!nome) throw new Falha('Não foi definido conexão')
      padrao = new Conexao(nome)
    }
    return padrao
  },

  async flushBash(conexao?: Conexao): Promise<void> {
    await conexao?.fila.descarrega()
  },

  /** The handle goes on in a new transaction. */
  commit(conexao: Conexao): Promise<void> {
    return conexao.fila.confirma()
  },

  /** Also forgets what is still queued. */
  rollback(conexao: Conexao): Promise<void> {
    return conexao.fila.desfaz()
  },

  /** Keeps what ran, unless a statement failed or it was rolled back; what is still queued is refused. */
  close(conexao: Conexao): Promise<void> {
    return conexao.fila.encerra()
  },

  async gravar<N extends NomeEntidade>(entidade: N, valores: DadosDe<N>, conexao?: Conexao): Promise<void> {
    const info = descritor(entidade, conexao)
    recebeChave(info, valores, await insere(info, valores, info.sql.insert, info.sql.insertMassa, conexao))
  },

  async gravarOuRegravar<N extends NomeEntidade>(entidade: N, valores: DadosDe<N>, conexao?: Conexao): Promise<void> {
    const info = descritor(entidade, conexao)
    const { insertOrUpdate, insertOrUpdateMassa } = info.sql
    recebeChave(info, valores, await insere(info, valores, insertOrUpdate, insertOrUpdateMassa, conexao))
  },

  /** Writes at once and for good, whatever becomes of the reading handle's transaction. */
  async gravarOuRegravarSemTransacao<N extends NomeEntidade>(
    entidade: N,
    valores: DadosDe<N>,
    conexaoLeitura?: Conexao,
  ): Promise<void> {
    const info = descritor(entidade, conexaoLeitura)
    const { name } = BaseDados.getConexao()
    // The caller's open transaction holds the file's write lock: a write outside of it would wait for ever.
    const dentro = conexaoLeitura?.name === name && conexaoLeitura.fila.isEscrevendo()
    const fila = dentro ? conexaoLeitura.fila : new Fila(name, false)
    recebeChave(
      info,
      valores,
      await fila.executa(info.sql.insertOrUpdate, valoresGravacao(info, valores), true, dentro),
    )
  },

  /** Tells whether a row had the key. */
  async regravar<N extends NomeEntidade>(entidade: N, valores: DadosDe<N>, conexao?: Conexao): Promise<boolean> {
    const info = descritor(entidade, conexao)
    const linha = [...valoresGravacao(info, valores), ...valoresChave(info, valores)]
    return (await escreve(info.sql.update, linha, conexao)).alteradas > 0
  },

  /** Tells whether a row had the key. */
  async excluir<N extends NomeEntidade>(entidade: N, valores: DadosDe<N>, conexao?: Conexao): Promise<boolean> {
    const info = descritor(entidade, conexao)
    return (await escreve(info.sql.delete, valoresChave(info, valores), conexao)).alteradas > 0
  },

  /** Without a filter, or with `{}`, every row goes. A key none of whose properties names a column is refused. */
  async excluirAll<N extends NomeEntidade>(
    entidade: N,
    filtro?: Filtro | DadosDe<N>,
    conexao?: Conexao,
  ): Promise<void> {
    const info = descritor(entidade, conexao)
    const condicao = montaFiltroExclusao(info, filtro)
    await escreve(info.sql.deleteAll + onde(condicao), condicao.getDados(), conexao)
  },

  async buscar<N extends NomeEntidade>(
    entidade: N,
    filtro?: Filtro | DadosDe<N>,
    conexao?: Conexao,
  ): Promise<RegistroDe<N>[]> {
    const info = descritor(entidade, conexao)
    return leRegistros(info, await le(info, info.sql.select, filtro, conexao)) as RegistroDe<N>[]
  },

  async buscarPrimeiro<N extends NomeEntidade>(
    entidade: N,
    filtro?: Filtro | DadosDe<N>,
    conexao?: Conexao,
  ): Promise<RegistroDe<N> | undefined> {
    return (await BaseDados.buscar(entidade, filtro, conexao))[0]
  },

  async isPossuiRegistro<N extends NomeEntidade>(
    entidade: N,
    filtro?: Filtro | DadosDe<N>,
    conexao?: Conexao,
  ): Promise<boolean> {
    const info = descritor(entidade, conexao)
    const { linhas } = await le(info, info.sql.count, filtro, conexao)
    return Number(linhas[0]?.[0]) > 0
  },

  /** Runs one statement at once, ahead of what is queued on the handle: `flushBash` first where the order matters. */
  async execute<T = Linha>(sql: string, valores: Valor[] = [], conexao?: Conexao): Promise<T[]> {
    const { colunas, linhas } = await BaseDados.consulta(sql, valores, conexao)
    return linhas.map((linha) => Object.fromEntries(colunas.map((coluna, i) => [coluna, linha[i]])) as T)
  },

  /** As `execute`, with each row as the list of its values: for who makes records of thousands of them. */
  async consulta(sql: string, valores: Valor[] = [], conexao?: Conexao): Promise<Resultado> {
    if (/^\s*(BEGIN|COMMIT|END|ROLLBACK|SAVEPOINT|RELEASE)\b/i.test(sql)) {
      throw new ErroSQL('Transações são abertas com criaConexaoTransacao.')
    }
    return (conexao?.fila ?? filaAvulsa()).executa(sql, valores, !isLeitura(sql))
  },

  /** Deletes a database file, by default the current one. */
  async deleteDB(nomeArquivo?: string): Promise<void> {
    await buscaBanco(nomeArquivo || BaseDados.getConexao().name).apaga()
  },
}

function descritor(entidade: string, conexao?: Conexao): Entidade {
  return BaseDadosEntidade.get(entidade, conexao ?? BaseDados.getConexao())
}

function insere(info: Entidade, valores: object, sql: string, massa: Massa, conexao?: Conexao): Promise<Resultado> {
  const linha = valoresGravacao(info, valores)
  // A row that waits for its number runs alone.
  const numerada = info.chaveNumerada >= 0 && linha[info.chaveNumerada] === null
  return escreve(sql, linha, conexao, numerada ? undefined : massa)
}

function escreve(sql: string, valores: Valor[], conexao?: Conexao, massa?: Massa): Promise<Resultado> {
  return conexao ? conexao.fila.enfileira(sql, valores, true, massa) : filaAvulsa().executa(sql, valores, true)
}

async function le(info: Entidade, sql: string, filtro?: object, conexao?: Conexao): Promise<Resultado> {
  const condicao = montaFiltro(info, filtro)
  const completo = sql + onde(condicao) + condicao.getSqlOrderBy() + condicao.getSqlLimit()
  return leAposFila(completo, condicao.getDados(), conexao)
}

/** A query that sees the writes queued on the handle; those asked for together share one message. */
export function leAposFila(sql: string, valores: Valor[], conexao?: Conexao): Promise<Resultado> {
  if (!conexao) return filaAvulsa().executa(sql, valores, false)
  const resultado = conexao.fila.enfileira(sql, valores, false)
  conexao.fila.descarrega().catch(() => {})
  return resultado
}

function onde(condicao: Filtro): string {
  return condicao.isPossuiFiltro() ? ` WHERE ${condicao.getSql()}` : ''
}

/** Whoever names no handle waits for nothing that others have queued. */
function filaAvulsa(): Fila {
  return new Fila(BaseDados.getConexao().name, false)
}
