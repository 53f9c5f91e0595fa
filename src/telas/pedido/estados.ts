/** The screens of the orders. */
import type { Acao, SemParametros } from '@/base/navegacao/navegacao'
import { type TabelaEstados, vaiInicio } from '@/componentes/TabelaEstados'
import type { IdLista } from '@/modulos/lista-preco/produtoLista'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'
import type { ParametrosListagem } from '@/modulos/produto/RedirecionaListagem'
import type { ParametrosAgrupador } from '@/telas/agrupador/ListAgrupadorController'
import type { ProdutoConsultado } from './consultas/consultas'

/**
 * Parameters that every screen of the order accepts. Passing any of them starts a new frame, with a new order object.
 */
type MolduraPedido = { action?: Acao; idPedido?: number; tipoTransacaoPadrao?: number }

interface EstadosPedido {
  'home-menu-lateral.pedido-home': SemParametros
  'home-menu-lateral.pedido-home.pedido-home-todos': { aba?: 'todos' }
  'home-menu-lateral.pedido-home.pedido-home-pendentes': { aba?: 'pendentes' }
  'home-menu-lateral.pedido-manutencao': MolduraPedido
  'home-menu-lateral.pedido-manutencao.cliente-browser': MolduraPedido
  'home-menu-lateral.pedido-manutencao.cliente-browser-historico': MolduraPedido & { idCliente: number }
  'home-menu-lateral.pedido-manutencao.capa': MolduraPedido
  'home-menu-lateral.pedido-manutencao.adicionais': MolduraPedido
  'home-menu-lateral.pedido-manutencao.descontos': MolduraPedido
  'home-menu-lateral.pedido-manutencao.observacao': MolduraPedido
  'home-menu-lateral.pedido-manutencao.item': MolduraPedido & { actionItem?: Acao }
  'home-menu-lateral.pedido-manutencao.produto-browser-item': MolduraPedido & ParametrosAgrupador
  'home-menu-lateral.pedido-manutencao.produto-browser-item-detalhe': MolduraPedido & ParametrosListagem
  'home-menu-lateral.pedido-manutencao.item-detalhe': MolduraPedido & { pedido?: ObjetoPedido; sequencia?: number }
  'home-menu-lateral.pedido-manutencao.item-informacoesfiscais': MolduraPedido & { sequencia?: number }
  'home-menu-lateral.pedido-manutencao.item-historico': MolduraPedido & { produto: ProdutoConsultado }
  'home-menu-lateral.pedido-manutencao.item-faixa-lista-preco': MolduraPedido & {
    produto: ProdutoConsultado
    listasDisponiveis?: readonly IdLista[]
  }
  'home-menu-lateral.pedido-manutencao.item-composicao': MolduraPedido & { produto: ProdutoConsultado }
  'home-menu-lateral.pedido-manutencao.destacadores': MolduraPedido
  'home-menu-lateral.pedido-estatistica': SemParametros
  'home-menu-lateral.pedido-pedidos-diretos-agrupador': { action?: 'notificacao' }
  'home-menu-lateral.pedido-pedidos-diretos': { pedido?: number }
  'home-menu-lateral.pedido-informacoes': { pedido: ObjetoPedido }
}

declare module '@/base/navegacao/navegacao' {
  interface Estados extends EstadosPedido {}
}

