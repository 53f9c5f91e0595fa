/** The visits of a period under the headings of their days, of which one at a time is open. */
import { endOfWeek, startOfWeek } from 'date-fns'
import { shallowReactive } from 'vue'
import { Network } from '@/base/aparelho/Network'
import { Log } from '@/base/log/Log'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { navegacao } from '@/base/navegacao/navegacao'
import { Sessao } from '@/base/sessao/Sessao'
import { criaLista } from '@/componentes/lista/Lista'
import { VornListFiltroMultiplo } from '@/componentes/periodo/VornListFiltroMultiplo'
import { Atividade, type AtividadeListada } from '@/modulos/atividade/Atividade'
import { relogio } from '@/plataforma/relogio'
import { AtividadeAceitacao } from './AtividadeAceitacao'
import { criaFiltroRepresentante } from './filtroRepresentante'
import { porDia } from './porDia'

export type LinhaAtividades = { dia: number; quantidade: number } | { atividade: AtividadeListada }

const MULTIPLAS = 0

export function AtividadeListagemController() {
  const { dataInicial, dataFinal } = periodoInicial()
  const estado = shallowReactive({
    filtroDataInicial: dataInicial,
    filtroDataFinal: dataFinal,
    exibeFiltro: false,
    diaExibido: undefined as number | undefined,
  })
  const filtro = criaFiltroRepresentante()
  const lista = criaLista<LinhaAtividades>({ entidade: '' })
  /** Made once a read: a drawn row stays as long as its record does. */
  let dias: { dia: number; linhas: LinhaAtividades[] }[] = []
  let leituras = 0

  async function loadAtividade(): Promise<void> {
    const leitura = ++leituras
    const { filtroDataInicial, filtroDataFinal } = estado
    const lidas = await Atividade.buscaPeriodo(filtroDataInicial, filtroDataFinal, filtro.idRepresentante).catch(
      Log.error,
    )
    if (leitura !== leituras) return
    dias = Array.from(porDia(lidas ?? []), ([dia, atividades]) => ({
      dia,
      linhas: [{ dia, quantidade: atividades.length }, ...atividades.map((atividade) => ({ atividade }))],
    })).sort((a, b) => a.dia - b.dia)
    montaLinhas()
  }

  function montaLinhas() {
    lista.rolagem?.fechaAcoes()
    lista.linhas = dias.flatMap(({ dia, linhas }) => (dia === estado.diaExibido ? linhas : linhas.slice(0, 1)))
  }

  return {
    estado,
    filtro,
    lista,
    loadAtividade,

    /** The panel has put its choices into the state. */
    aplicaFiltro(): Promise<void> {
      estado.exibeFiltro = false
      estado.diaExibido = undefined
      return loadAtividade()
    },

    exibeAtividadesDia(dia: number) {
      estado.diaExibido = dia === estado.diaExibido ? undefined : dia
      montaLinhas()
    },

    async registrarAtividade({ idAtividade }: AtividadeListada) {
      if (await AtividadeAceitacao.registar(idAtividade)) await loadAtividade()
    },

    executaAcao(indice: number) {
      if (Network.isOffline()) void Mensagem.alertaSemInternet()
      else if (indice === MULTIPLAS) navegacao.vai('home-menu-lateral.atividade-cliente-browser-selecao')
      else navegacao.vai('home-menu-lateral.atividade-manutencao', { action: 'incluir' })
    },

    consultaCliente({ cliente }: AtividadeListada) {
      if (!cliente) return
      navegacao.vai('home-menu-lateral.cliente-consulta-detalhe', { action: 'consultar', idCliente: cliente.idCliente })
    },

    exibeCalendario: () => navegacao.vai('home-menu-lateral.atividade-calendario'),
  }
}

/** This week; the visits of a demonstration may be of any time. */
function periodoInicial() {
  if (Sessao.perfil?.isTipoDemonstracao()) {
    return VornListFiltroMultiplo.inicializa(VornListFiltroMultiplo.PERIODO_SELECIONE_OPCAO)
  }
  const hoje = relogio.agora()
  return { dataInicial: startOfWeek(hoje), dataFinal: endOfWeek(hoje) }
}
