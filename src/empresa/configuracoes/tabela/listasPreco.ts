/** Settings of price lists. */
import { ajuste, SIM_NAO } from '../ajuste'

export const listasPreco = {
  /** Whether items are priced from price lists; the last two kinds carry a CIF percentage or value. */
  UTILIZA_LISTA_PRECO: ajuste(
    'config.utilizaListaPreco',
    { SIM: 1, NAO: 2, COMBINACAO: 3, CIF: 4, VALOR_CIF: 5 },
    'NAO',
    {
      getUtilizaListaPreco: 'inteiro',
      isUtilizaListaPrecoSim: { diferente: 'NAO' },
      isUtilizaListaPrecoCombinacao: { igual: 'COMBINACAO' },
      isUtilizaListaPrecoValorCif: { igual: 'VALOR_CIF' },
    },
  ),
  /** Lists of products or lists per customer, and which products the latter let through. */
  TIPO_LISTA_PRECO: ajuste(
    'config.tipoListaPreco',
    { PRODUTO: 1, CLIENTE: 2, CLIENTE_CARREGA_PRODUTOS_FORA_LISTA: 3, CLIENTE_CARREGA_PRODUTOS_LISTA_PADRAO: 4 },
    'PRODUTO',
    {
      isUtilizaListaPrecoProduto: { igual: 'PRODUTO' },
      isUtilizaListaPrecoCliente: { igual: ['CLIENTE', 'CLIENTE_CARREGA_PRODUTOS_FORA_LISTA'] },
      isUtilizaListaPrecoClienteCarregaProdutosForaLista: { igual: 'CLIENTE_CARREGA_PRODUTOS_FORA_LISTA' },
      isUtilizaListaPrecoClienteCarregaProdutosListaPadrao: { igual: 'CLIENTE_CARREGA_PRODUTOS_LISTA_PADRAO' },
    },
  ),
  /** The item's list: chosen, shown only, or shown only when the customer has a default list. */
  ACEITA_LISTA_PRECO: ajuste('config.aceitaListaPrecoProduto', { SIM: 1, SIM_EXB: 2, SIM_EXB_INF: 3 }, 'SIM', {
    getAceitaListaPreco: 'inteiro',
    isAceitaListaPrecoSim: { igual: 'SIM' },
    isAceitaListaPrecoSimExb: { igual: 'SIM_EXB' },
    isAceitaListaPrecoSimExbInf: { igual: 'SIM_EXB_INF' },
  }),
  /** An item may stay without a price list. */
  PERMITE_NAO_INFORMAR_LISTA: ajuste('config.sistema.mobile.permiteNaoInformarLista', SIM_NAO, 'SIM', {
    isPermiteNaoInformarLista: { igual: 'SIM' },
  }),
  /** The order header carries a price list of its own. */
  ACEITA_LISTA_CAPA_PEDIDO: ajuste('config.aceitaListaCapaPedido', SIM_NAO, 'NAO', {
    isAceitaListaCapaPedido: { igual: 'SIM' },
  }),
  /** Price list with which a new order starts; 0 means none. */
  CODIGO_LISTA_PRECO_PADRAO_PEDIDO: ajuste('config.codListaPrecoPadraoPedido', {}, 0, {
    getCodListaPrecoPadraoPedido: 'texto',
    isCodListaPrecoPadraoPedido: { diferente: 0 },
  }),
  /** The same for orders on loan for use ("Comodato"). */
  CODIGO_LISTA_PRECO_PADRAO_COMODATO: ajuste('config.codListaPrecoPadraoComodato', {}, 0, {
    getCodListaPrecoPadraoComodato: 'texto',
    isCodListaPrecoPadraoComodato: { diferente: 0 },
  }),
  /** Items must use the order header's price list. */
  BLOQUEIA_ALTERACAO_LISTA_PRECO_ITENS: ajuste('config.bloqueiaAlteracaoListaPrecoItens', SIM_NAO, 'NAO', {
    isBloqueiaAlteracaoListaPrecoItens: { igual: 'SIM' },
  }),
  /** A changed list in the header offers to reload the items' prices. */
  RECARREGA_PRECOS_TROCA_LISTA: ajuste('config.sistema.mobile.recarregaPrecosTrocaLista', SIM_NAO, 'NAO', {
    isRecarregaPrecosTrocaLista: { igual: 'SIM' },
  }),
  /** Price lists are tied to payment terms. Without a row, the kind of item discount decides. */
  UTILIZA_LISTA_PRECO_CONDICAO_PAGAMENTO: ajuste('config.utilizaListaPrecoCondicaoPagamento', SIM_NAO, 'NAO', {}),
  /** Price lists are tested against the order's freight type. */
  UTILIZA_TIPO_FRETE_VALIDACAO_LISTA_PRECO: ajuste('config.utilizaListaPrecoValidacaoListaPreco', SIM_NAO, 'NAO', {
    isUtilizaTipoFreteValidacaoListaPreco: { diferente: 'NAO' },
  }),
  /** Prices follow quantity ranges. */
  UTILIZA_FAIXA_QUANTIDADE_LISTA_PRECO: ajuste('config.utilizaFaixaQuantidadeListaPreco', SIM_NAO, 'NAO', {
    getUtilizaFaixasListaPreco: 'inteiro',
    isUtilizaFaixasListaPreco: { igual: 'SIM' },
  }),
  /** Promotional prices: fixed (SIM_NAO_ALTERA), or open to be raised but never lowered. */
  UTILIZA_LISTA_PRECO_PROMOCIONAL: ajuste(
    'config.utilizaListaPrecoValorFixo',
    { SIM_NAO_ALTERA: 1, NAO_UTILIZA: 2, SIM_ACRESCIMO: 3 },
    'NAO_UTILIZA',
    {
      isUtilizaListaPromocionalValorFixo: { igual: 'SIM_NAO_ALTERA' },
      isUtilizaListaPromocionalSomenteAcrescimo: { igual: 'SIM_ACRESCIMO' },
    },
  ),
  /** Items made from past sales take today's list price, not the price of then. */
  INICIALIZA_PRECO_LISTA_ITEM_HISTORICO: ajuste(
    'config.sistema.mobile.inicializaPrecoListaItemHistorico',
    SIM_NAO,
    'NAO',
    { isInicializaPrecoListaItemHistorico: { igual: 'SIM' } },
  ),
}
