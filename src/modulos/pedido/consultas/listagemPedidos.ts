/** The rows of the order lists: plain records, as the company's layout `Pedido` shows them. */
import { Log } from '@/base/log/Log'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosFiltro, type Filtro, FiltroCondicao, FiltroOperacao } from '@/dados/db/BaseDadosFiltro'
import type { Cliente } from '@/dados/model/clientes'
import {
  type Pedido,
  PedidoPosicao,
  PedidoPosicaoBloqueio,
  type PosicaoPedido,
  PosicoesParaSelecao,
} from '@/dados/model/pedidos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { GridProcessadorExpressao, type LinhaProcessada } from '@/empresa/configurador/GridProcessadorExpressao'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'
import { acrescenta, VisaoDinamicaDados } from '@/empresa/configurador/VisaoDinamicaDados'

/** The two positions are set only where the company uses them; one that the order lacks is `{}`. */
export type LinhaPedido = Pedido &
  LinhaProcessada & {
    cliente?: Partial<Cliente>
    posicaoFaturamento?: Partial<PosicaoPedido>
    posicaoBloqueio?: Partial<PosicaoPedido>
  }

type ComPosicoes = Pick<LinhaPedido, 'idPosicaoPedido' | 'idPosicaoBloqueio' | 'posicaoFaturamento' | 'posicaoBloqueio'>

/** Columns read for every row even if the layout doesn't show them, provided that the dictionary has them. */
const COLUNAS = [
  'Data_Inclusao',
  'Posicao',
  'Valor_Total',
  'Possui_Dados_Tributacao',
  'Margem_Lucro_Enquadramento',
  'envia_email',
  'id_Posicao_Pedido',
  'id_Posicao_Bloqueio',
]

export const listagemPedidos = {
  /** Newest first. The filter names its columns with their table: `Pedido.Posicao`. */
  async buscar(filtro: Filtro = BaseDadosFiltro.create()): Promise<LinhaPedido[]> {
    const dados = VisaoDinamicaDados.monta('Pedido', undefined, filtro)
    for (const nome of COLUNAS) acrescenta(dados.colunas, dados.tabela.getColuna(nome))
    const recentes = filtro.clonar().setOrderBySql('Pedido.Data_Inclusao DESC, Pedido.id_Pedido DESC')
    const lidas = await VisaoDinamica.buscarVisao<LinhaPedido>(dados, recentes)
    const linhas = GridProcessadorExpressao.processaAoLer('Pedido', lidas)
    await carregaPosicoes(linhas)
    return linhas
  },

  /** The orders that were never sent. A failed read throws: an empty list would look like "all sent". */
  buscaPedidosPendentes(): Promise<LinhaPedido[]> {
    const filtro = BaseDadosFiltro.create().addFiltro('Pedido.Posicao', FiltroCondicao.IGUAL, PedidoPosicao.PENDENTE)
    return listagemPedidos.buscar(filtro)
  },

  /** The positions that the list of all orders can be filtered by; none when they can't be read. */
  async buscaPosicoesSelecao(): Promise<PosicaoPedido[]> {
    const oferecidas: number[] = Object.values(PosicoesParaSelecao)
    const posicoes = await BaseDados.buscar('PosicaoPedido').catch(Log.error)
    return posicoes?.filter(({ idPosicaoPedido }) => oferecidas.includes(idPosicaoPedido)) ?? []
  },
}

/** Gives each order the records of its two positions in the ERP, where the company uses them. */
export async function carregaPosicoes(pedidos: readonly ComPosicoes[]): Promise<void> {
  if (!(await Configuracoes.isUtilizaPosicoesPedido())) return
  const posicoes = await BaseDados.buscar('PosicaoPedido')
  for (const pedido of pedidos) Object.assign(pedido, posicoesDe(pedido, posicoes))
}

/** The billing and the blocking position of an order or an item, among the company's; an unknown one is empty. */
export function posicoesDe({ idPosicaoPedido, idPosicaoBloqueio }: ComPosicoes, posicoes: readonly PosicaoPedido[]) {
  const busca = (id?: number) => posicoes.find((posicao) => posicao.idPosicaoPedido === id) ?? {}
  return { posicaoFaturamento: busca(idPosicaoPedido), posicaoBloqueio: busca(idPosicaoBloqueio) }
}

/** Lets through the orders whose billing or blocking position is one of these. */
export function filtroPosicoes(posicoes: readonly number[]): Filtro {
  const deBloqueio: number[] = Object.values(PedidoPosicaoBloqueio)
  const filtro = BaseDadosFiltro.create().beginExpression()
  for (const posicao of posicoes) {
    const coluna = deBloqueio.includes(posicao) ? 'Pedido.id_Posicao_Bloqueio' : 'Pedido.id_Posicao_Pedido'
    filtro.addFiltro(coluna, FiltroCondicao.IGUAL, posicao).addOperacao(FiltroOperacao.OR)
  }
  return filtro.endExpression()
}
