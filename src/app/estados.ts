/**
 * The table of screens: every named state with its page, layouts, parameters, frame and answer to the back button.
 * A state without a page is still to be built and shows its title in its place; the login page comes with the app.
 */
import type { Component } from 'vue'
import { type Estado, navegacao } from '@/base/navegacao/navegacao'
import { Saida } from '@/componentes/Saida'
import { sistema } from '@/plataforma/sistema'

export interface EstadoTela extends Estado {
  pagina?: () => Promise<{ default: Component }>
  /** Names a screen that is still to be built. */
  titulo?: string
}

const vaiInicio = () => navegacao.vai('home-menu-lateral.home-menu-botoes')

export const estados: Record<string, EstadoTela> = {
  'home-menu-lateral': {},
  'home-menu-lateral.login-login': {
    // Nothing of a closed profile can be reached by going back.
    raiz: true,
    voltar: () => sistema.fecha(),
  },
  'home-menu-lateral.login-perfil-listagem': {
    pagina: () => import('@/telas/login/perfil-listagem.vue'),
    entidade: 'Perfil',
  },
  'home-menu-lateral.login-perfil-detalhe': {
    pagina: () => import('@/telas/login/perfil-detalhe.vue'),
    entidade: 'Perfil',
    parametros: { idPerfil: undefined },
  },
  'home-menu-lateral.home-menu-botoes': {
    pagina: () => import('@/telas/home/home-menu-botoes.vue'),
    raiz: true,
    voltar: () => void Saida.sairAplicativo(),
  },
  'home-menu-lateral.home-menu-sincronizar': {
    pagina: () => import('@/telas/home/home-menu-sincronizar.vue'),
    voltar: vaiInicio,
  },
  'home-menu-lateral.home-menu-informacoes': {
    pagina: () => import('@/telas/informacoes/home-menu-informacoes.vue'),
    voltar: vaiInicio,
  },
  'home-menu-lateral.home-menu-meus-dados': {
    pagina: () => import('@/telas/home/home-menu-meus-dados.vue'),
    voltar: vaiInicio,
  },
  'home-menu-lateral.home-menu-configuracoes-perfil': {
    pagina: () => import('@/telas/home/home-menu-configuracoes-perfil.vue'),
    voltar: vaiInicio,
  },
  'home-menu-lateral.home-menu-informacoes-restrito-basededados': {
    pagina: () => import('@/telas/informacoes/home-menu-informacoes-restrito-basededados.vue'),
  },
  'home-menu-lateral.produto-listagem': {
    pagina: () => import('@/telas/agrupador/list-agrupador.vue'),
    entidade: 'Produto',
    parametros: {
      stateDestino: 'home-menu-lateral.produto-listagem-detalhe',
      agrupador: undefined,
      filtro: undefined,
      quantidadeLinhasGrid: undefined,
      chave: undefined,
      parametro: undefined,
    },
  },
  'home-menu-lateral.produto-listagem-detalhe': {
    pagina: () => import('@/telas/produto/produto-listagem.vue'),
    entidade: 'Produto',
    parametros: {
      filtro: undefined,
      chave: undefined,
      navegacaoRapida: undefined,
      quantidadeLinhasGrid: undefined,
      parametro: undefined,
    },
  },
  'home-menu-lateral.produto-detalhe': {
    pagina: () => import('@/telas/produto/produto-detalhe.vue'),
    entidade: 'Produto',
    parametros: { action: 'consultar', idProduto: undefined, exibeImagemProduto: undefined, imagens: undefined },
  },
  'home-menu-lateral.produto-lista-preco': {
    pagina: () => import('@/telas/produto/produto-lista-preco.vue'),
    entidade: 'ProdutoListaPreco',
    parametros: { idProduto: undefined },
  },
  'home-menu-lateral.produto-listagem-combinacao': {
    pagina: () => import('@/telas/produto/produto-listagem-combinacao.vue'),
    entidade: 'ProdutoBrowserCombinacao',
    parametros: { idProduto: undefined, exibeImagemProduto: undefined },
  },
  'home-menu-lateral.produto-combinacao-detalhe': {
    pagina: () => import('@/telas/produto/produto-combinacao-detalhe.vue'),
    entidade: 'ProdutoCombinacao',
    parametros: {
      action: 'consultar',
      idProduto: undefined,
      idCombinacao: undefined,
      exibeImagemProduto: undefined,
      imagens: undefined,
    },
  },
  'home-menu-lateral.produto-aplicacao': {
    pagina: () => import('@/telas/produto/produto-aplicacao.vue'),
    parametros: { idProduto: undefined },
  },
  'home-menu-lateral.cliente-listagem': { titulo: 'Clientes', entidade: 'Cliente' },
  'home-menu-lateral.cliente-manutencao': {
    titulo: 'Cliente',
    parametros: { action: undefined, idCliente: undefined, contato: undefined },
  },
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-detalhe': {
    titulo: 'Cliente',
    entidade: 'Cliente',
    moldura: 'home-menu-lateral.cliente-manutencao',
  },
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-formulario': {
    titulo: 'Cliente',
    entidade: 'ClienteManutencao',
    moldura: 'home-menu-lateral.cliente-manutencao',
  },
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-listagem-contatos': {
    titulo: 'Contatos',
    moldura: 'home-menu-lateral.cliente-manutencao',
  },
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-contato': {
    titulo: 'Contato',
    entidade: 'ClienteContato',
    moldura: 'home-menu-lateral.cliente-manutencao',
  },
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-observacao': {
    titulo: 'Observação',
    moldura: 'home-menu-lateral.cliente-manutencao',
  },
  'home-menu-lateral.cliente-manutencao.cliente-manutencao-historico-produto': {
    titulo: 'Histórico de produtos',
    entidade: 'ItemNotaFiscal',
    moldura: 'home-menu-lateral.cliente-manutencao',
  },
  'home-menu-lateral.cliente-consulta-detalhe': {
    titulo: 'Cliente',
    entidade: 'Cliente',
    parametros: { action: undefined, idCliente: undefined },
  },
  'home-menu-lateral.cliente-consulta-listagem-contatos': { titulo: 'Contatos', parametros: { idCliente: undefined } },
  'home-menu-lateral.cliente-consulta-contato': {
    titulo: 'Contato',
    entidade: 'ClienteContato',
    parametros: { action: undefined, contato: undefined },
  },
  'home-menu-lateral.cliente-consulta-observacao': {
    titulo: 'Observação',
    entidade: 'Cliente',
    parametros: { idCliente: undefined },
  },
  'home-menu-lateral.cliente-consulta-historico-produto': {
    titulo: 'Histórico de produtos',
    entidade: 'ItemNotaFiscal',
    parametros: { idCliente: undefined },
  },
  'home-menu-lateral.cliente-mapa': { titulo: 'Localização', parametros: { idCliente: undefined } },
  'home-menu-lateral.cliente-mapa-clientes-proximos': { titulo: 'Clientes Próximos' },
  'home-menu-lateral.nota-fiscal-estatistica': { titulo: 'Estatística de notas', parametros: { idCliente: undefined } },
  'home-menu-lateral.nota-fiscal-estatistica-diario': {
    titulo: 'Estatística diária',
    parametros: { idCliente: undefined, data: undefined },
  },
  'home-menu-lateral.nota-fiscal-listagem': {
    titulo: 'Notas fiscais',
    entidade: 'NotaFiscal',
    parametros: { idCliente: undefined, data: undefined },
  },
  'home-menu-lateral.nota-fiscal-detalhe': {
    titulo: 'Nota fiscal',
    entidade: 'NotaFiscal',
    parametros: { serie: undefined, numero: undefined, action: undefined },
  },
  'home-menu-lateral.item-nota-fiscal-listagem': {
    titulo: 'Itens da nota',
    entidade: 'ItemNotaFiscal',
    parametros: { serie: undefined, numero: undefined },
  },
  'home-menu-lateral.item-nota-fiscal-detalhe': {
    titulo: 'Item da nota',
    entidade: 'ItemNotaFiscal',
    parametros: { serie: undefined, numero: undefined, sequencia: undefined, action: undefined },
  },
  'home-menu-lateral.titulos-abertos-listagem': {
    titulo: 'Títulos abertos',
    entidade: 'TitulosAbertos',
    parametros: { idCliente: undefined },
  },
  'home-menu-lateral.titulos-abertos-detalhe': {
    titulo: 'Título aberto',
    entidade: 'TitulosAbertos',
    parametros: {
      idCliente: undefined,
      numero: undefined,
      desdobramento: undefined,
      parcela: undefined,
      sigla: undefined,
      action: undefined,
    },
  },
  'home-menu-lateral.pedido-home': { titulo: 'Pedidos' },
  'home-menu-lateral.pedido-home.pedido-home-todos': {
    titulo: 'Pedidos',
    entidade: 'Pedido',
    moldura: 'home-menu-lateral.pedido-home',
    voltar: vaiInicio,
  },
  'home-menu-lateral.pedido-home.pedido-home-pendentes': {
    titulo: 'Pedidos pendentes',
    entidade: 'Pedido',
    moldura: 'home-menu-lateral.pedido-home',
    voltar: vaiInicio,
  },
  'home-menu-lateral.pedido-manutencao': {
    titulo: 'Pedido',
    parametros: { action: undefined, idPedido: undefined, tipoTransacaoPadrao: undefined },
  },
  'home-menu-lateral.pedido-manutencao.cliente-browser': {
    titulo: 'Escolha do cliente',
    entidade: 'ClienteBrowser',
    moldura: 'home-menu-lateral.pedido-manutencao',
  },
  'home-menu-lateral.pedido-manutencao.cliente-browser-historico': {
    titulo: 'Histórico de produtos',
    entidade: 'ItemNotaFiscal',
    moldura: 'home-menu-lateral.pedido-manutencao',
    parametros: { idCliente: undefined },
  },
  'home-menu-lateral.pedido-manutencao.capa': {
    titulo: 'Pedido',
    entidade: 'PedidoCapa',
    moldura: 'home-menu-lateral.pedido-manutencao',
    voltar: () => void Saida.sairPedido(),
  },
  'home-menu-lateral.pedido-manutencao.adicionais': {
    titulo: 'Dados adicionais',
    entidade: 'PedidoAdicionais',
    moldura: 'home-menu-lateral.pedido-manutencao',
  },
  'home-menu-lateral.pedido-manutencao.descontos': {
    titulo: 'Percentuais',
    entidade: 'Descontos',
    moldura: 'home-menu-lateral.pedido-manutencao',
  },
  'home-menu-lateral.pedido-manutencao.observacao': {
    titulo: 'Observação',
    entidade: 'Descontos',
    moldura: 'home-menu-lateral.pedido-manutencao',
  },
  'home-menu-lateral.pedido-manutencao.item': {
    titulo: 'Itens do pedido',
    entidade: 'ItemPedido',
    moldura: 'home-menu-lateral.pedido-manutencao',
    parametros: { actionItem: undefined },
  },
  'home-menu-lateral.pedido-manutencao.produto-browser-item': {
    pagina: () => import('@/telas/agrupador/list-agrupador.vue'),
    entidade: 'ProdutoBrowserItem',
    moldura: 'home-menu-lateral.pedido-manutencao',
    parametros: {
      exibeImagemProduto: undefined,
      stateDestino: 'home-menu-lateral.pedido-manutencao.produto-browser-item-detalhe',
      agrupador: undefined,
      filtro: undefined,
      quantidadeLinhasGrid: undefined,
      parametro: undefined,
    },
  },
  'home-menu-lateral.pedido-manutencao.produto-browser-item-detalhe': {
    titulo: 'Produtos',
    entidade: 'ProdutoBrowserItem',
    moldura: 'home-menu-lateral.pedido-manutencao',
    parametros: {
      chave: undefined,
      filtro: undefined,
      navegacaoRapida: undefined,
      quantidadeLinhasGrid: undefined,
      parametro: undefined,
    },
  },
  'home-menu-lateral.pedido-manutencao.item-detalhe': {
    titulo: 'Item do pedido',
    entidade: 'ItemPedido',
    moldura: 'home-menu-lateral.pedido-manutencao',
    parametros: { pedido: undefined, sequencia: undefined },
  },
  'home-menu-lateral.pedido-manutencao.item-informacoesfiscais': {
    titulo: 'Informações fiscais',
    moldura: 'home-menu-lateral.pedido-manutencao',
    parametros: { sequencia: undefined },
  },
  'home-menu-lateral.pedido-manutencao.item-grade': { titulo: 'Grade', moldura: 'home-menu-lateral.pedido-manutencao' },
  'home-menu-lateral.pedido-manutencao.item-historico': {
    titulo: 'Últimas vendas',
    moldura: 'home-menu-lateral.pedido-manutencao',
    parametros: { produto: undefined },
  },
  'home-menu-lateral.pedido-manutencao.item-faixa-lista-preco': {
    titulo: 'Faixas de preço',
    moldura: 'home-menu-lateral.pedido-manutencao',
    parametros: { produto: undefined, listasDisponiveis: undefined },
  },
  'home-menu-lateral.pedido-manutencao.item-composicao': {
    titulo: 'Composição',
    moldura: 'home-menu-lateral.pedido-manutencao',
    parametros: { produto: undefined },
  },
  'home-menu-lateral.pedido-manutencao.destacadores': {
    titulo: 'Destacadores',
    moldura: 'home-menu-lateral.pedido-manutencao',
  },
  'home-menu-lateral.pedido-estatistica': { titulo: 'Estatística' },
  'home-menu-lateral.pedido-pedidos-diretos-agrupador': {
    titulo: 'Pedidos Diretos',
    entidade: 'PedidosDiretosAgrupador',
    parametros: { action: undefined },
  },
  'home-menu-lateral.pedido-pedidos-diretos': {
    titulo: 'Pedido Direto',
    entidade: 'PedidosDiretos',
    parametros: { pedido: undefined },
  },
  'home-menu-lateral.pedido-informacoes': {
    titulo: 'Informações do pedido',
    entidade: 'Pedido',
    parametros: { pedido: undefined },
  },
  'home-menu-lateral.lista-preco-produto-listagem': {
    pagina: () => import('@/telas/lista-preco/lista-preco-produto-listagem.vue'),
    entidade: 'ListaPrecoProduto',
  },
  'home-menu-lateral.faixa-lista-preco-produto-listagem': {
    pagina: () => import('@/telas/lista-preco/faixa-lista-preco-produto-listagem.vue'),
    entidade: 'FaixaListaPrecoProduto',
    parametros: { idListaPrecoProduto: undefined },
  },
  'home-menu-lateral.atividade-listagem': { titulo: 'Atividades' },
  'home-menu-lateral.atividade-manutencao': {
    titulo: 'Atividade',
    parametros: { action: undefined, idAtividade: undefined },
  },
  'home-menu-lateral.atividade-calendario': { titulo: 'Calendário' },
  'home-menu-lateral.atividade-cliente-browser-selecao': {
    titulo: 'Escolha dos clientes',
    entidade: 'AtividadeClienteBrowser',
  },
  'home-menu-lateral.relatorio-estatistico': { titulo: 'Relatório Estatístico' },
  'home-menu-lateral.relatorio-estatistico-diario': {
    titulo: 'Relatório diário',
    parametros: { data: undefined, dataInicial: undefined, dataFinal: undefined },
  },
  'home-menu-lateral.apuracao-comissao': { titulo: 'Resumo de Comissões', entidade: 'ApuracaoComissaoRepresentante' },
  'home-menu-lateral.saldo-flexivel': { titulo: 'Saldo flexível' },
  'home-menu-lateral.apuracao-comissao-detalhe': {
    titulo: 'Comissão',
    entidade: 'ApuracaoComissaoRepresentante',
    parametros: { dataInicialApuracao: undefined, dataFinalApuracao: undefined, action: 'consultar' },
  },
  'home-menu-lateral.relatorio-periodo-vendas': { titulo: 'Período de Vendas' },
  'home-menu-lateral.relatorio-contatos-telemarketing': {
    titulo: 'Contatos Telemarketing',
    entidade: 'ContatoTelemarketingPeriodo',
  },
  'home-menu-lateral.telemarketing-contato-listagem': {
    titulo: 'Contatos de telemarketing',
    entidade: 'ContatoTelemarketing',
    parametros: { idCliente: undefined },
  },
  'home-menu-lateral.telemarketing-contato-detalhe': {
    titulo: 'Contato de telemarketing',
    parametros: { idContato: undefined },
  },
}
