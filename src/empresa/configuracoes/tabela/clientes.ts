/** Settings of synchronisation, home screen, customers and visits. */
import { ajuste, SIM_NAO } from '../ajuste'

export const clientes = {
  /** Schema revision of this database, written by the app itself; 0 for one not yet created. */
  REVISAO: ajuste('config.sistema.mobile.revisao', {}, 0, { getRevisao: 'inteiro' }),
  /** Days that a profile may go without synchronising. */
  QTD_DIAS_SEM_SINCRONIZAR: ajuste('config.sistema.mobile.qtdDiasSemSincronizar', { DEFAULT: 7 }, 'DEFAULT', {
    getLimiteDiasSemSincronizar: 'texto',
  }),
  /** Invoices held by months, or the newest ones of each customer. */
  INTEGRACAO_NF: ajuste('config.sistema.mobile.integracaoNF', { PERIODO: 1, QUANTIDADE: 2 }, 'PERIODO', {
    isModoIntegracaoNfPeriodo: { igual: 'PERIODO' },
    isModoIntegracaoNfQuantidade: { igual: 'QUANTIDADE' },
  }),
  MESES_INTEGRACAO_NF: ajuste('config.sistema.mobile.mesesIntegracaoNF', { DEFAULT: 3 }, 'DEFAULT', {
    getMesesIntegracaoNF: 'inteiro',
  }),
  QUANTIDADE_INTEGRACAO_NF: ajuste('config.sistema.mobile.quantidadeIntegracaoNF', { DEFAULT: 4 }, 'DEFAULT', {
    getQuantidadeIntegracaoNF: 'texto',
  }),
  /** Months of orders held that were entered outside the app. */
  MESES_INTEGRACAO_PEDIDOS_DIRETOS: ajuste(
    'config.sistema.mobile.mesesIntegracaoPedidosDiretos',
    { DEFAULT: 3 },
    'DEFAULT',
    { getMesesIntegracaoPedidosDiretos: 'inteiro' },
  ),
  /** Months of last-sale prices held. */
  MESES_INTEGRACAO_PRECO_VENDA: ajuste('config.sistema.mobile.mesesIntegracaoPrecoVenda', { DEFAULT: 3 }, 'DEFAULT', {
    getMesesIntegracaoPrecoVenda: 'inteiro',
  }),
  /** Telemarketing contacts held per customer. */
  QUANTIDADE_CONTATOS_TELEMARKETING: ajuste(
    'config.sistema.mobile.quantidadeContatosTelemarketing',
    { DEFAULT: 10 },
    'DEFAULT',
    { getQuantidadeContatosTelemarketing: 'inteiro' },
  ),
  /** The home screen announces unread orders that were entered outside the app. */
  UTILIZA_NOTIFICACAO_PEDIDO_DIRETOS: ajuste('config.sistema.mobile.utilizaNotificacaoPedidosDiretos', SIM_NAO, 'NAO', {
    getUtilizaNotificacaoPedidosDiretos: 'texto',
    isUtilizaNotificacaoPedidosDiretos: { igual: 'SIM' },
  }),
  /** The home screen announces a newer app version. */
  UTILIZA_NOTIFICACAO_NOVA_VERSAO_DISPONIVEL: ajuste(
    'config.sistema.mobile.utilizaNotificacaoNovaVersaoDisponivel',
    { SIM: 1, NAO: 2, SIM_POPOVER: 3 },
    'NAO',
    {
      getUtilizaNotificacaoNovaVersaoDisponivel: 'texto',
      isUtilizaNotificacaoNovaVersaoDisponivel: { igual: ['SIM', 'SIM_POPOVER'] },
    },
  ),
  /** The report of telemarketing contacts. */
  UTILIZA_CONTATO_TELEMARKETING: ajuste('config.utilizaContatoTelemarketing', SIM_NAO, 'NAO', {
    isUtilizaContatoTelemarketing: { igual: 'SIM' },
  }),
  /** Customers may be created and changed. */
  PERMITE_MANUTENCAO_CLIENTES: ajuste('config.sistema.mobile.permiteManutencaoClientes', SIM_NAO, 'NAO', {
    isPermiteManutencaoClientes: { igual: 'SIM' },
  }),
  /** A customer needs at least one contact. */
  OBRIGA_CLIENTE_CONTATO: ajuste('config.obrigaClienteContato', SIM_NAO, 'NAO', {
    isObrigaClienteContato: { igual: 'SIM' },
  }),
  /** The state registration of a new legal entity starts as exempt. */
  INICIALIZA_INSCRICAO_ESTADUAL: ajuste('config.inicializaInscricaoEstadual', SIM_NAO, 'NAO', {
    isInicializaInscricaoEstadual: { igual: 'SIM' },
  }),
  /** The customer form is filled from the public data of the document typed. */
  UTILIZA_RECEITA_WS: ajuste('config.utilizaReceitaWS', SIM_NAO, 'NAO', { isUtilizaReceitaWS: { igual: 'SIM' } }),
  /** Marks customers with overdue titles. */
  EXIBE_MARCADOR_TITULO_ATRASADO: ajuste('config.sistema.mobile.exibeMarcadorTituloAtraso', SIM_NAO, 'NAO', {
    getExibeMarcadorTituloAtraso: 'texto',
  }),
  /** Marks customers without an invoice within the days below. */
  EXIBE_MARCADOR_SEM_FATURAMENTO: ajuste('config.sistema.mobile.exibeMarcadorSemFaturamento', SIM_NAO, 'NAO', {
    getExibeMarcadorSemFaturamento: 'texto',
  }),
  QTD_DIAS_MARCADOR_SEM_FATURAMENTO: ajuste(
    'config.sistema.mobile.qtdDiasMarcadorSemFaturamento',
    { DEFAULT: 30 },
    'DEFAULT',
    { getQuantidadeDiasMarcadorSemFaturamento: 'texto' },
  ),
  /** Orders of blocked customers: let through or refused. */
  PERMITE_INCLUIR_PEDIDO_CLIENTE_BLOQUEADO: ajuste(
    'config.permiteIncluirPedidoClienteBloqueado',
    { ALERTA: 1, BLOQUEIA: 2 },
    'ALERTA',
    {
      isPermiteIncluirPedidoClienteBloqueadoAlerta: { igual: 'ALERTA' },
      isPermiteIncluirPedidoClienteBloqueadoBloqueia: { igual: 'BLOQUEIA' },
    },
  ),
  /** Credit limit exceeded: ALERTA and BLOQUEIA alike only warn. */
  BLOQUEIA_LIMITE_CREDITO: ajuste('config.bloqueiaLimiteCredito', { NAO: 1, ALERTA: 2, BLOQUEIA: 3 }, 'NAO', {
    isAlertaLimiteCredito: { diferente: 'NAO' },
  }),
  /** Of the orders not yet sent, the credit limit counts only those paid in cash. */
  CONSIDERA_VENDAS_A_VISTA: ajuste('config.consideraVendasAVista', SIM_NAO, 'NAO', {
    isConsideraVendasAVista: { igual: 'SIM' },
  }),
  /** Choosing an order's customer offers those of today's route. */
  UTILIZA_VENDAS_ROTA_DIARIA: ajuste('config.sistema.mobile.utilizaVendasRotaDiaria', SIM_NAO, 'NAO', {
    isUtilizaVendasRotaDiaria: { igual: 'SIM' },
  }),
  /** A customer's invoices open as statistics, not as a list. */
  EXIBE_NOTAS_FISCAIS_AGRUPADAS: ajuste('config.sistema.mobile.exibeNotasFiscaisAgrupadas', SIM_NAO, 'NAO', {
    isExibeNotasFiscaisAgrupadas: { igual: 'SIM' },
  }),
  /** Only the representative's own invoices. */
  RESTRINGE_NOTA_FISCAL_REPRESENTANTE: ajuste('config.restringeNotaFiscalRepresentante', SIM_NAO, 'NAO', {
    isRestringeNotaFiscalRepresentante: { igual: 'SIM' },
  }),
  /** Position check-in when a visit is registered as done. */
  UTILIZA_CHECKIN: ajuste(
    'config.sistema.mobile.utilizaCheckin',
    { NAO: 1, SIM_NAO_OBRIGATORIO: 2, SIM_OBRIGATORIO: 3 },
    'NAO',
    { getUtilizaCheckin: 'texto', isUtilizaCheckin: { igual: ['SIM_NAO_OBRIGATORIO', 'SIM_OBRIGATORIO'] } },
  ),
  /** A check-in too far from the customer is refused. */
  VALIDA_RAIO_CHECKIN: ajuste('config.sistema.mobile.validaRaioCheckin', SIM_NAO, 'NAO', {
    getValidaRaioCheckin: 'texto',
    isValidaRaioCheckin: { igual: 'SIM' },
  }),
  /** Largest distance of a check-in, in whole kilometres. */
  RAIO_CHECKIN: ajuste('config.sistema.mobile.raioCheckin', { DEFAULT: 0 }, 'DEFAULT', { getRaioCheckin: 'texto' }),
  /** Observation on a visit that did not take place. */
  ACEITA_OBSERVACAO_ATIVIDADE_NAO_REALIZADO: ajuste(
    'config.aceitaObservacaoAtividadeNaoRealizado',
    { NAO: 1, SIM: 2, SIM_OBRIGATORIO: 3 },
    'SIM',
    {
      getAceitaObservacaoAtividadeNaoRealizado: 'inteiro',
      isAceitaObservacaoAtividadeNaoRealizado: { diferente: 'NAO' },
    },
  ),
  /** Observation on a cancelled visit. */
  ACEITA_OBSERVACAO_ATIVIDADE_CANCELAMENTO: ajuste(
    'config.aceitaObservacaoAtividadeCancelamento',
    { NAO: 1, SIM: 2, SIM_OBRIGATORIO: 3 },
    'SIM',
    {
      getAceitaObservacaoAtividadeCancelamento: 'inteiro',
      isAceitaObservacaoAtividadeCancelamento: { diferente: 'NAO' },
    },
  ),
  /** After a new order the app offers to register the visit. */
  INCLUI_ATIVIDADE_APOS_PEDIDO: ajuste('config.sistema.mobile.incluiAtividadeAposPedido', SIM_NAO, 'NAO', {
    isIncluiAtividadeAposPedido: { igual: 'SIM' },
  }),
}
