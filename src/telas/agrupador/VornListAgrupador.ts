import { Log } from '@/base/log/Log'
import { navegacao } from '@/base/navegacao/navegacao'
import { BaseDadosFiltro, type Filtro, FiltroCondicao } from '@/dados/db/BaseDadosFiltro'
import { ConfiguradorGrid } from '@/empresa/configurador/ConfiguradorGrid'
import { VisaoDinamicaDados } from '@/empresa/configurador/VisaoDinamicaDados'
import { type LinhaVisao, VisaoDinamicaSQL } from '@/empresa/configurador/VisaoDinamicaSQL'
import { type EstadoAgrupador, type EstadoListagem, RedirecionaListagem } from '@/modulos/produto/RedirecionaListagem'

/** The groups chosen on the way down, in the order of choice. */
export interface FiltroAgrupador {
  agrupadores: GrupoEscolhido[]
}

interface GrupoEscolhido {
  /** The level. */
  tabela: string
  /** Column of the listed table, with the table's name, and the group's key. */
  campos: { nome: string; valor: unknown }[]
}

type ArgumentosBusca = [filtro: Filtro, agrupador?: string, parametro?: unknown]

/** The query service of a listing with groups. */
export interface ServicoBusca {
  busca(...argumentos: ArgumentosBusca): Promise<LinhaVisao[]>
  /** Spares the search that only tells whether a level is empty. */
  totalRegistros?(...argumentos: ArgumentosBusca): Promise<number | undefined>
}

let ultimaEscolha = 0

/** The way down through the groups of a listing, to the list of what is in all groups chosen. */
export const VornListAgrupador = {
  /**
   * Opens the next level that has rows for the group tapped, or the final list. What fails is logged, and the user
   * stays where he is.
   */
  async nextAgrupador(
    filtroTotal: FiltroAgrupador | undefined,
    serviceBusca: ServicoBusca,
    agrupador: string | undefined,
    dado: LinhaVisao,
    parametro?: object,
  ): Promise<void> {
    const escolha = ++ultimaEscolha
    const tela = navegacao.atual
    const permaneceu = navegacao.vigiaPermanencia()
    // A newer tap wins, and who has left the screen isn't called back.
    const vale = () => escolha === ultimaEscolha && permaneceu()
    try {
      const { entidade } = navegacao
      const { agrupadores = [], quantidadeLinhasGrid } = ConfiguradorGrid.get(entidade)
      const niveis = agrupadores.map(({ tabela }) => tabela)
      const nivel = agrupador || niveis[0]
      const filtro = montaFiltro(entidade, filtroTotal, nivel, dado)
      const chave = montaLink(filtro)
      const stateDestino = tela?.parametros.stateDestino as EstadoListagem

      for (const proximo of niveis.slice(niveis.indexOf(nivel as string) + 1)) {
        const total = await contaLinhas(serviceBusca, VornListAgrupador.montaFiltroSql(filtro), proximo, parametro)
        if (!vale()) return
        if (total === 0) continue
        const parametros = { stateDestino, agrupador: proximo, filtro, chave, parametro }
        return navegacao.vai(tela?.estado as EstadoAgrupador, parametros, { recarrega: true })
      }
      const filtroDestino = VornListAgrupador.montaFiltroSql(filtro)
      RedirecionaListagem.redirecionaStateDestino(stateDestino, filtroDestino, chave, parametro, quantidadeLinhasGrid)
    } catch (erro) {
      Log.error(erro)
    }
  },

  /** The rows within the groups chosen before the level; within all of them when it isn't among them. */
  montaFiltroSql(filtro: FiltroAgrupador | undefined, agrupador?: string): Filtro {
    const escolhidos = filtro?.agrupadores ?? []
    const posicao = escolhidos.findIndex(({ tabela }) => tabela === agrupador)
    const sql = BaseDadosFiltro.create()
    for (const { campos } of posicao < 0 ? escolhidos : escolhidos.slice(0, posicao)) {
      for (const { nome, valor } of campos) sql.addFiltro(nome, FiltroCondicao.IGUAL, valor as string | number | null)
    }
    return sql
  },
}

/** Nothing when the service couldn't count: then the level opens. */
async function contaLinhas(servico: ServicoBusca, ...argumentos: ArgumentosBusca): Promise<number | undefined> {
  return servico.totalRegistros ? servico.totalRegistros(...argumentos) : (await servico.busca(...argumentos)).length
}

/** Adds the group tapped; one whose level shows no field of its own entity narrows nothing. */
function montaFiltro(
  entidade: string,
  filtroTotal: FiltroAgrupador | undefined,
  nivel: string | undefined,
  dado: LinhaVisao,
): FiltroAgrupador {
  const agrupadores = [...(filtroTotal?.agrupadores ?? [])]
  const dados = VisaoDinamicaDados.monta(entidade, nivel)
  const juncao = dados.juncao.find(({ tabela }) => tabela.nome === nivel)
  if (!juncao) return { agrupadores }
  const grupo = dado[juncao.tabela.getNomeFormatado()] as LinhaVisao | undefined
  const campos = juncao.chave.map(({ origem, destino }) => ({
    nome: VisaoDinamicaSQL.getColumnName(dados.tabela, origem),
    valor: grupo?.[destino.variavel],
  }))
  const posicao = agrupadores.findIndex(({ tabela }) => tabela === nivel)
  agrupadores.splice(posicao < 0 ? agrupadores.length : posicao, 1, { tabela: juncao.tabela.nome, campos })
  return { agrupadores }
}

/** Names the way in the screen's address: `GrupoProduto-12-Marca-3`. */
function montaLink({ agrupadores }: FiltroAgrupador): string {
  return agrupadores.flatMap(({ tabela, campos }) => [tabela, ...campos.map(({ valor }) => valor)]).join('-')
}
