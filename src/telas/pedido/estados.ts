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
type ParametrosPedido = { action?: Acao; idPedido?: number; tipoTransacaoPadrao?: number }

interface EstadosPedido {
  'home-menu-lateral.pedido-home': SemParametros
  'home-menu-lateral.pedido-home.pedido-home-todos': { aba?: 'todos' }
  'home-menu-lateral.pedido-home.pedido-home-pendentes': { aba?: 'pendentes' }
  'home-menu-lateral.pedido-manutencao': ParametrosPedido
  'home-menu-lateral.pedido-manutencao.cliente-browser': ParametrosPedido
  'home-menu-lateral.pedido-manutencao.cliente-browser-historico': ParametrosPedido & { idCliente: number }
  'home-menu-lateral.pedido-manutencao.capa': ParametrosPedido
  'home-menu-lateral.pedido-manutencao.adicionais': ParametrosPedido
  'home-menu-lateral.pedido-manutencao.descontos': ParametrosPedido
  'home-menu-lateral.pedido-manutencao.observacao': ParametrosPedido
  'home-menu-lateral.pedido-manutencao.item': ParametrosPedido & { actionItem?: Acao }
  'home-menu-lateral.pedido-manutencao.produto-browser-item': ParametrosPedido & ParametrosAgrupador
  'home-menu-lateral.pedido-manutencao.produto-browser-item-detalhe': ParametrosPedido & ParametrosListagem
  'home-menu-lateral.pedido-manutencao.item-detalhe': ParametrosPedido & { pedido?: ObjetoPedido; sequencia?: number }
  'home-menu-lateral.pedido-manutencao.item-informacoesfiscais': ParametrosPedido & { sequencia?: number }
  'home-menu-lateral.pedido-manutencao.item-historico': ParametrosPedido & { produto: ProdutoConsultado }
  'home-menu-lateral.pedido-manutencao.item-faixa-lista-preco': ParametrosPedido & {
    produto: ProdutoConsultado
    listasDisponiveis?: readonly IdLista[]
  }
  'home-menu-lateral.pedido-manutencao.item-composicao': ParametrosPedido & { produto: ProdutoConsultado }
  'home-menu-lateral.pedido-manutencao.destacadores': ParametrosPedido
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
