/** Settings of payment, minimum values, freight and taxes. */
import { ajuste, SIM_NAO } from '../ajuste'

export const pagamento = {
  /** The payment term `CONDICAO_DIGITADA` lets the user type the due dates. */
  ACEITA_DIGITACAO_VENCIMENTO: ajuste('config.aceitaDigitacaoVencimento', { SIM: 'true', NAO: 'false' }, 'NAO', {
    getAceitaDigitacaoVencimento: 'texto',
    isAceitaDigitacaoVencimento: { igual: 'SIM' },
  }),
  /** With 6, an order offers only the customer's default term and the cash terms; every other value restricts nothing. */
  ACEITA_CONDICAO_PAGAMENTO: ajuste('config.aceitaCondicaoPagamento', { NAO: 1, SIM_PERMITE_A_VISTA: 6 }, 'NAO', {
    isCondicaoPagamentoPermiteAVista: { igual: 'SIM_PERMITE_A_VISTA' },
  }),
  /** Collection place of an order; only CONDICAO_PAGAMENTO loads it from the payment term. */
  ACEITA_LOCAL_COBRANCA: ajuste('config.aceitaLocalCobranca', { NAO: 1, SIM: 2, CONDICAO_PAGAMENTO: 3 }, 'NAO', {
    isAceitaLocalCobrancaoCondicaoPagamento: { igual: 'CONDICAO_PAGAMENTO' },
  }),
  /** An order's sale value must reach the minimum below. */
  VALIDA_VALOR_MINIMO_PEDIDO: ajuste('config.validaValorMinimoPedido', SIM_NAO, 'NAO', {
    isValidaValorMinimoPedido: { igual: 'SIM' },
  }),
  /** A decimal number in text, for `Parse.Float`; 0 means no minimum. */
  VALOR_MINIMO_PEDIDO: ajuste('config.valorMinimoPedido', { DEFAULT: 0 }, 'DEFAULT', { getValorMinimoPedido: 'texto' }),
  /** An order's total must reach the minimum of its payment term. */
  VALIDA_VALOR_MINIMO_PEDIDO_VENCIMENTO: ajuste('config.validaValorMinimoPedidoVencimento', SIM_NAO, 'NAO', {
    isValidaValorMinimoPedidoVencimento: { igual: 'SIM' },
  }),
  /** Each instalment must reach the minimum below. */
  VALIDA_VALOR_PARCELA_MINIMA: ajuste('config.validaValorParcelaMinima', SIM_NAO, 'NAO', {
    isValidaValorParcelaMinima: { igual: 'SIM' },
  }),
  /** 0 means no minimum. */
  VALOR_MINIMO_PARCELA: ajuste('config.valorMinimoParcela', {}, 0, { getValorMinimoParcela: 'decimal' }),
  /** Freight type with which a new order starts. */
  TIPO_FRETE_TRANSPORTADORA: ajuste('config.tipoFreteTransportadora', { SEMTIPO: 0, PAGO: 1, APAGAR: 2 }, 'SEMTIPO', {
    getTipoFreteTransportadora: 'texto',
  }),
  /** The server calculates the taxes of orders online. */
  CALCULA_TRIBUTACAO: ajuste('config.sistema.mobile.calculaTributacao', SIM_NAO, 'NAO', {
    isCalculaTributacao: { igual: 'SIM' },
  }),
  /** Freight and expenses are apportioned into the IPI. */
  CALCULA_IPI_FRETE: ajuste('config.calculaIpiFrete', {}, false, { isCalculaIpiFrete: 'booleano' }),
  /** The ERP's own ICMS rule is in use. */
  UTILIZA_REGRA_TRIBUTARIA_ICMS: ajuste('config.utilizaRegraTributariaICMS', SIM_NAO, 'NAO', {
    isUtilizaRegraTributariaICMS: { diferente: 'NAO' },
  }),
  /** The company's state, two letters. */
  EMPRESA_ESTADO: ajuste('empresa.estado', {}, '', { getEmpresaEstado: 'texto' }),
  EMPRESA_PERCENTUAL_ICMS: ajuste('empresa.percentualIcms', {}, 0, { getEmpresaPercentualIcms: 'numero' }),
  /** Class in the Simples Nacional regime; only "not in it" has a name. */
  EMPRESA_ENQUADRAMENTO_SIMPLES: ajuste('empresa.enquadramentoSimples', { NAO: 2 }, 'NAO', {
    getEmpresaEnquadramentoSimples: 'inteiro',
  }),
  /** Industry, wholesale, both or neither. */
  EMPRESA_ATIVIDADE: ajuste(
    'empresa.atividade',
    {
      EMPRESA_ATIVIDADE_NAO: 0,
      EMPRESA_ATIVIDADE_INDUSTRIA: 1,
      EMPRESA_ATIVIDADE_ATACADO: 2,
      EMPRESA_ATIVIDADE_INDUSTRIA_ATACADO: 3,
    },
    'EMPRESA_ATIVIDADE_NAO',
    { getAtividadeEmpresa: 'texto' },
  ),
}
