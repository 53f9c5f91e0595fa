/** A month with the number of visits in each day, and the visits of the day chosen. */
import { eachDayOfInterval, endOfMonth, setMonth, setYear, startOfMonth } from 'date-fns'
import { computed, shallowReactive } from 'vue'
import { Log } from '@/base/log/Log'
import { Loading } from '@/base/mensagem/Loading'
import { Data } from '@/base/utils/Data'
import { criaLista } from '@/componentes/lista/Lista'
import { Atividade, type AtividadeListada } from '@/modulos/atividade/Atividade'
import { relogio } from '@/plataforma/relogio'
import { AtividadeAceitacao } from './AtividadeAceitacao'
import { criaFiltroRepresentante } from './filtroRepresentante'
import { porDia } from './porDia'

export function AtividadeCalendario() {
  const filtro = criaFiltroRepresentante()
  const estado = shallowReactive({
    /** Always the first day: a step from the 31st would skip a short month. */
    mes: startOfMonth(relogio.agora()),
    dataSelecionadaEpoch: Data.removeHoraMinSeg().getTime(),
    diasComAtividades: porDia([]),
    exibeFiltro: filtro.isSupervisor,
  })
  const atividadesDia = criaLista<AtividadeListada>({ entidade: '' })
  let leituras = 0

  const listaDias = computed(() =>
    eachDayOfInterval({ start: estado.mes, end: endOfMonth(estado.mes) }).map((dia) => {
      const epoch = Data.removeHoraMinSeg(dia).getTime()
      const quantidadeAtividades = estado.diasComAtividades.get(epoch)?.length ?? 0
      return { data: dia.getDate(), dia: dia.getDay(), epoch, quantidadeAtividades }
    }),
  )

  async function carregaAtividadesPeriodo(): Promise<void> {
    const leitura = ++leituras
    Loading.exibeLoading('Buscando Atividades....')
    const lidas = await Atividade.buscaMes(estado.mes, filtro.idRepresentante).catch(Log.error)
    if (leitura !== leituras) return
    Loading.apagaLoading()
    estado.diasComAtividades = porDia(lidas ?? [])
    listaDia()
  }

  function listaDia() {
    const doDia = estado.diasComAtividades.get(estado.dataSelecionadaEpoch) ?? []
    atividadesDia.linhas = [...doDia].sort((a, b) => Number(a.dataPrevistaInicial) - Number(b.dataPrevistaInicial))
  }

  function exibeMes(mes: Date): Promise<void> {
    estado.mes = mes
    return carregaAtividadesPeriodo()
  }
  /** 0 is January. Beyond either end it comes round within the same year. */
  const mesAlterado = (mes: number) => exibeMes(setMonth(estado.mes, (mes + 12) % 12))
  const anoAlterado = (ano: number) => exibeMes(setYear(estado.mes, ano))

  return {
    estado,
    filtro,
    listaDias,
    atividadesDia,
    carregaAtividadesPeriodo,
    mesAlterado,
    anoAlterado,
    mesPrevious: () => mesAlterado(estado.mes.getMonth() - 1),
    mesNext: () => mesAlterado(estado.mes.getMonth() + 1),
    anoPrevious: () => anoAlterado(estado.mes.getFullYear() - 1),
    anoNext: () => anoAlterado(estado.mes.getFullYear() + 1),

    dataSelecionada(epoch: number) {
      estado.dataSelecionadaEpoch = epoch
      listaDia()
      atividadesDia.rolagem?.inicio()
    },

    aplicaFiltro(): Promise<void> {
      estado.exibeFiltro = false
      return carregaAtividadesPeriodo()
    },

    async registrarAtividade({ idAtividade }: AtividadeListada) {
      const registrada = await AtividadeAceitacao.registar(idAtividade)
      atividadesDia.rolagem?.fechaAcoes()
      if (registrada) await carregaAtividadesPeriodo()
    },
  }
}
