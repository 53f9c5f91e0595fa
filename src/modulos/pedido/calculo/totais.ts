/** Sums over items that are already priced, for the order and for the totals pop-up. */
import { filtros } from '@/base/filtros/filtros'
import { ficaAbaixo } from '@/base/utils/limites'
import { type CondicaoPagamento, TipoPercentualCondicaoPagamento } from '@/dados/model/condicoes'
import { CalculadorDescontoAcrescimoFlexivel } from '@/modulos/controle-flex/CalculadorDescontoAcrescimoFlexivel'
import type { ObjetoItem } from '../ObjetoItem'
import type { ObjetoPedido } from '../ObjetoPedido'
import { buscaTransacao, TRANSACOES, type Transacao } from '../transacoes'
import { percentualDe } from './cadeiaPreco'
import { arredonda, numero, soma } from './numeros'

export function totaisPedido(pedido: ObjetoPedido) {
  const { itens } = pedido
  const somas = totaisItens(itens)
  const { valorBruto, valorLiquido, valorIpi, valorIcmsSt } = somas
  // For display only: the net totals include it already. The special discounts are shown with the header's percentage,
  // as a surcharge when that is one.
  const parteCapa =
    percentualDe(valorBruto, pedido.percentualDescontoAcrescimoCondPgto) +
    percentualDe(valorBruto, pedido.percentualDescontoEspecial) +
    percentualDe(valorBruto, pedido.percentualDescontoEspecial2)
  const isAcrescimo = pedido.tipoPercentualCondicaoPagamento === TipoPercentualCondicaoPagamento.ACRESCIMO
  return {
    ...somas.transacoes,
    valorMercadorias: valorLiquido,
    valorTotalBruto: valorBruto,
    valorIpi,
    valorIcmsSt,
    valorDescontos: somas.valorDesconto + (isAcrescimo ? 0 : parteCapa),
    valorAcrescimos: isAcrescimo ? parteCapa : 0,
    quantidadeTotal: somas.quantidadeTotal,
    pesoLiquidoTotal: somas.pesoLiquidoTotal,
    margemLucro: itens.length ? arredonda(soma(itens, (item) => item.margemLucro) / itens.length, 2) : 0,
    valorTotal:
      valorLiquido +
      valorIpi +
      valorIcmsSt +
      numero(pedido.frete) +
      numero(pedido.seguro) +
      numero(pedido.despesaAcessoria),
    saldoFlexivel: CalculadorDescontoAcrescimoFlexivel.getDescontoAcrescimoFlexivelPedido(pedido),
  }
}

export type TotaisItens = ReturnType<typeof totaisItens>

/** Unlike an order's, this `valorTotal` leaves the ICMS-ST out. */
export function totaisItens(itens: readonly ObjetoItem[]) {
  const transacoes = Object.fromEntries(TRANSACOES.map(({ total }) => [total, 0])) as Record<Transacao['total'], number>
  const somas = {
    transacoes,
    valorBruto: 0,
    valorAcrescimo: 0,
    valorDesconto: 0,
    valorLiquido: 0,
    valorIcmsSt: 0,
    valorIpi: 0,
    valorTotal: 0,
    quantidadeTotal: 0,
    pesoLiquidoTotal: 0,
    valorMedioItens: 0,
  }
  for (const item of itens) {
    const liquido = numero(item.valorTotalLiquido)
    const ipi = numero(item.valorIpi)
    somas.valorBruto += numero(item.valorTotalBruto)
    somas.valorAcrescimo += numero(item.valorAcrescimoTotal)
    somas.valorDesconto += numero(item.valorDescontoTotal)
    somas.valorLiquido += liquido
    somas.valorIcmsSt += numero(item.valorIcmsSt)
    somas.valorIpi += ipi
    somas.valorTotal += liquido + ipi
    somas.quantidadeTotal += numero(item.quantidade)
    somas.pesoLiquidoTotal += numero(item.pesoLiquidoTotal)
    const transacao = buscaTransacao(item.tipoTransacao)
    if (transacao) transacoes[transacao.total] += liquido
  }
  if (somas.quantidadeTotal) somas.valorMedioItens = somas.valorTotal / somas.quantidadeTotal
  return somas
}

/** "3 x R$ 33,33", or nothing for a term without due dates and for an instalment below the term's minimum. */
export function literalParcelas(valorTotal: number, condicao: CondicaoPagamento | undefined): string {
  const vencimentos = numero(condicao?.quantidadeVencimentos)
  if (vencimentos <= 0) return ''
  const parcela = valorTotal / vencimentos
  if (ficaAbaixo(parcela, numero(condicao?.valorMinimoParcela))) return ''
  return `${vencimentos} x ${filtros.money(arredonda(parcela, 2))}`
}