export const estadosPedido: TabelaEstados<EstadosPedido> = {
  'home-menu-lateral.pedido-home': {},
  'home-menu-lateral.pedido-home.pedido-home-todos': {
    pagina: () => import('./lista/pedido-home.vue'),
    parametros: { aba: 'todos' },
    entidade: 'Pedido',
    moldura: 'home-menu-lateral.pedido-home',
    voltar: vaiInicio,
  },
  'home-menu-lateral.pedido-home.pedido-home-pendentes': {
    pagina: () => import('./lista/pedido-home.vue'),
    parametros: { aba: 'pendentes' },
    entidade: 'Pedido',
    moldura: 'home-menu-lateral.pedido-home',
    voltar: vaiInicio,
  },
  'home-menu-lateral.pedido-manutencao': {
    parametros: { action: undefined, idPedido: undefined, tipoTransacaoPadrao: undefined },
  },
  'home-menu-lateral.pedido-manutencao.cliente-browser': {
    pagina: () => import('./cliente/pedido-cliente-browser.vue'),
    entidade: 'ClienteBrowser',
    moldura: 'home-menu-lateral.pedido-manutencao',
  },
  'home-menu-lateral.pedido-manutencao.cliente-browser-historico': {
    pagina: () => import('./cliente/pedido-cliente-browser-historico.vue'),
    entidade: 'ItemNotaFiscal',
    moldura: 'home-menu-lateral.pedido-manutencao',
  },
  'home-menu-lateral.pedido-manutencao.capa': {
    pagina: () => import('./capa/pedido-capa.vue'),
    entidade: 'PedidoCapa',
    moldura: 'home-menu-lateral.pedido-manutencao',
  },
  'home-menu-lateral.pedido-manutencao.adicionais': {
    pagina: () => import('./adicionais/pedido-adicionais.vue'),
    entidade: 'PedidoAdicionais',
    moldura: 'home-menu-lateral.pedido-manutencao',
  },
  'home-menu-lateral.pedido-manutencao.descontos': {
    pagina: () => import('./capa/pedido-descontos.vue'),
    entidade: 'Descontos',
    moldura: 'home-menu-lateral.pedido-manutencao',
  },
  'home-menu-lateral.pedido-manutencao.observacao': {
    pagina: () => import('./capa/pedido-observacao.vue'),
    entidade: 'Descontos',
    moldura: 'home-menu-lateral.pedido-manutencao',
  },
  'home-menu-lateral.pedido-manutencao.item': {
    pagina: () => import('./itens/pedido-item.vue'),
    entidade: 'ItemPedido',
    moldura: 'home-menu-lateral.pedido-manutencao',
  },
  'home-menu-lateral.pedido-manutencao.produto-browser-item': {
    pagina: () => import('@/telas/agrupador/list-agrupador.vue'),
    entidade: 'ProdutoBrowserItem',
    moldura: 'home-menu-lateral.pedido-manutencao',
    parametros: { stateDestino: 'home-menu-lateral.pedido-manutencao.produto-browser-item-detalhe' },
  },
  'home-menu-lateral.pedido-manutencao.produto-browser-item-detalhe': {
    pagina: () => import('./produtos/pedido-produto-browser-item.vue'),
    entidade: 'ProdutoBrowserItem',
    moldura: 'home-menu-lateral.pedido-manutencao',
  },
  'home-menu-lateral.pedido-manutencao.item-detalhe': {
    pagina: () => import('./itens/pedido-item-detalhe.vue'),
    entidade: 'ItemPedido',
    moldura: 'home-menu-lateral.pedido-manutencao',
  },
  'home-menu-lateral.pedido-manutencao.item-informacoesfiscais': {
    pagina: () => import('./consultas/pedido-item-informacoesfiscais.vue'),
    moldura: 'home-menu-lateral.pedido-manutencao',
  },
  'home-menu-lateral.pedido-manutencao.item-historico': {
    pagina: () => import('./consultas/pedido-item-historico.vue'),
    moldura: 'home-menu-lateral.pedido-manutencao',
  },
  'home-menu-lateral.pedido-manutencao.item-faixa-lista-preco': {
    pagina: () => import('./consultas/pedido-item-faixa-lista-preco.vue'),
    moldura: 'home-menu-lateral.pedido-manutencao',
  },
  'home-menu-lateral.pedido-manutencao.item-composicao': {
    pagina: () => import('./consultas/pedido-item-composicao.vue'),
    moldura: 'home-menu-lateral.pedido-manutencao',
  },
  'home-menu-lateral.pedido-manutencao.destacadores': {
    pagina: () => import('./capa/pedido-destacadores.vue'),
    moldura: 'home-menu-lateral.pedido-manutencao',
  },
  'home-menu-lateral.pedido-estatistica': { pagina: () => import('./estatistica/pedido-estatistica.vue') },
  'home-menu-lateral.pedido-pedidos-diretos-agrupador': {
    pagina: () => import('./diretos/pedido-pedidos-diretos-agrupador.vue'),
    entidade: 'PedidosDiretosAgrupador',
  },
  'home-menu-lateral.pedido-pedidos-diretos': {
    pagina: () => import('./diretos/pedido-pedidos-diretos.vue'),
    entidade: 'PedidosDiretos',
  },
  'home-menu-lateral.pedido-informacoes': {
    pagina: () => import('./informacoes/pedido-informacoes.vue'),
    entidade: 'Pedido',
  },
}
