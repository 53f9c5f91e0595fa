/** Price lists, their ranges, and who may use them. */

export interface ListaPrecoProduto {
  idListaPrecoProduto: number
  descricao?: string
  /** A `StatusListaPrecoProduto`. */
  ativo?: number | boolean
  dataValidade?: Date
  tipoFretePago?: number | boolean
  tipoFreteApagar?: number | boolean
  tipoFreteSemTipo?: number | boolean
  tipoFreteRedespachoPago?: number | boolean
  tipoFreteRedespachoApagar?: number | boolean
  tipoFreteRedespachoSemTipo?: number | boolean
}

export interface ItemListaPrecoProduto {
  idListaPrecoProduto: number
  idProduto: number
  ativo?: number | boolean
  dataValidade?: Date
  /** A `ListaAceitaDesconto`; missing accepts discounts. */
  aceitaDesconto?: number
  percentualDescontoMaximo?: number
  percentualAcrescimoMaximo?: number
  precoSugeridoVenda?: number
  dataValidadePromocao?: Date
  quantidadeMinimaPedido?: number
  preco?: number
}

export interface FaixaListaPrecoProduto {
  idListaPrecoProduto: number
  idProduto: number
  sequencia: number
  /** Upper bound of the quantity, inclusive. */
  faixa?: number
  preco?: number
  precoPromocional?: number
}

export interface FaixaListaPrecoCliente {
  idCliente: number
  idProduto: number
  preco?: number
  idCombinacao?: number
  sequencia?: number
  faixa?: number
}

export interface ItemListaPrecoGrupoProduto {
  idListaPreco: number
  idGrupoProduto: number
  ativo?: number
}

export interface FaixaListaPrecoGrupoProduto {
  idListaPreco: number
  idGrupoProduto: number
  faixa?: number
  percentualAcrescimoDesconto?: number
  sequencia?: number
}

export interface ItemListaPrecoCliente {
  idCliente: number
  idProduto: number
  idCombinacao: number
  dataValidade?: Date
}

export interface ListaPrecoRepresentante {
  idRepresentante: number
  idListaPrecoProduto: number
}

export interface ListasPrecoAdicionais {
  /** A `ListasPrecoAdicionaisTipo`: tells whose id `idEntidade` is. */
  tipo: string
  idEntidade: number
  idListaPreco: number
}

export interface ListaPrecoCadastroClientes {
  idListaPrecoProduto: number
}

export interface ListaPrecoValorFixo {
  idListaPrecoProduto: number
}

export interface CondicaoListaPrecoProduto {
  idCondicaoPagamento: number
  idListaPrecoProduto: number
  /** Negative for a discount. */
  percentual?: number
}

/** Whether a price-list item accepts discounts (`aceitaDesconto`). */
export const ListaAceitaDesconto = {
  SIM: 1,
  NAO: 2,
} as const
export type ListaAceitaDesconto = (typeof ListaAceitaDesconto)[keyof typeof ListaAceitaDesconto]

/** Whose id `idEntidade` of an additional price list is. The column holds texts. */
export const ListasPrecoAdicionaisTipo = {
  CLIENTE: '1',
  REPRESENTANTE: '2',
} as const
export type ListasPrecoAdicionaisTipo = (typeof ListasPrecoAdicionaisTipo)[keyof typeof ListasPrecoAdicionaisTipo]

/** Active flag of a price list (`ativo`). */
export const StatusListaPrecoProduto = {
  ATIVO: 1,
  INATIVO: 0,
} as const
export type StatusListaPrecoProduto = (typeof StatusListaPrecoProduto)[keyof typeof StatusListaPrecoProduto]
