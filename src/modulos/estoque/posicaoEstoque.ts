/** 1 without stock, 2 in stock, 3 below the product's regulating quantity: to be confirmed. */
export function posicaoEstoque(total: number, quantidadeReguladora = 0): 1 | 2 | 3 {
  if (total === 0) return 1
  return quantidadeReguladora !== 0 && total < quantidadeReguladora ? 3 : 2
}
