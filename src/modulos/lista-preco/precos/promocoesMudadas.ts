/** Which items were sold at a promotional price that has changed since: one rule to reopen an order and to send it. */
import { equivale } from '@/base/utils/limites'
import { TIPO_TRANSACAO_VENDA } from '@/dados/model/pedidos'
import type { FaixaPreco } from '../FaixaListaPrecoProduto'
import { escolheFaixa, montaPrecoFaixa } from '../faixas'
import { chaveDe, type ProdutoLista } from '../produtoLista'

export interface ItemPromocao extends ProdutoLista {
  idCombinacao?: number
  tipoTransacao?: number
  quantidade?: number
  valorUnitarioPadrao?: number
  carregadoPrecoPromocional?: boolean
}

/**
 * Each such item with its promotional price of today; `itens` are all items of the order.
 *
 * The product browser prices a product by the whole quantity sold, then makes an item of each box and transaction type.
 * So any promotional price in force on the item's list line is right, and the promotion has ended as soon as either
 * range that may have priced the item has lost it.
 */
export function promocoesMudadas<I extends ItemPromocao>(
  itens: readonly I[],
  faixasDe: (item: ProdutoLista) => readonly FaixaPreco[],
  hoje: Date,
): { item: I; promocional: number }[] {
  const promocionalDe = (faixa?: FaixaPreco) => {
    const { isPromocional, preco } = montaPrecoFaixa(faixa, faixa?.itemListaPreco, hoje)
    return isPromocional ? preco : 0
  }
  return itens.flatMap((item) => {
    if (!item.carregadoPrecoPromocional) return []
    const faixas = faixasDe(item)
    if (faixas.some((faixa) => equivale(promocionalDe(faixa), Number(item.valorUnitarioPadrao)))) return []
    const promocional = promocionalDe(escolheFaixa(faixas, item.quantidade))
    const daVenda = promocionalDe(escolheFaixa(faixas, quantidadeVendida(item, itens)))
    return promocional && daVenda ? [{ item, promocional }] : []
  })
}

function quantidadeVendida(item: ItemPromocao, itens: readonly ItemPromocao[]): number {
  const chave = (outro: ItemPromocao) => `${chaveDe(outro)}-${outro.idCombinacao || 0}`
  return itens
    .filter(({ tipoTransacao }) => (tipoTransacao || TIPO_TRANSACAO_VENDA) === TIPO_TRANSACAO_VENDA)
    .filter((outro) => chave(outro) === chave(item))
    .reduce((soma, { quantidade }) => soma + Number(quantidade ?? 0), 0)
}
