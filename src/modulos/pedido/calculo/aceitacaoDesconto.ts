/** Discount and net price while they are typed in a pop-up, for an item or a row of the product browser. */
import type { EntradaPreco } from './cadeiaPreco'
import { cascata, type Percentual, seisEntradas } from './cascata'
import { type ComDescontos, ItemPedidoDesconto } from './ItemPedidoDesconto'
import { arredonda, type Digitado, numero } from './numeros'
import { PedidoItemInicializadorDesconto as Inicializador } from './PedidoItemInicializadorDesconto'

type Linha = Pick<EntradaPreco, 'valorUnitarioPadrao' | 'quantidade'>

/** The pop-up's own record: nothing reaches the item before "Ok". */
export interface DadosDesconto {
  percentualDesconto?: number
  /** The six discount steps; used only with `isBotaoCalculo`. */
  itensDesconto: { percentual?: number }[]
  valorUnitarioLiquido?: number
  valorUnitario?: number
}

/** A `percentualDesconto` without steps becomes the first step: "Ok" recalculates it from them and would wipe it. */
export function inicializaAceitacaoDesconto(
  linha: { percentualDesconto?: Digitado; itensDesconto?: readonly Percentual[]; valorUnitarioLiquido?: number },
  isBotaoCalculo: boolean,
): DadosDesconto {
  const percentualDesconto = numero(linha.percentualDesconto) || undefined
  const valorUnitarioLiquido = linha.valorUnitarioLiquido || undefined
  const dados = { percentualDesconto, valorUnitarioLiquido, itensDesconto: passos() }
  if (!percentualDesconto || !isBotaoCalculo) return dados
  const proprios = linha.itensDesconto?.map(({ percentual }) => numero(percentual)) ?? []
  dados.itensDesconto = passos(proprios.some(Boolean) ? proprios : [percentualDesconto])
  ItemPedidoDesconto.calculaDesconto(dados)
  return dados
}

/** The discount and the gross price that give the net price typed. */
export function inicializadorPercentualDescontoItem(dados: DadosDesconto, linha: Linha, isBotaoCalculo: boolean): void {
  if (!dados.valorUnitarioLiquido) return
  const derivados = Inicializador.calculaPerdentualDesconto(linha, dados.valorUnitarioLiquido)
  Object.assign(dados, derivados)
  if (isBotaoCalculo) dados.itensDesconto = passos([derivados.percentualDesconto])
}

/** What the item takes on "Ok". */
export function concluiDesconto(dados: DadosDesconto, isBotaoCalculo: boolean) {
  if (isBotaoCalculo) ItemPedidoDesconto.calculaDesconto(dados)
  const percentualDesconto = dados.percentualDesconto || undefined
  const usados = percentualDesconto && isBotaoCalculo ? dados.itensDesconto : []
  return { percentualDesconto, itensDesconto: passos(usados.map(({ percentual }) => numero(percentual))) }
}

/** After `percentualDesconto` was typed directly: makes it the only step, unless the steps already amount to it. */
export function acompanhaDescontoDigitado(item: ComDescontos): void {
  const percentual = numero(item.percentualDesconto)
  if (percentual !== arredonda(cascata(item.itensDesconto), 5)) item.itensDesconto = passos([percentual])
}

/** Converts a surcharge in money, for the whole line, into a percentage. */
export function calculaPercentualPeloAcrescimo(linha: Linha, valorAcrescimoVirtual: Digitado | undefined): number {
  return Inicializador.calculaAcrescimoVirtual(linha, valorAcrescimoVirtual).percentualAcrescimo
}

/** Converts a surcharge percentage into money, for the whole line. */
export function calculaAcrescimoPeloPercentual(linha: Linha, percentualAcrescimo: Digitado | undefined): number {
  const { valorUnitarioPadrao, quantidade } = linha
  const valor = Inicializador.calculaValorAcrescimo({ valorUnitarioPadrao, quantidade, percentualAcrescimo })
  return Inicializador.calculaAcrescimoVirtual(linha, valor).valorAcrescimo
}

function passos(percentuais: readonly number[] = []): { percentual?: number }[] {
  return seisEntradas().map((_, i) => ({ percentual: percentuais[i] ?? 0 }))
}
