/** Settings of the order header, of transaction types and of items. */
import { ajuste, SIM_NAO } from '../ajuste'

export const pedidos = {
  /** Order type of new orders; under SEMPRE_… the customer and the outbound type don't replace it. */
  TIPO_PEDIDO: ajuste(
    'empresa.tipoPedido',
    {
      CONSUMO: 1,
      INDUSTRIALIZACAO: 2,
      SEMPRE_CONSUMO: 3,
      SEMPRE_INDUSTRIALIZACAO: 4,
      REVENDA: 5,
      SEMPRE_REVENDA: 6,
      REVENDA_CONSUMIDOR: 7,
      SEMPRE_REVENDA_CONSUMIDOR: 8,
    },
    0,
    { getTipoPedido: 'inteiro' },
  ),
  /** Carrier with which a new order starts; 0 means none. */
  TRANSPORTADOR: ajuste('empresa.transportador', {}, 0, { getTransportador: 'inteiro' }),
  /** The customer's purchase-order number: one per order (SIM) or one per item. */
  UTILIZA_ORDEM_COMPRA: ajuste('config.utilizaOrdemCompra', { NAO: 1, SIM: 2, ITEM: 3 }, 'NAO', {
    getUtilizaOrdemCompra: 'inteiro',
    isUtilizaOrdemCompraSim: { igual: 'SIM' },
  }),
  /** Where an order's representative kind comes from. */
  INICIALIZA_TIPO_REPRESENTANTE: ajuste(
    'config.inicializaTipoRepresentante',
    { INICIALIZA_TIPO_REPRESENTANTE_CLIENTE: 1, INICIALIZA_TIPO_REPRESENTANTE_REPRESENTANTE: 2 },
    'INICIALIZA_TIPO_REPRESENTANTE_CLIENTE',
    {
      getInicializaTipoRepresentante: 'inteiro',
      isInicializaTipoRepresentanteCliente: { igual: 'INICIALIZA_TIPO_REPRESENTANTE_CLIENTE' },
    },
  ),
  /** Delivery date of an order. Only the kinds with DIAS_PRAZO change the creation day with which it starts. */
  ACEITA_DATA_ENTREGA_PEDIDO: ajuste(
    'config.aceitaDataEntregaPedido',
    {
      ACEITA_NAO_INICIALIZA: 1,
      ACEITA_INICIALIZA_DATA_INCLUSAO: 2,
      NAO_ACEITA_INICIALIZA_DATA_INCLUSAO: 3,
      NAO_ACEITA_DATA_LIBERACAO_MAIS_DIAS_PRAZO: 4,
      NAO_ACEITA_DATA_UTLIZA_DATA_FIXA: 5,
      ACEITA_UTILIZA_DATA_INCLUSAO_MAIS_DIAS_PRAZO: 6,
      ACEITA_UTILIZA_DATA_INCLUSAO_MAIS_DIAS_PRAZO_PRODUTO: 7,
    },
    'ACEITA_NAO_INICIALIZA',
    { getAceitaDataEntregaPedido: 'inteiro' },
  ),
  /** Days added to the delivery date. */
  DIAS_PRAZO_ENTREGA: ajuste('config.diasPrazoEntrega', {}, 0, { getDiasPrazoEntrega: 'inteiro' }),
  /** A delivery date that is past when the order is uploaded becomes today (NAO_INICIALIZA). */
  BLOQUEIA_DATA_ENTREGA_LIBERACAO: ajuste(
    'config.bloqueiaDataEntregaLiberacao',
    { NAO: 1, SIM: 2, NAO_INICIALIZA: 3 },
    'NAO',
    {
      getBloqueiaDataEntregaLiberacao: 'texto',
      isBloqueiaDataEntregaLiberacaoSim: { igual: 'SIM' },
      isBloqueiaDataEntregaLiberacaoInicializa: { igual: 'NAO_INICIALIZA' },
    },
  ),
  /** Outbound type of an order; an order without one is refused only with SIM_OBRIGATORIO. */
  ACEITA_ESPECIE_SAIDA: ajuste(
    'config.aceitaEspecieSaida',
    { SIM: 1, NAO: 2, NAO_CARREGA_PADRAO: 3, SIM_SOMENTE_EXIBICAO: 4, SIM_OBRIGATORIO: 5 },
    'NAO',
    { getAceitaEspecieSaida: 'inteiro' },
  ),
  /** The company's default outbound type; 0 means none. */
  ESPECIE_SAIDA_PADRAO: ajuste('config.especieSaidaPadrao', { DEFAULT: 0 }, 'DEFAULT', {
    getEspecieSaidaPadrao: 'inteiro',
  }),
  /** Default outbound type for EDI; it goes before the company's. */
  ESPECIE_SAIDA_PADRAO_EDI: ajuste('config.especieSaidaPadraoEDI', { DEFAULT: 0 }, 'DEFAULT', {
    getEspecieSaidaPadraoEDI: 'inteiro',
  }),
  /** Default outbound type of trade-fair orders; it goes before both others. */
  ESPECIE_SAIDA_PADRAO_FEIRA: ajuste('config.especieSaidaPadraoFeira', { DEFAULT: 0 }, 'DEFAULT', {
    getEspecieSaidaPadraoFeira: 'inteiro',
  }),
  /** Whether more than one transaction type is accepted: counted, never read from its own key. */
  UTILIZA_TIPO_TRANSACAO: ajuste('config.utilizaTipoTransacao', SIM_NAO, 'NAO', {}),
  /** Transaction type 1, sale. */
  TIPO_TRANSACAO_VENDA: ajuste('config.tipoTransacaoVenda', SIM_NAO, 'NAO', { getTipoTransacaoVenda: 'inteiro' }),
  /** Transaction type 2, exchange. */
  TIPO_TRANSACAO_TROCA: ajuste('config.tipoTransacaoTroca', SIM_NAO, 'NAO', { getTipoTransacaoTroca: 'inteiro' }),
  /** Transaction type 3, bonus. */
  TIPO_TRANSACAO_BONIFICACAO: ajuste('config.tipoTransacaoBonificacao', SIM_NAO, 'NAO', {
    getTipoTransacaoBonificacao: 'inteiro',
  }),
  /** Transaction type 4, consignment. */
  TIPO_TRANSACAO_CONSIGNACAO: ajuste('config.tipoTransacaoConsignacao', SIM_NAO, 'NAO', {
    getTipoTransacaoConsignacao: 'inteiro',
  }),
  /** Transaction type 5, loan for use. */
  TIPO_TRANSACAO_COMODATO: ajuste('config.tipoTransacaoComodato', SIM_NAO, 'NAO', {
    getTipoTransacaoComodato: 'inteiro',
  }),
  /** Transaction type 6, trade fair. */
  TIPO_TRANSACAO_FEIRA: ajuste('config.tipoTransacaoFeira', SIM_NAO, 'NAO', { getTipoTransacaoFeira: 'inteiro' }),
  /** All items of an order bear one transaction type. */
  TIPO_TRANSACAO_UNICA_PEDIDO: ajuste('config.sistema.mobile.tipoTransacaoUnicaPedido', SIM_NAO, 'NAO', {
    isTipoTransacaoUnicaPedido: { igual: 'SIM' },
  }),
  /** The customer that stands for sales to the final consumer; 0 means none. */
  CLIENTE_VENDA_CONSUMIDOR: ajuste('config.clienteVendaConsumidor', { DEFAULT: 0 }, 'DEFAULT', {
    getClienteVendaConsumidor: 'inteiro',
  }),
  /** Whether orders may be taken for that customer. */
  PERMITE_INCLUIR_VENDA_CONSUMIDOR_FINAL_NAO: ajuste('config.permiteIncluirVendaConsumidorFinal', SIM_NAO, 'NAO', {
    getPermiteIncluirVendaConsumidorFinal: 'inteiro',
    isAceitaInclusaoVendaConsumidorFinal: { igual: 'SIM' },
  }),
  /** The same product twice in one order. */
  ITENS_REPETIDOS_PEDIDO: ajuste('config.itensRepetidosPedido', { ALERTA: 1, NAO: 2, BLOQUEIA: 3 }, 'NAO', {
    isItensRepetidosPedidoBloqueia: { igual: 'BLOQUEIA' },
    isItensRepetidosPedidoAlerta: { igual: 'ALERTA' },
  }),
  /** Whether the same product under two transaction types counts as two items. */
  CONSIDERA_OPERACAO_ITENS_REPETIDOS_PEDIDO: ajuste('config.consideraOperacaoItensRepetidosPedido', SIM_NAO, 'NAO', {
    // No slip: it is under "NAO" that the companies' transaction types count.
    isConsideraOperacaoItensRepetidosPedido: { igual: 'NAO' },
  }),
  /** Delivery date of each item, empty at first or the order's. */
  ACEITA_DATA_ENTREGA_ITEM: ajuste(
    'config.aceitaDataEntregaItem',
    { NAO_ACEITA: 1, ACEITA_NAO_INICIALIZA: 2, ACEITA_INICIALIZA_DATA_PEDIDO: 3 },
    'NAO_ACEITA',
    {
      getAceitaDataEntregaItem: 'inteiro',
      isAceitaDataEntregaItem: { diferente: 'NAO_ACEITA' },
      isDataEntregaItemDigitada: { igual: 'ACEITA_NAO_INICIALIZA' },
    },
  ),
  /** An observation on each item. */
  ACEITA_OBSERVACAO_ITEM: ajuste('config.aceitaObservacaoItem', SIM_NAO, 'NAO', {
    getAceitaObservacaoItem: 'inteiro',
    isAceitaObservacaoItem: { igual: 'SIM' },
  }),
  /** Whether orders are taken at all. */
  UTILIZA_FUNCIONALIDADE_PEDIDOS: ajuste('config.sistema.mobile.utilizaFuncionalidadePedidos', SIM_NAO, 'SIM', {
    getUtilizaFuncionalidadePedidos: 'inteiro',
    isUtilizaFuncionalidadePedidos: { igual: 'SIM' },
  }),
  /** The ERP's billing and blocking positions beside each order. */
  UTILIZA_POSICOES_PEDIDO: ajuste('config.sistema.mobile.utilizaPosicoesPedido', SIM_NAO, 'NAO', {
    isUtilizaPosicoesPedido: { igual: 'SIM' },
  }),
  /** Orders and invoices matched many to many. NAO is 0 here. */
  UTILIZA_FATURAMENTO_PARCIAL_PEDIDOS: ajuste('config.utilizaFaturamentoParcialPedidos', { SIM: 1, NAO: 0 }, 'NAO', {
    isUtilizaFaturamentoParcialPedidos: { igual: 'SIM' },
  }),
  /** By order: a synchronisation that is given no orders uploads none. */
  TIPO_SINCRONIZACAO_PEDIDO: ajuste(
    'config.sistema.mobile.tipoSincronizacaoPedido',
    { NORMAL: 1, POR_PEDIDO: 2 },
    'NORMAL',
    { getTipoSincronizacaoPedido: 'texto', isTipoSincronizacaoPedidoPorPedido: { igual: 'POR_PEDIDO' } },
  ),
}
