/** What the ERP knows: its orders, invoices, titles and sums. */

export interface PedidoDravik {
  numero: number
  idCliente?: number
  dataEmissao?: Date
  dataEntrega?: Date
  ordemCompra?: string
  idCondicaoPagamento?: number
  valorTotal?: number
}

export interface ItemPedidoDravik {
  numero: number
  sequencia: number
  idProduto?: number
  quantidade?: number
  quantidadeFaturada?: number
  preco?: number
  valorTotal?: number
}

export interface ViewInformacaoPedidoDravik {
  /** The order's id on the server. */
  idPedido: number
  destacadores?: string
  observacao?: string
}

/**
 * Fields of the order and of a single item stand side by side in one row. All are optional, so the
 * type promises no key.
 */
export interface ViewPedidosDiretos {
  origem?: string
  /**
   * Text here, while a customer's `tipoPedido` is a number: a strict comparison with the
   * `TipoPedido` codes never holds.
   */
  tipoPedido?: string
  pedidoDravik?: number
  idCliente?: number
  dataEntrada?: Date
  /** Read flag: 0 until the user opened the order. */
  lido?: number | boolean
  sequencia?: number
  dataEntrega?: Date
  idProduto?: number
  quantidade?: number
  preco?: number
  valorTotal?: number
  valorPedido?: number
}

/**
 * Any part of the link may be missing, so check the note's fields before looking up an invoice.
 */
export interface ViewVinculacaoPedidoBlv {
  pedidoBlv?: number
  itemPedidoBlv?: number
  pedidoDravik?: number
  serieNota?: string
  numeroNota?: number
  sequenciaNota?: number
}

export interface NotaFiscal {
  /**
   * Series and number together tie the items to their invoice. Series 0 is valid, and a row may
   * hold it as a number: test for a missing value, not for a falsy one.
   */
  serie: string
  numero: number
  idCliente?: number
  dataEmissao?: Date
  dataHoraEmissao?: Date
  idCondicaoPagamento?: number
  idTransportador?: number
  valorFatura?: number
}

export interface ItemNotaFiscal {
  serie: string
  numero: number
  sequencia: number
  idProduto?: number
  /** Empty or "F" for a billed item; anything else was returned. */
  situacao?: string
  dataEmissao?: Date
  idListaPrecoProduto?: number
  tipoCfop?: string
  quantidadeVendida?: number
  precoVendaItem?: number
  precoVendaFatura?: number
  valorTotalItem?: number
  valorFatura?: number
}

export interface TitulosAbertos {
  idCliente?: number
  dataVencimento?: Date
  /**
   * Text, unlike the `numero` of orders and invoices.
   */
  numero?: string
  desdobramento?: string
  parcela?: string
  sigla?: string
  tipo?: string
  dataEmissao?: Date
  valor?: number
  idLocalCobranca?: number
}

/**
 * The customer is named by `idErp`, not by `idCliente`: take the field of the same name from
 * `Cliente` to search here.
 */
export interface PrecoVenda {
  /** The customer's ERP code. */
  idErp: number
  idProduto: number
  dataEmissao?: Date
  precoVendaItem?: number
  quantidadeVendida?: number
}

export interface ApuracaoComissaoRepresentante {
  idRepresentante: number
  dataInicialApuracao: Date
  dataFinalApuracao: Date
  situacao?: number
  valorFaturado?: number
  valorDevolvido?: number
  percentualComissao?: number
  valorComissao?: number
  valorAdiantamento?: number
  valorLiquido?: number
}

/**
 * Representative, date and `tipo` must be present; the three totals may be missing, so give them a
 * default before adding them up.
 */
export interface RelatorioMobile {
  idRepresentante: number
  dataFaturamento: Date
  tipo: number
  valorTotal?: number
  quantidadeTotal?: number
  pesoTotal?: number
}
