/** The period of a report, which the logged profile keeps from one opening to the next. */
import { shallowReactive } from 'vue'
import { Log } from '@/base/log/Log'
import { Sessao } from '@/base/sessao/Sessao'
import { leData } from '@/base/utils/Data'
import { type Intervalo, VornListFiltroMultiplo } from '@/componentes/periodo/VornListFiltroMultiplo'
import { Login } from '@/empresa/perfil/Login'

const { PERIODO_SELECIONE_OPCAO, PERIODO_7_ULTIMOS_DIAS, inicializa } = VornListFiltroMultiplo

/** The ending of the three profile fields in which a report keeps its own period. */
type Relatorio = '' | 'ContatosTelemarketing'

interface Periodo extends Intervalo {
  periodoSelecionado: number
}

/** `recarrega` runs once a new period is stored. */
export function criaPeriodoGuardado(relatorio: Relatorio, recarrega: () => Promise<void>) {
  const aplicado = shallowReactive(lePeriodo(relatorio))

  return {
    /** What the report shows; the panel works on a copy. */
    aplicado,

    inicializaFiltros(): void {
      Object.assign(aplicado, lePeriodo(relatorio))
    },

    async aplicaFiltro(
      dataInicial = aplicado.dataInicial,
      dataFinal = aplicado.dataFinal,
      periodoSelecionado = aplicado.periodoSelecionado,
    ): Promise<void> {
      const { perfil } = Sessao
      if (!perfil) return
      perfil[`filtroPeriodoSelecionado${relatorio}`] = periodoSelecionado
      perfil[`filtroPeriodoSelecionadoDataInicial${relatorio}`] = dataInicial
      perfil[`filtroPeriodoSelecionadoDataFinal${relatorio}`] = dataFinal
      try {
        await Login.savePerfil()
      } catch (erro) {
        Log.error(erro)
        return
      }
      Object.assign(aplicado, { periodoSelecionado, dataInicial, dataFinal })
      await recarrega()
    },
  }
}
export type PeriodoGuardado = ReturnType<typeof criaPeriodoGuardado>

/** A named period counts from today; only days chosen by hand come back as they were stored. */
function lePeriodo(relatorio: Relatorio): Periodo {
  const { perfil } = Sessao
  if (perfil?.isTipoDemonstracao()) return nomeado(PERIODO_SELECIONE_OPCAO)
  const periodo = nomeado(perfil?.[`filtroPeriodoSelecionado${relatorio}`] || PERIODO_7_ULTIMOS_DIAS)
  if (periodo.periodoSelecionado !== PERIODO_SELECIONE_OPCAO) return periodo
  return {
    ...periodo,
    dataInicial: leData(perfil?.[`filtroPeriodoSelecionadoDataInicial${relatorio}`]) ?? periodo.dataInicial,
    dataFinal: leData(perfil?.[`filtroPeriodoSelecionadoDataFinal${relatorio}`]) ?? periodo.dataFinal,
  }
}

function nomeado(periodoSelecionado: number): Periodo {
  return { periodoSelecionado, ...inicializa(periodoSelecionado) }
}
