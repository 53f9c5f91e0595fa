/**
 * Whether an item's price stays within what its list, its product and the company allow. The discount that came with
 * the server's taxes isn't the representative's, and counts in none of these checks.
 */
import { excede, ficaAbaixo } from '@/base/utils/limites'
import { ValidaException } from '@/base/utils/ValidaException'
import { type ItemListaPrecoProduto, ListaAceitaDesconto } from '@/dados/model/precos'
import type { Produto } from '@/dados/model/produtos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { ListaPreco } from '@/modulos/lista-preco/ListaPreco'
import { ListaPrecoValorFixo } from '@/modulos/lista-preco/limites/ListaPrecoValorFixo'
import { numero } from '../calculo/numeros'
import { buscaProdutos, type ProdutoDe } from '../consultas/produtosItens'
import type { ObjetoItem } from '../ObjetoItem'
import { descontoTributario } from '../tributacao/tributosItem'

/** In the item's own form he would look for it in vain. */
const DO_PEDIDO = 'O desconto é do pedido: altere a condição de pagamento ou os percentuais.'

/** A maximum that is 0 or missing sets no limit. */
interface Limites {
  aceitaDesconto: boolean
  descontoMaximo?: number
  acrescimoMaximo?: number
}

export const ValidaDescontoAcrescimoMaximo = {
  async validaItem(item: ObjetoItem): Promise<void> {
    const valida = await ValidaDescontoAcrescimoMaximo.prepara([item], await buscaProdutos([item]))
    valida(item)
  },

  /** Reads once for all the items, and yields `validaItem` as a plain function that throws. */
  async prepara(itens: readonly ObjetoItem[], produtoDe: ProdutoDe): Promise<(item: ObjetoItem) => void> {
    const lidas = await Configuracoes.busca(
      'isControlaDescontoMaximoSim',
      'isValidaDescontoAcrescimoMaximoProduto',
      'isPercentualDescontoItemListaPreco',
      'isUtilizaListaPromocionalSomenteAcrescimo',
    )
    const [itemListaDe, promocionais] = await Promise.all([
      ListaPreco.buscaItensLista(itens),
      ListaPrecoValorFixo.buscaListasPromocionais(lidas.isUtilizaListaPromocionalSomenteAcrescimo ? itens : []),
    ])
    return (item) => {
      const produto = lidas.isValidaDescontoAcrescimoMaximoProduto ? produtoDe(item) : undefined
      const limites = getPercentualItem(produto, itemListaDe(item), lidas.isPercentualDescontoItemListaPreco)
      if (!limites.aceitaDesconto) validaSemDesconto(item)
      if (lidas.isControlaDescontoMaximoSim) validaPercentualItem(item, limites)
      if (promocionais.has(item.idListaPrecoProduto)) validaPrecoItemListaPromocional(item)
    }
  },
}

/** Where the list's percentages apply they replace the product's, even when the list has none. */
function getPercentualItem(
  produto: Produto | undefined,
  itemLista: Partial<ItemListaPrecoProduto> | undefined,
  isPercentuaisDaLista: boolean,
): Limites {
  const aceitaDesconto = !itemLista?.aceitaDesconto || itemLista.aceitaDesconto === ListaAceitaDesconto.SIM
  return itemLista && isPercentuaisDaLista
    ? {
        aceitaDesconto,
        descontoMaximo: itemLista.percentualDescontoMaximo,
        acrescimoMaximo: itemLista.percentualAcrescimoMaximo,
      }
    : { aceitaDesconto, descontoMaximo: produto?.descontoMaximo, acrescimoMaximo: produto?.acrescimoMaximo }
}

function validaSemDesconto(item: ObjetoItem): void {
  const valor = semDescontoTributario(item, item.calculaValorTotalSemDescontoEspecial())
  // Below 0 it is the surcharge that list and term dictate.
  const isDescontoDado = numero(item.percentualDesconto) > 0 || numero(item.valorDesconto) - descontoTributario(item)
  if (!isDescontoDado && !ficaAbaixo(valor, numero(item.valorUnitarioPadrao))) return
  const isDoPedido = !isDescontoDado && !ficaAbaixo(numero(item.valorUnitario), numero(item.valorUnitarioPadrao))
  throw new ValidaException(
    `A lista de preço do item ${item.sequencia}<br>não permite descontos!<br>${isDoPedido ? DO_PEDIDO : ''}`,
    item.indice,
  )
}

/** The order's special discounts don't count against the limits. */
function validaPercentualItem(item: ObjetoItem, { descontoMaximo, acrescimoMaximo }: Limites): void {
  const padrao = numero(item.valorUnitarioPadrao)
  if (!padrao) return
  const valor = semDescontoTributario(item, item.calculaValorTotalSemDescontoEspecial())
  const recusa = (permitido: number, percentual: number) => {
    const usado = Math.abs(100 - (valor * 100) / padrao)
    const percentuais = `Percentual usado: ${usado.toFixed(5)}%<br>Percentual permitido: ${percentual.toFixed(2)}%`
    return new ValidaException(descreveValor(item, permitido, valor) + percentuais, item.indice)
  }
  if (descontoMaximo) {
    const minimo = padrao - (padrao * descontoMaximo) / 100
    if (minimo && ficaAbaixo(valor, minimo)) throw recusa(minimo, descontoMaximo)
  }
  if (acrescimoMaximo) {
    const maximo = padrao + (padrao * acrescimoMaximo) / 100
    if (maximo && excede(valor, maximo)) throw recusa(maximo, acrescimoMaximo)
  }
}

/** Here the special discounts do count. */
function validaPrecoItemListaPromocional(item: ObjetoItem): void {
  const padrao = numero(item.valorUnitarioPadrao)
  const liquido = semDescontoTributario(item, numero(item.valorUnitarioLiquido))
  if (ficaAbaixo(liquido, padrao)) throw new ValidaException(descreveValor(item, padrao, liquido), item.indice)
}

/** A net unit price as it was before the server's discount. */
function semDescontoTributario(item: ObjetoItem, preco: number): number {
  const quantidade = numero(item.quantidade)
  return quantidade ? preco + descontoTributario(item) / quantidade : preco
}

function descreveValor({ idProduto, sequencia }: ObjetoItem, permitido: number, valor: number): string {
  return (
    `Valor do item diferente do permitido! <br><br>Produto: ${idProduto}<br>Item ${sequencia}<br>` +
    `Valor permitido R$: ${permitido.toFixed(2)}<br>Valor do item R$: ${valor.toFixed(2)}<br>`
  )
}
