/** Decides which markers a customer carries: overdue titles, not billed for a while, blocked. */
import { subDays } from 'date-fns/subDays'
import { Log } from '@/base/log/Log'
import { Sessao } from '@/base/sessao/Sessao'
import { Data } from '@/base/utils/Data'
import { Parse } from '@/base/utils/Parse'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { relogio } from '@/plataforma/relogio'

export interface ConfiguracoesMarcadores {
  exibeMarcadorTituloAtraso: boolean
  exibeMarcadorSemFaturamento: boolean
  quantidadeDiasMarcadorSemFaturamento: number
}

/** What `loadMarcadores` writes on a customer's record. */
export interface Marcadores {
  exibeMarcadorTituloAtraso?: boolean
  exibeMarcadorSemFaturamento?: boolean
  marcadorClienteBloqueado?: boolean
}

export interface ClienteMarcavel extends Marcadores {
  idCliente?: number
  bloqueado?: boolean
}

const { EXIBE_MARCADOR_TITULO_ATRASADO, EXIBE_MARCADOR_SEM_FATURAMENTO, QTD_DIAS_MARCADOR_SEM_FATURAMENTO } =
  Configuracoes.constantes

/** Cut-off days, YYYY-MM-DD: fixed at their first use, so that all screens agree until the next synchronisation. */
let cacheDataTituloAtraso: string | undefined
let cacheDataSemFaturamento: string | undefined

export const ClienteMarcador = {
  /** When they can't be read, only blocked customers are marked. */
  async loadConfiguracoesMarcadores(): Promise<ConfiguracoesMarcadores> {
    const lidas = await Configuracoes.busca(
      'getExibeMarcadorTituloAtraso',
      'getExibeMarcadorSemFaturamento',
      'getQuantidadeDiasMarcadorSemFaturamento',
    ).catch(Log.error)
    const dias = Number.parseInt(String(lidas?.getQuantidadeDiasMarcadorSemFaturamento), 10)
    return {
      exibeMarcadorTituloAtraso:
        Parse.Number(lidas?.getExibeMarcadorTituloAtraso, true) === EXIBE_MARCADOR_TITULO_ATRASADO.SIM,
      exibeMarcadorSemFaturamento:
        Parse.Number(lidas?.getExibeMarcadorSemFaturamento, true) === EXIBE_MARCADOR_SEM_FATURAMENTO.SIM,
      quantidadeDiasMarcadorSemFaturamento: Number.isNaN(dias) ? QTD_DIAS_MARCADOR_SEM_FATURAMENTO.DEFAULT : dias,
    }
  },

  /**
   * Sets the three flags of all the records with one statement a marker at most. Never fails: a marker that can't be
   * read stays off.
   */
  async loadMarcadores(clientes: readonly ClienteMarcavel[], configuracoes: ConfiguracoesMarcadores): Promise<void> {
    if (!clientes.length) return
    const [emAtraso, faturados, bloqueados] = await Promise.all([
      configuracoes.exibeMarcadorTituloAtraso ? buscaEmAtraso(clientes) : undefined,
      configuracoes.exibeMarcadorSemFaturamento ? buscaFaturados(clientes, configuracoes) : undefined,
      buscaBloqueados(clientes),
    ])
    for (const cliente of clientes) {
      cliente.exibeMarcadorTituloAtraso = !!emAtraso?.has(cliente.idCliente)
      cliente.exibeMarcadorSemFaturamento = !!faturados && !faturados.has(cliente.idCliente)
      cliente.marcadorClienteBloqueado = cliente.bloqueado ?? !!bloqueados?.has(cliente.idCliente)
    }
  },

  clearCacheDatas(): void {
    cacheDataTituloAtraso = undefined
    cacheDataSemFaturamento = undefined
  },
}

// Another company counts other days.
Sessao.aoTrocar(ClienteMarcador.clearCacheDatas)

/** A title due today isn't overdue. */
function buscaEmAtraso(clientes: readonly ClienteMarcavel[]) {
  cacheDataTituloAtraso ??= diasAtras(0)
  return buscaIds(clientes, 'TitulosAbertos', 'Data_Vencimento < ?', cacheDataTituloAtraso)
}

/** An invoice of the cut-off day itself counts. */
function buscaFaturados(clientes: readonly ClienteMarcavel[], configuracoes: ConfiguracoesMarcadores) {
  cacheDataSemFaturamento ??= diasAtras(configuracoes.quantidadeDiasMarcadorSemFaturamento)
  return buscaIds(clientes, 'NotaFiscal', 'Data_Emissao > ?', cacheDataSemFaturamento)
}

/** Only for records that don't tell it themselves. */
function buscaBloqueados(clientes: readonly ClienteMarcavel[]) {
  const semValor = clientes.filter(({ bloqueado }) => bloqueado === undefined)
  const comColuna = BaseDadosEntidade.get('Cliente', BaseDados.getConexao()).isPossuiColuna('Bloqueado')
  return semValor.length && comColuna ? buscaIds(semValor, 'Cliente', 'Bloqueado = ?', 1) : undefined
}

/** Those of the customers that have a row under the condition; no value when that couldn't be read. */
async function buscaIds(
  clientes: readonly ClienteMarcavel[],
  tabela: 'TitulosAbertos' | 'NotaFiscal' | 'Cliente',
  condicao: string,
  valor: string | number,
): Promise<Set<unknown> | undefined> {
  try {
    const { linhas } = await BaseDados.consulta(
      `SELECT DISTINCT id_Cliente FROM ${tabela} WHERE id_Cliente IN (SELECT value FROM json_each(?)) AND ${condicao}`,
      [JSON.stringify(clientes.map(({ idCliente }) => idCliente)), valor],
    )
    return new Set(linhas.map(([id]) => id))
  } catch (erro) {
    Log.error(erro)
    return undefined
  }
}

function diasAtras(dias: number): string {
  return Data.formataISO(subDays(relogio.agora(), dias)).slice(0, 10)
}
