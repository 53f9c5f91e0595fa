/** How a list, and a product within a list, are named: an order item, a row of the product browser and a range all do. */

export interface IdLista {
  idListaPrecoProduto: number
}

export interface ProdutoLista {
  /** 0 or missing without a list. */
  idListaPrecoProduto?: number
  idProduto?: number
}

export function chaveDe({ idListaPrecoProduto, idProduto }: ProdutoLista): string {
  return `${idListaPrecoProduto || 0}-${idProduto}`
}

/** Selects every product of the items in every list of theirs: a few rows too many, but by the index. */
export function chavesDe(itens: readonly ProdutoLista[]) {
  return {
    idListaPrecoProduto: itens.map((item) => item.idListaPrecoProduto),
    idProduto: itens.map((item) => item.idProduto),
  }
}
