/** A price agreed with one customer holds for him alone: what the items cost when the order goes to another. */
import { BaseDadosFiltro } from '@/dados/db/BaseDadosFiltro'
import { buscaVarios } from '@/dados/db/buscaVarios'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import type { ObjetoItem } from '../ObjetoItem'
import type { ObjetoPedido } from '../ObjetoPedido'
import { type Contexto, carregaConfiguracoes } from '../produtos/configuracoesBrowser'
import type { Escolha } from '../produtos/Escolha'
import { PedidoVisaoDinamicaProduto } from '../produtos/PedidoVisaoDinamicaProduto'
import { carregaPrecos } from '../produtos/precoInicial'

export type PrecoItem = Pick<
  Escolha,
  'idListaPrecoProduto' | 'valorUnitarioPadrao' | 'valorUnitario' | 'carregadoPrecoPromocional'
>

/**
 * New lists and prices for the items that have an agreed price with the former or the new customer; `pedido` already
 * holds the new one. Each gets what the product browser would give him, 0 if it doesn't offer him the product.
 *
 * An item whose list and standard price stay the same is left out, and so keeps a typed price. Changes nothing.
 */
export async function buscaPrecosNovoCliente(
  pedido: ObjetoPedido,
  idClienteAnterior: number | undefined,
): Promise<Map<ObjetoItem, PrecoItem>> {
  const precos = await buscaPrecos(await buscaItensAcordados(pedido, idClienteAnterior), pedido)
  for (const [item, { idListaPrecoProduto, valorUnitarioPadrao }] of precos) {
    const isMesmaLista = idListaPrecoProduto === (item.idListaPrecoProduto || 0)
    if (isMesmaLista && valorUnitarioPadrao === item.valorUnitarioPadrao) precos.delete(item)
  }
  return precos
}

/**
 * What the product browser would ask for an item that it gives no list: the price agreed with the customer, or the
 * product's own. Undefined where it would give one.
 */
export async function buscaPrecoSemLista(item: ObjetoItem): Promise<PrecoItem | undefined> {
  const preco = (await buscaPrecos([item], item.pedido)).get(item)
  return preco?.valorUnitario && !preco.idListaPrecoProduto ? preco : undefined
}

async function buscaPrecos(itens: readonly ObjetoItem[], pedido: ObjetoPedido): Promise<Map<ObjetoItem, PrecoItem>> {
  const precos = new Map<ObjetoItem, PrecoItem>()
  if (!itens.length) return precos

  const configuracoes = await carregaConfiguracoes(pedido)
  const oferecidos = await buscaOferecidos(itens, { pedido, configuracoes })
  const perguntas = itens.map((item) => ({
    idProduto: item.idProduto,
    idListaPrecoProduto: oferecidos.get(item.idProduto)?.idListaPrecoProduto ?? 0,
    quantidade: quantidadeVenda(item, itens),
  }))
  const daLista = await ListaPrecoPedido.buscaPrecos(perguntas)
  const daFaixa = await ListaPrecoPedido.getPrecosItens(perguntas, daLista, configuracoes.isPossuiListasRepresentante)

  for (const [i, item] of itens.entries()) {
    const { idListaPrecoProduto = 0, valorUnitarioPadrao = 0 } = oferecidos.get(item.idProduto) ?? {}
    const { preco = valorUnitarioPadrao, isPromocional = false } = (idListaPrecoProduto && daFaixa[i]) || {}
    precos.set(item, {
      idListaPrecoProduto,
      valorUnitarioPadrao: preco,
      valorUnitario: preco,
      carregadoPrecoPromocional: isPromocional,
    })
  }
  return precos
}

/**
 * The items with an agreement of either customer, even an expired one, which may have priced a pending order. Also
 * those that an earlier change of customer left without a price.
 */
async function buscaItensAcordados({ idCliente, itens }: ObjetoPedido, idClienteAnterior: number | undefined) {
  const lidas = await Configuracoes.busca(
    'isUtilizaListaPrecoCliente',
    'isUtilizaListaPrecoClienteCarregaProdutosListaPadrao',
  )
  if (!lidas.isUtilizaListaPrecoCliente && !lidas.isUtilizaListaPrecoClienteCarregaProdutosListaPadrao) return []
  const faixas = await buscaVarios('FaixaListaPrecoCliente', {
    idCliente: [idClienteAnterior, idCliente],
    idProduto: itens.map(({ idProduto }) => idProduto),
  })
  const acordados = new Set<number | undefined>(faixas.map(({ idProduto }) => idProduto))
  return itens.filter(({ idProduto, valorUnitario }) => acordados.has(idProduto) || !valorUnitario)
}

/** The initial `Escolha` that the product browser would give each item's product, by product id. */
async function buscaOferecidos(itens: readonly ObjetoItem[], contexto: Contexto) {
  const ids = itens.flatMap(({ idProduto }) => idProduto ?? [])
  const filtro = BaseDadosFiltro.create().addFiltroEm('Produto.id_Produto', ids)
  const linhas = await PedidoVisaoDinamicaProduto.buscar(filtro, undefined, contexto.pedido)
  const produtos = await buscaVarios('Produto', { idProduto: linhas.map(({ idProduto }) => idProduto) })
  const comPreco = await carregaPrecos(produtos, new Map(), contexto)
  return new Map<number | undefined, Escolha>(comPreco.map(({ escolha }) => [escolha.idProduto, escolha]))
}

/**
 * The quantity that picks the price range. A bonus or other non-sale item uses that of the same product's sale item.
 */
function quantidadeVenda(item: ObjetoItem, itens: readonly ObjetoItem[]): number | undefined {
  if (item.isTipoPedidoVenda()) return item.quantidade
  const isMesmo = (outro: ObjetoItem) => outro.idProduto === item.idProduto && outro.idCombinacao === item.idCombinacao
  return itens.find((outro) => outro.isTipoPedidoVenda() && isMesmo(outro))?.quantidade
}
