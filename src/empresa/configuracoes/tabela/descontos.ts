/** Settings of prices typed, discounts, markups, margins and the flexible balance. */
import { ajuste, SIM_NAO } from '../ajuste'

export const descontos = {
  /** Discount of an item: none, typed, or started from the list, the customer, the payment term or quantity ranges. */
  PERCENTUAL_DESCONTO_ITEM: ajuste(
    'config.percentualDescontoItem',
    {
      NAO: 1,
      SIM: 2,
      PERCENTUAL_DESCONTO_ITEM_LISTA_PRECO: 3,
      PERCENTUAL_DESCONTO_ITEM_ESPECIAL_CLIENTE: 4,
      LISTA_PRECO_CONDICAO_PAGAMENTO: 5,
      FAIXA_PRECO_GRUPO_PRODUTO: 7,
    },
    'NAO',
    {
      getPercentualDescontoItem: 'inteiro',
      isPercentualDescontoItem: { igual: 'SIM' },
      isPercentualDescontoItemListaPreco: { igual: 'PERCENTUAL_DESCONTO_ITEM_LISTA_PRECO' },
      isPercentualDescontoItemEspecialCliente: { igual: 'PERCENTUAL_DESCONTO_ITEM_ESPECIAL_CLIENTE' },
      isPercentualDescontoItemListaPrecoCondicaoPagamento: { igual: 'LISTA_PRECO_CONDICAO_PAGAMENTO' },
      isPercentualDescontoItemFaixaPrecoGrupoProduto: { igual: 'FAIXA_PRECO_GRUPO_PRODUTO' },
    },
  ),
  /** Markup percentage of an item. */
  PERCENTUAL_ACRESCIMO_ITEM: ajuste('config.percentualAcrescimoItem', { NAO: 1, SIM: 2 }, 'NAO', {
    getPercentualAcrescimoItem: 'inteiro',
  }),
  /** The unit price may be typed; SIM_ITEM_NAO_PROMOCIONAL leaves promotional prices closed. */
  ACEITA_VALOR_UNITARIO: ajuste('config.aceitaValorUnitario', { SIM: 1, NAO: 2, SIM_ITEM_NAO_PROMOCIONAL: 5 }, 'NAO', {
    getAceitaValorUnitario: 'inteiro',
  }),
  /** The net unit price is typed, and the discount follows from it. */
  INICIALIZA_DESCONTO_VALOR_UN_LIQUIDO: ajuste('config.inicializaDescontoValorUnitarioLiquido', SIM_NAO, 'NAO', {
    isInicializaDescontoValorUnitarioLiquido: { igual: 'SIM' },
  }),
  /** Markup of an item in money. */
  VALOR_ACRESCIMO_ITEM: ajuste('config.valorAcrescimoItem', SIM_NAO, 'NAO', {
    getValorAcrescimoItem: 'texto',
    isValorAcrescimoItem: { igual: 'SIM' },
  }),
  /** A markup in money for the whole item line becomes the markup percentage. */
  GERA_PERCENTUAL_ACRESCIMO_VALOR: ajuste('config.sistema.mobile.geraPercentualAcrescimoValor', SIM_NAO, 'NAO', {
    isGeraPercentualDescontoAcrescimo: { igual: 'SIM' },
  }),
  /** Discounts are typed as a cascade of percentages. */
  ACEITA_BOTAO_CALCULO: ajuste('config.aceitaBotaoCalculo', SIM_NAO, 'NAO', { isAceitaBotaoCalculo: { igual: 'SIM' } }),
  /** The net price must keep to the item's greatest discount and markup. */
  CONTROLA_DESCONTO_MAXIMO: ajuste('config.controlaDescontoMaximo', SIM_NAO, 'NAO', {
    getControlaDescontoMaximo: 'inteiro',
    isControlaDescontoMaximoSim: { igual: 'SIM' },
  }),
  /** Those limits come from the product's record. */
  VALIDA_DESCONTO_ACRESCIMO_MAXIMO_PRODUTO: ajuste('config.validaDescontoAcrescimoMaximoProduto', SIM_NAO, 'NAO', {
    getValidaDescontoAcrescimoMaximoProduto: 'inteiro',
    isValidaDescontoAcrescimoMaximoProduto: { igual: 'SIM' },
  }),
  /** Percentages of the payment term in the order header: taken from its table (1, 7) or typed; 1 keeps them closed. */
  ACEITA_DESCONTO_ACRESCIMO_CONDICAO_PAGAMENTO: ajuste(
    'config.descontoAcrescimoCondicaoPagamento',
    {
      SIM_BUSCA_TABELA_VENCIMENTO: 1,
      SIM_PADRÃO_DESCONTO: 2,
      SIM_PADRÃO_ACRESCIMO: 3,
      SIM_SOMENTE_DESCONTO: 4,
      SIM_SOMENTE_ACRESCIMO: 5,
      NAO_UTILIZA: 6,
      SIM_BUSCA_TABELA_VENCIMENTO_ACEITA: 7,
    },
    'SIM_BUSCA_TABELA_VENCIMENTO',
    {
      getAceitaDescontoAcrescimoCondicaoPagamento: 'texto',
      isBuscaDescontoAcrescimoCondicaoPagamento: {
        igual: ['SIM_BUSCA_TABELA_VENCIMENTO', 'SIM_BUSCA_TABELA_VENCIMENTO_ACEITA'],
      },
    },
  ),
  /** The customer's special discount in the order header: open to change, shown only, or not used. */
  ACEITA_DESCONTO_ESPECIAL: ajuste('config.aceitaDescontoEspecial', { SIM: 1, EXB: 2, NAO: 3 }, 'NAO', {
    getAceitaDescontoEspecial: 'inteiro',
    isAceitaDescontoEspecial: { igual: ['SIM', 'EXB'] },
  }),
  /** The customer's second special discount, on top of the first. */
  ACEITA_DESCONTO_ESPECIAL2: ajuste('config.aceitaDescontoEspecial2', { SIM: 1, EXB: 2, NAO: 3 }, 'NAO', {
    getAceitaDescontoEspecial2: 'inteiro',
    isAceitaDescontoEspecial2: { igual: ['SIM', 'EXB'] },
  }),
  /** Lowest profit margin, in percent, that counts as optimal. */
  MARGEM_LUCRO_OTIMO: ajuste('config.sistema.mobile.margemLucroOtimo', {}, 0, { getMargemLucroOtimo: 'texto' }),
  /** Lowest profit margin, in percent, that counts as good. */
  MARGEM_LUCRO_BOM: ajuste('config.sistema.mobile.margemLucroBom', {}, 0, { getMargemLucroBom: 'texto' }),
  /** Lowest profit margin, in percent, that counts as regular; below it a margin is poor. */
  MARGEM_LUCRO_REGULAR: ajuste('config.sistema.mobile.margemLucroRegular', {}, 0, { getMargemLucroRegular: 'texto' }),
  /** Flexible balance: shown only (SIM), warned of below the debit limit (SAL), or such an order refused (SSB). */
  UTILIZA_SALDO_FLEX: ajuste('config.utilizaSaldoFlex', { SIM: 1, NAO: 2, SAL: 3, SSB: 4 }, 'NAO', {
    getUtilizaSaldoFlex: 'texto',
    isUtilizaSaldoFlex: { diferente: 'NAO' },
    isUtilizaSaldoFlexBloqueio: { igual: 'SSB' },
  }),
}
