/*
 * Lists the contacts of a period and lets a search narrow them. The list takes no arguments: each
 * load looks up `periodo.aplicado` and `estado.pesquisa`, so both must be set before
 * `lista.carrega()` is called. `loadContato`, which is also handed to the period, clears the
 * search first.
 */
import { shallowReactive } from 'vue'
import { criaConsulta } from '@/componentes/consulta/criaConsulta'
import type { ValorPesquisa } from '@/componentes/lista/pesquisa/VornListFiltroController'
import { NavegacaoRapida, type Pesquisa } from '@/empresa/configurador/NavegacaoRapida'
import { TelemarketingContato } from '@/modulos/telemarketing/TelemarketingContato'
import { criaPeriodoGuardado, type PeriodoGuardado } from './periodoGuardado'

/** The telemarketing contacts of all customers within a period. */
export function RelatorioContatosTelemarketingController() {
  /** The search that narrows the rows; the bar keeps its text when it ends. */
  const estado = shallowReactive<{ pesquisa?: Pesquisa }>({})
  // `periodo` is declared further down, which works as long as this function runs only after the
  // controller has been set up.
  const lista = criaConsulta(() => {
    const { dataInicial, dataFinal } = periodo.aplicado
    const filtro = estado.pesquisa && NavegacaoRapida.getFiltro(undefined, estado.pesquisa)
    return TelemarketingContato.buscaPeriodo(dataInicial, dataFinal, filtro)
  })
  const periodo: PeriodoGuardado = criaPeriodoGuardado('ContatosTelemarketing', loadContato)

  /** The whole period. */
  function loadContato(): Promise<void> {
    estado.pesquisa = undefined
    return lista.carrega()
  }

  return {
    estado,
    lista,
    periodo,
    loadContato,

    aoEntrar(): Promise<void> {
      // Must come first, since the load reads the period that is applied.
      periodo.inicializaFiltros()
      return loadContato()
    },

    pesquisar(pesquisa: ValorPesquisa): Promise<void> {
      estado.pesquisa = pesquisa as Pesquisa
      return lista.carrega()
    },
  }
}
