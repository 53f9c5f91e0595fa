/** Orders with their items, and the codes that they carry. */

export interface Pedido {
  /** Local id, given by the database at the first save. */
  idPedido: number
  /** The order's id on the server; missing until it was sent. */
  idPedidoBlv?: number
  idPedidoErp?: number
  /** A `PedidoPosicao`. */
  posicao?: number
  /** A `PedidoPosicaoFaturamento`. */
  idPosicaoPedido?: number
  /** A `PedidoPosicaoBloqueio`. */
  idPosicaoBloqueio?: number
  dataInclusao?: Date
  dataUltimaAlteracaoMobile?: Date
  idRepresentante?: number
  tipoRepresentante?: number
  enviaEmail?: boolean
  idCliente?: number
  tipoTransacao?: number
  /** A `TipoPedido`. */
  tipoPedido?: number
  idEspecieSaida?: number
  idTransportador?: number
  tipoFrete?: number
  idTransportadorRedespacho?: number
  tipoFreteRedespacho?: number
  idCondicaoPagamento?: number
  idLocalCobranca?: number
  idListaPrecoProduto?: number
  idVendedor?: number
  idVendedorInterno?: number
  dataEntrega?: Date
  zonaFranca?: boolean
  clienteForaRota?: boolean
  ordemCompra?: string
  observacao?: string
  idDescontoEspecial?: number
  idDescontoEspecial2?: number
  percentualDescontoEspecial?: number
  percentualDescontoEspecial2?: number
  segundoDescontoCumulativo?: boolean
  /** A `TipoPercentualCondicaoPagamento`. */
  tipoPercentualCondicaoPagamento?: number
  percentualDescontoAcrescimoCondPgto?: number
  /** Money, or the empty text until the user types a value. */
  frete?: number | ''
  seguro?: number | ''
  despesaAcessoria?: number | ''
  valorTotal?: number
  valorTotalBruto?: number
  valorMercadorias?: number
  valorDescontos?: number
  valorAcrescimos?: number
  valorIcms?: number
  valorIcmsSt?: number
  valorIpi?: number
  valorTransacaoVenda?: number
  valorTransacaoTroca?: number
  valorTransacaoBonificacao?: number
  valorTransacaoConsignacao?: number
  valorTransacaoComodato?: number
  valorTransacaoFeira?: number
  quantidadeTotal?: number
  pesoLiquidoTotal?: number
  margemLucro?: number
  margemLucroEnquadramento?: number
  saldoFlexivel?: number
  possuiDadosTributacao?: boolean
  dataUltimaAlteracao?: Date
}

export interface PedidoDescontoAcrescimo {
  idPedido: number
  sequencia: number
  percentual?: number
}

export interface PedidoCondicaoPagamento {
  idPedido: number
  sequencia: number
  valor?: number
}

export interface ItemPedido {
  idPedido: number
  /** Number of the item within its order, from 1. */
  sequencia: number
  idProduto?: number
  idCombinacao?: number
  idListaPrecoProduto?: number
  idGradeFechada?: number
  tipoTransacao?: number
  quantidade?: number
  quantidadeCaixa?: number
  pesoLiquidoTotal?: number
  valorUnitarioPadrao?: number
  valorUnitario?: number
  valorUnitarioLiquido?: number
  valorUnitarioLiquidoPorUnidade?: number
  percentualAcrescimo?: number
  percentualDesconto?: number
  valorAcrescimo?: number
  valorDesconto?: number
  indiceCurso?: number
  curso?: number
  valorTotalBruto?: number
  valorTotalLiquido?: number
  margemLucro?: number
  margemLucroEnquadramento?: number
  saldoDescontoAcrescimoFlexivel?: number
  dataEntrega?: Date
  ordemCompra?: string
  observacao?: string
  idPosicaoPedido?: number
  idPosicaoBloqueio?: number
  possuiDadosTributacao?: boolean
  percentualIpi?: number
  baseIpi?: number
  valorIpi?: number
  idSituacaoTributariaIpi?: number
  clienteIpiSuspenso?: number
  percentualIcms?: number
  baseIcms?: number
  valorIcms?: number
  idSituacaoTributariaIcms?: number
  clienteIcmsSuspenso?: number
  percentualInterestadualUnico?: number
  percentualReducaoBaseIcms?: number
  percentualDiferimentoParcial?: number
  percentualFundoCombatePobreza?: number
  descontoIsencaoIcms?: number
  percentualIcmsSt?: number
  baseIcmsSt?: number
  valorIcmsSt?: number
  percentualMvaIcmsSt?: number
  percentualReducaoBaseIcmsSt?: number
  carregadoPrecoPromocional?: boolean
}

