/** Gives order items the price of their list again, or the one agreed with the customer. */
import { agrupa } from '@/base/utils/agrupa'
import { buscaVarios } from '@/dados/db/buscaVarios'
import { emOrdem } from '@/dados/model/ModeloDe'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import type { Preco } from '../faixas'
import { chaveDe } from '../produtoLista'
import { buscaPrecosProprios, type ProdutoQuantidade, perguntaDe, precosLista } from './precosLista'

export interface ItemPreco extends ProdutoQuantidade {
  /** May have been typed. */
  valorUnitario?: number
  /** What the item was last priced with. */
  valorUnitarioPadrao?: number
  carregadoPrecoPromocional?: boolean
  calculaValorTotal(): void
}

interface PedidoPreco {
  idCliente?: number
}

export const recargaPrecos = {
  /**
   * Prices the item anew, after its quantity or list has changed, and computes it; the order's totals are the caller's.
   * A typed price stays while the list's price is the same and no promotion. A failed read fails and leaves the item
   * alone, and so does an answer that a newer quantity, list or customer has overtaken: call again after each change.
   *
   * `isPossuiListasRepresentante` is the answer of `isUtilizaListaPrecoRepresentante`.
   */
  carregaValorListaItem(item: ItemPreco, pedido: PedidoPreco, isPossuiListasRepresentante: boolean): Promise<void> {
    return recargaPrecos.carregaValorListaItens([item], pedido, isPossuiListasRepresentante)
  },

  /** The same for any number of items, in three statements at most. After a failed read none of them has changed. */
  async carregaValorListaItens(
    itens: readonly ItemPreco[],
    pedido: PedidoPreco,
    isPossuiListasRepresentante: boolean,
  ): Promise<void> {
    const isUtilizaListaPrecoCliente = await Configuracoes.isUtilizaListaPrecoCliente()
    if (isUtilizaListaPrecoCliente) await carregaPrecoListaPrecoCliente([...itens], pedido)
    else await carregaPrecoLista(itens, isPossuiListasRepresentante)
  },
}

async function carregaPrecoLista(itens: readonly ItemPreco[], isPossuiListasRepresentante: boolean): Promise<void> {
  const perguntas = itens.map((item) => ({ item, ...perguntaDe(item) }))
  const daLista = await precosLista.buscaPrecos(perguntas)
  const precos = await precosLista.getPrecosItens(perguntas, daLista, isPossuiListasRepresentante)
  for (const [i, { item, ...pergunta }] of perguntas.entries()) {
    if (chaveDe(item) !== chaveDe(pergunta) || item.quantidade !== pergunta.quantidade) continue
    const { preco, isPromocional } = precos[i] as Preco
    item.carregadoPrecoPromocional = isPromocional
    if (isPromocional || daLista[i]?.preco !== item.valorUnitarioPadrao) definePreco(item, preco)
    item.calculaValorTotal()
  }
}

/** The customer's first range counts, whatever the quantity. */
async function carregaPrecoListaPrecoCliente(itens: ItemPreco[], pedido: PedidoPreco): Promise<void> {
  const { idCliente } = pedido
  const idProduto = itens.map((item) => item.idProduto)
  const faixas = await buscaVarios('FaixaListaPrecoCliente', { idCliente: [idCliente], idProduto })
  const acordadas = agrupa(emOrdem(faixas, 'sequencia'), (faixa): number | undefined => faixa.idProduto)
  const isVendeForaLista = await Configuracoes.isUtilizaListaPrecoClienteCarregaProdutosForaLista()
  const proprios = await buscaPrecosProprios(itens.filter((item) => isVendeForaLista && !acordadas.has(item.idProduto)))
  if (pedido.idCliente !== idCliente) return
  for (const item of itens) {
    const preco = Number(acordadas.get(item.idProduto)?.[0]?.preco ?? proprios.get(item.idProduto) ?? 0)
    if (preco !== item.valorUnitarioPadrao) definePreco(item, preco)
    item.calculaValorTotal()
  }
}

function definePreco(item: ItemPreco, preco: number): void {
  item.valorUnitario = preco
  item.valorUnitarioPadrao = preco
}
