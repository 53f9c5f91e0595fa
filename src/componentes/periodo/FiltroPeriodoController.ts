/** What the period panel holds until the user applies it: a copy, so that the screen behind keeps its own. */
import { reactive } from 'vue'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { type Intervalo, type Periodo, VornListFiltroMultiplo } from './VornListFiltroMultiplo'

export interface FiltroPeriodo extends Partial<Intervalo> {
  periodoSelecionado?: number
}

export function FiltroPeriodoController() {
  const estado = reactive<Partial<Intervalo> & { periodo?: Periodo }>({})

  return {
    estado,

    recebe({ periodoSelecionado, dataInicial, dataFinal }: FiltroPeriodo) {
      Object.assign(estado, {
        periodo: VornListFiltroMultiplo.buscaPeriodo(periodoSelecionado),
        dataInicial,
        dataFinal,
      })
    },

    escolhePeriodo(valor: number) {
      const { dataInicial, dataFinal } = VornListFiltroMultiplo.inicializa(valor)
      Object.assign(estado, { periodo: VornListFiltroMultiplo.buscaPeriodo(valor), dataInicial, dataFinal })
    },

    /** A day chosen by hand takes the place of the named period. */
    escolheData(campo: keyof Intervalo, dia: Date) {
      const novo: Partial<Intervalo> = { ...estado, [campo]: dia }
      if (novo.dataInicial && novo.dataFinal && novo.dataInicial > novo.dataFinal) {
        void Mensagem.alerta(
          campo === 'dataInicial'
            ? 'A data inicial não pode ser superior a data final!'
            : 'A data final não pode ser inferior a data inicial!',
        )
        return
      }
      estado[campo] = dia
      estado.periodo = VornListFiltroMultiplo.buscaPeriodo(VornListFiltroMultiplo.PERIODO_SELECIONE_OPCAO)
    },
  }
}
