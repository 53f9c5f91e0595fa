/**
 * Item discounts that the company derives: from the tie of term and list, or from the customer's special discount.
 * They follow their source; a typed one stays. Everything is read first, so that a failed read changes no item.
 */
import { equivale } from '@/base/utils/limites'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { CondicaoListaPrecoProduto } from '@/modulos/lista-preco/CondicaoListaPrecoProduto'
import { isPrecoDigitado } from '../calculo/cadeiaPreco'
import { numero } from '../calculo/numeros'
import type { ObjetoItem } from '../ObjetoItem'
import type { ObjetoPedido } from '../ObjetoPedido'
import { temDescontos } from '../transacoes'
import { DescontoEspecial } from './DescontoEspecial'

type Origem = Pick<ObjetoPedido, 'cliente' | 'idCondicaoPagamento'>

/** To be called once the item has its new list and price; the caller computes the item again. */
export type AtualizaDesconto = (item: ObjetoItem, idListaAnterior: number | undefined) => void

/**
 * Whether each item's discount was derived or typed, as of the last change. Without this, a typed 3 % would be taken
 * for a derived one once the order had passed through a term that gives 3 % too.
 */
const conferidos = new WeakMap<ObjetoItem, { percentual: number; daOrigem: number; isDerivado: boolean }>()

export async function preparaDescontosItens(antes: Origem, depois: Origem): Promise<AtualizaDesconto> {
  const lidas = await Configuracoes.busca(
    'isPercentualDescontoItemListaPrecoCondicaoPagamento',
    'isPercentualDescontoItemEspecialCliente',
  )
  if (lidas.isPercentualDescontoItemListaPrecoCondicaoPagamento) return dosVinculos(antes, depois)
  if (lidas.isPercentualDescontoItemEspecialCliente && antes.cliente !== depois.cliente) return doCliente(antes, depois)
  return () => {}
}

async function dosVinculos(antes: Origem, depois: Origem): Promise<AtualizaDesconto> {
  const [anteriorDe, novoDe, lidas] = await Promise.all([
    CondicaoListaPrecoProduto.buscaDescontos(antes.idCondicaoPagamento),
    CondicaoListaPrecoProduto.buscaDescontos(depois.idCondicaoPagamento),
    Configuracoes.busca('isAceitaBotaoCalculo', 'isTipoTransacaoUnicaPedido'),
  ])
  return (item, idListaAnterior) => {
    // A former sale's price had no discount from the list that it is now leaving.
    const isDeixado = item.precoHistorico !== undefined && item.idListaPrecoProduto !== idListaAnterior
    const anterior = (!isDeixado && anteriorDe(idListaAnterior)) || 0
    if (!temDescontos(item.tipoTransacao, lidas.isTipoTransacaoUnicaPedido) || isPrecoHistorico(item, anterior)) return
    if (isDeixado) item.precoHistorico = undefined
    acompanha(item, anterior, novoDe(item.idListaPrecoProduto) ?? 0, lidas.isAceitaBotaoCalculo)
  }
}

async function doCliente(antes: Origem, depois: Origem): Promise<AtualizaDesconto> {
  const [anterior, novo, isTipoTransacaoUnicaPedido] = await Promise.all([
    DescontoEspecial.buscaPercentual(antes.cliente.idDescontoEspecial),
    DescontoEspecial.buscaPercentual(depois.cliente.idDescontoEspecial),
    Configuracoes.isTipoTransacaoUnicaPedido(),
  ])
  return (item) => {
    if (temDescontos(item.tipoTransacao, isTipoTransacaoUnicaPedido)) acompanha(item, anterior ?? 0, novo ?? 0, false)
  }
}

/**
 * Whether the item has a former sale's price, which gets no discount from a tie. `precoHistorico` isn't stored, so for
 * a stored item any price other than the list's counts, unless the item has had a tie's discount.
 */
function isPrecoHistorico(item: ObjetoItem, doVinculo: number): boolean {
  if (item.precoHistorico !== undefined) return item.precoHistorico === item.valorUnitario
  return !!item.idPedido && !doVinculo && !conferidos.get(item)?.isDerivado && isPrecoDigitado(item)
}

function acompanha(item: ObjetoItem, anterior: number, novo: number, isEmPassos: boolean): void {
  const atual = numero(item.percentualDesconto)
  const [primeiro, ...outros] = item.itensDesconto
  const conferido = conferidos.get(item)
  const isDigitado = conferido?.percentual === atual && conferido.daOrigem === anterior && !conferido.isDerivado
  const isDerivado = !isDigitado && equivale(atual, anterior) && !outros.some(({ percentual }) => numero(percentual))
  conferidos.set(item, { percentual: isDerivado ? novo : atual, daOrigem: novo, isDerivado })
  if (!isDerivado || novo === anterior) return
  item.percentualDesconto = novo
  if (primeiro && (isEmPassos || numero(primeiro.percentual))) primeiro.percentual = novo
}