export interface ItemPedidoGrade {
  idPedido: number
  sequencia: number
  idProduto: number
  /** Position of the size in the product's grid. */
  itemGrade: number
  idGradeFechada?: number
  quantidade?: number
}

export interface ItemPedidoDesconto {
  idPedido: number
  sequencia: number
  /** Position of the discount in the item's list, from 1. */
  desconto: number
  percentual?: number
}

export interface PosicaoPedido {
  idPosicaoPedido: number
  descricao?: string
}

export interface Destacador {
  idDestacador: number
  descricao?: string
}

/** Position of an order on the phone (`posicao`). */
export const PedidoPosicao = {
  /** Not yet sent. */
  PENDENTE: 1,
  /** Sent, or received from the server. */
  SINCRONIZADO: 2,
  /** Marked to be sent again. */
  AGUARDANDO_REENVIO: 3,
} as const
export type PedidoPosicao = (typeof PedidoPosicao)[keyof typeof PedidoPosicao]

/** Block positions in the ERP (`idPosicaoBloqueio`): ids of `PosicaoPedido`. */
export const PedidoPosicaoBloqueio = {
  BLOQUEADO: 41,
  PARCIALMENTE_BLOQUEADO: 42,
  LIBERADO: 43,
} as const
export type PedidoPosicaoBloqueio = (typeof PedidoPosicaoBloqueio)[keyof typeof PedidoPosicaoBloqueio]

/** Invoicing positions in the ERP (`idPosicaoPedido`): ids of `PosicaoPedido`. The `_SEM_PXN` ones are the older codes. */
export const PedidoPosicaoFaturamento = {
  FATURADO: 31,
  NAO_FATURADO: 32,
  PARCIALMENTE_FATURADO: 33,
  CANCELADO: 39,
  NAO_FATURADO_SEM_PXN: 1,
  BLOQUEADO_SEM_PXN: 2,
  RECUSADO_SEM_PXN: 3,
  FATURADO_SEM_PXN: 22,
  CANCELADO_SEM_PXN: 99,
} as const
export type PedidoPosicaoFaturamento = (typeof PedidoPosicaoFaturamento)[keyof typeof PedidoPosicaoFaturamento]

/** The positions offered in the order list's filter. */
export const PosicoesParaSelecao = {
  FATURADO: 31,
  NAO_FATURADO: 32,
  PARCIALMENTE_FATURADO: 33,
  CANCELADO: 39,
  BLOQUEADO: 41,
  PARCIALMENTE_BLOQUEADO: 42,
} as const
export type PosicoesParaSelecao = (typeof PosicoesParaSelecao)[keyof typeof PosicoesParaSelecao]

/**
 * Last position, counted from 0, of the lists of typed entries: each list has six entries, not five. Loops run up to
 * and including it.
 */
export const PedidoNumeroDescontoAcrescimo = 5
export const PedidoNumeroCondicaoPagamento = 5
export const PedidoNumeroDescontoAcrescimoItem = 5

/** What an order item does with the goods (`tipoTransacao`). */
export const TIPO_TRANSACAO_VENDA = 1
export const TIPO_TRANSACAO_TROCA = 2
export const TIPO_TRANSACAO_BONIFICACAO = 3
export const TIPO_TRANSACAO_CONSIGNACAO = 4
export const TIPO_TRANSACAO_COMODATO = 5
export const TIPO_TRANSACAO_FEIRA = 6

/** Type of an order (`tipoPedido`). */
export const TipoPedido = {
  CONSUMO: 1,
  INDUSTRIALIZACAO: 2,
  REVENDA: 3,
  REVENDA_CONSUMIDOR: 4,
} as const
export type TipoPedido = (typeof TipoPedido)[keyof typeof TipoPedido]

/** The order types as the user sees them; also the rows of table `TipoPedido`. */
export const tipoPedidoDisponiveis: readonly { idTipoPedido: TipoPedido; descricao: string }[] = [
  { idTipoPedido: TipoPedido.CONSUMO, descricao: 'Venda para consumo' },
  { idTipoPedido: TipoPedido.INDUSTRIALIZACAO, descricao: 'Venda para industrialização' },
  { idTipoPedido: TipoPedido.REVENDA, descricao: 'Venda para revenda' },
  { idTipoPedido: TipoPedido.REVENDA_CONSUMIDOR, descricao: 'Venda para revendedor não inscrito' },
]

/** Freight kind of an order (`tipoFrete`, `tipoFreteRedespacho`). */
export const TipoFrete = {
  PAGO: 1,
  A_PAGAR: 2,
} as const
export type TipoFrete = (typeof TipoFrete)[keyof typeof TipoFrete]
