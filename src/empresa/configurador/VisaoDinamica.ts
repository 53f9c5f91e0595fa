import type { Filtro } from '@/dados/db/BaseDadosFiltro'
import { ConfiguradorGrid } from './ConfiguradorGrid'
import { GridProcessadorExpressao, type LinhaProcessada } from './GridProcessadorExpressao'
import type { Nivel } from './layouts'
import { camposExpressoes, type DadosVisao, VisaoDinamicaDados } from './VisaoDinamicaDados'
import { type LinhaVisao, VisaoDinamicaSQL } from './VisaoDinamicaSQL'

/**
 * The rows of every list screen: one statement for a listing layout, a grouping level and a filter, ordered by the
 * fields that the rows show.
 *
 * A filter is a filter object, whose columns may be of referenced tables (`Cliente.Razao_Social`), or a record of
 * properties of the main table.
 */
export const VisaoDinamica = {
  /** With `isCargaTotal` the rows carry every column of every table, for screens that work with whole records. */
  async buscar<T = LinhaVisao>(
    entidade: string,
    filtro?: Filtro | object,
    agrupador?: Nivel,
    isCargaTotal = false,
  ): Promise<(T & LinhaProcessada)[]> {
    const monta = isCargaTotal ? VisaoDinamicaDados.montaVisaoCargaTotal : VisaoDinamicaDados.monta
    return VisaoDinamica.buscarDados<T>(entidade, filtro, agrupador, monta(entidade, agrupador, filtro))
  },

  /** Runs a description of the caller's, ordered and shown as the layout says. */
  async buscarDados<T = LinhaVisao>(
    entidade: string,
    filtro: Filtro | object | undefined,
    agrupador: Nivel,
    dados: DadosVisao,
  ): Promise<(T & LinhaProcessada)[]> {
    const ordem = camposExpressoes(ConfiguradorGrid.get(entidade).getExpressoes(agrupador))
    const linhas = await VisaoDinamicaSQL.buscar<T & LinhaProcessada>(dados, filtro, ordem)
    return GridProcessadorExpressao.processaAoLer(entidade, linhas, agrupador)
  },

  /** The rows alone, in the order given. */
  async buscarVisao<T = LinhaVisao>(dados: DadosVisao, filtro?: Filtro | object, ordem?: string[]): Promise<T[]> {
    return VisaoDinamicaSQL.buscar<T>(dados, filtro, ordem)
  },

  async totalRegistros(entidade: string, filtro?: Filtro | object, agrupador?: Nivel): Promise<number> {
    return VisaoDinamicaSQL.totalRegistros(VisaoDinamicaDados.monta(entidade, agrupador, filtro), filtro)
  },
}
