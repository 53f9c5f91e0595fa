/** The two tabs of the order list: what each is called and which orders it holds. */
import { Log } from '@/base/log/Log'
import { Sessao } from '@/base/sessao/Sessao'
import { BaseDadosFiltro } from '@/dados/db/BaseDadosFiltro'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { ControleFlexPedidosPendentes } from '@/modulos/controle-flex/ControleFlexPedidosPendentes'
import { PedidoMargemLucro } from '@/modulos/pedido/calculo/PedidoMargemLucro'
import { filtroPosicoes, type LinhaPedido } from '@/modulos/pedido/consultas/listagemPedidos'
import { Pedido } from '@/modulos/pedido/Pedido'
import { PedidoFloatActionButton } from './PedidoFloatActionButton'

export const ABAS = {
  pendentes: {
    titulo: 'PENDENTES',
    estado: 'home-menu-lateral.pedido-home.pedido-home-pendentes',
  },
  todos: {
    titulo: 'TODOS OS PEDIDOS',
    estado: 'home-menu-lateral.pedido-home.pedido-home-todos',
  },
} as const
export type Aba = keyof typeof ABAS

export type ConfiguracoesLista = Awaited<ReturnType<typeof buscaConfiguracoes>>

/** All that a tab and its rows need of the settings: no row reads one. */
export async function buscaConfiguracoes(aba: Aba) {
  const [lidas, { utilizaMargemLucro }, acoes] = await Promise.all([
    Configuracoes.busca(
      'isTipoTransacaoUnicaPedido',
      'isUtilizaSaldoFlex',
      'isUtilizaFaturamentoParcialPedidos',
      'isUtilizaPosicoesPedido',
      'isCalculaTributacao',
      'isTipoSincronizacaoPedidoPorPedido',
    ),
    PedidoMargemLucro.buscaLimites(),
    PedidoFloatActionButton.montaAcoes(),
  ])
  const filtraPosicoes = aba === 'todos' && lidas.isUtilizaFaturamentoParcialPedidos
  const posicoes = filtraPosicoes ? await Pedido.buscaPosicoesSelecao() : undefined
  return {
    ...lidas,
    utilizaMargemLucro,
    acoes,
    posicoes: posicoes?.map(({ idPosicaoPedido, descricao = '' }) => ({ idPosicaoPedido, descricao })),
  }
}

export async function loadPedidoPendente(utilizaSaldoFlex: boolean): Promise<LinhaPedido[]> {
  const linhas = await Pedido.buscaPedidosPendentes()
  // The stored column is as old as the order's last save.
  for (const linha of linhas) linha.saldoFlexivel = undefined
  if (utilizaSaldoFlex && !Sessao.perfil?.isSupervisor()) {
    // On a failure, show the rows without their balance arrows: an empty list would look like "all sent".
    await ControleFlexPedidosPendentes.carregaSaldoPedidos(linhas).catch(Log.error)
  }
  return linhas
}

/** The orders in any of the positions given; without one, all. */
export async function loadPedido(posicoes: number[], limite?: number): Promise<LinhaPedido[]> {
  const filtro = posicoes.length ? filtroPosicoes(posicoes) : BaseDadosFiltro.create()
  const linhas = await Pedido.buscar(filtro.setLimit(limite))
  for (const { cliente } of linhas) {
    if (cliente && !cliente.razaoSocial && !cliente.idCliente) {
      cliente.razaoSocial = 'CLIENTE INVÁLIDO PARA O REPRESENTANTE'
    }
  }
  return linhas
}
