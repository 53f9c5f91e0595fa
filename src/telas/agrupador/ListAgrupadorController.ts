/** The grouping screen: the groups of one level of a product listing, on the way to the products of the chosen ones. */
import { shallowReactive, toRaw } from 'vue'
import { navegacao } from '@/base/navegacao/navegacao'
import { criaLista } from '@/componentes/lista/Lista'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { ConfiguradorGrid } from '@/empresa/configurador/ConfiguradorGrid'
import type { LinhaVisao } from '@/empresa/configurador/VisaoDinamicaSQL'
import { type EstadoListagem, RedirecionaListagem } from '@/modulos/produto/RedirecionaListagem'
import { consultasAgrupador } from './consultasAgrupador'
import { type FiltroAgrupador, type ServicoBusca, VornListAgrupador } from './VornListAgrupador'

export type ParametrosAgrupador = {
  /** Each grouping state brings its own. */
  stateDestino?: EstadoListagem
  /** The groups chosen, as a text. */
  chave?: string
  /** The level; without one the first. */
  agrupador?: string
  filtro?: FiltroAgrupador
  /** The order whose products are chosen; none in the catalogue. */
  parametro?: PedidoAgrupador
}

/** What the screen keeps in the order, so that the next visit starts at the group chosen last. */
export interface PedidoAgrupador {
  indiceAgrupadorSelecionado?: number | null
  configuracoes?: { posicionaAgrupadorSelecionado?: number | false }
}

export function ListAgrupadorController({ stateDestino, agrupador, filtro, parametro }: ParametrosAgrupador) {
  const { entidade } = navegacao
  const layout = ConfiguradorGrid.busca(entidade)
  const primeiro = layout?.agrupadores?.[0]?.tabela
  const nivel = agrupador || primeiro
  const estado = shallowReactive({
    titulo: layout?.agrupadores?.findLast(({ tabela }) => tabela === nivel)?.nome ?? 'Listagem',
    /** The group chosen last, whose heading is bold. */
    focoAgrupador: undefined as LinhaVisao | undefined,
    /** Counts the showings: each one gets an empty search bar. */
    visita: 0,
  })

  let consulta: ServicoBusca
  /** In the order of the query, whatever order the user gives the list. */
  let lidas: LinhaVisao[] = []
  const lista = criaLista<LinhaVisao>({
    agrupador: nivel,
    async busca() {
      consulta = await buscaConsulta(entidade)
      lidas = await consulta.busca(VornListAgrupador.montaFiltroSql(filtro, nivel), nivel, parametro)
      return lidas
    },
  })
  let leitura: Promise<void> | undefined

  return {
    estado,
    lista,

    /** Before each showing. A failure is logged and leaves the list as it was, or empty. */
    loadDados(): Promise<void> {
      estado.visita++
      Object.assign(lista, { pesquisa: '', exibePesquisa: true, exibeOrdem: false })
      leitura = lista.carrega().catch(() => {})
      return leitura
    },

    /** After each showing: brings the group chosen last for the order into the middle. */
    async posiciona(): Promise<void> {
      const { SIM } = Configuracoes.constantes.POSICIONA_AGRUPADOR_SELECIONADO
      if (nivel !== primeiro || parametro?.configuracoes?.posicionaAgrupadorSelecionado !== SIM) return
      await leitura
      estado.focoAgrupador = lidas[parametro.indiceAgrupadorSelecionado ?? -1]
      const indice = lista.visiveis.indexOf(estado.focoAgrupador as LinhaVisao)
      if (indice >= 0) lista.rolagem?.centraliza(indice)
    },

    async nextAgrupador(dado: LinhaVisao): Promise<void> {
      if (parametro && nivel === primeiro) parametro.indiceAgrupadorSelecionado = lidas.indexOf(toRaw(dado))
      await VornListAgrupador.nextAgrupador(filtro, consulta, nivel, dado, parametro)
    },

    /** Leaves the groups chosen so far behind. */
    navegacaoRapida: () =>
      RedirecionaListagem.navegacaoRapida(stateDestino as EstadoListagem, layout?.quantidadeLinhasGrid),
  }
}

async function buscaConsulta(entidade: string): Promise<ServicoBusca> {
  const carrega = consultasAgrupador[entidade]
  if (!carrega) throw new Error(`Nenhuma consulta por grupos para ${entidade}`)
  return carrega()
}
