/** The keys of a list, and of a product in a list. Order items, product browser rows and ranges all carry them. */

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

/** Keys for `buscaVarios`: each of the items' products in each of their lists. A few rows too many, but indexed. */
export function chavesDe(itens: readonly ProdutoLista[]) {
  return {
    idListaPrecoProduto: itens.map((item) => item.idListaPrecoProduto),
    idProduto: itens.map((item) => item.idProduto),
  }
}
