import { buscaVarios } from '@/dados/db/buscaVarios'
import type { Produto } from '@/dados/model/produtos'

export type ProdutoDe = (item: { idProduto?: number }) => Produto | undefined

/** Reads the stored products of any number of items in one statement; the result gives each one's. */
export async function buscaProdutos(itens: readonly { idProduto?: number }[]): Promise<ProdutoDe> {
  const produtos = await buscaVarios('Produto', { idProduto: itens.map(({ idProduto }) => idProduto) })
  const porId = new Map<number | undefined, Produto>(produtos.map((produto) => [produto.idProduto, produto]))
  return ({ idProduto }) => porId.get(idProduto)
}
