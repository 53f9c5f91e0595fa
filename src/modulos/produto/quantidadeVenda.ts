/** How much of a product a sale item may hold. Only sales are ruled: a gift or an exchange may have any quantity. */

import { TIPO_TRANSACAO_VENDA } from '@/dados/model/pedidos'
import type { Produto } from '@/dados/model/produtos'

export interface QuantidadeItem {
  quantidade?: number
  tipoTransacao?: number
}

export type RegrasQuantidade = Pick<
  Produto,
  'quantidadeMinimaVenda' | 'quantidadeMultiplaVenda' | 'casasDecimaisQuantidade'
>

/** As many as a stored quantity has. */
const CASAS_GRAVADAS = 4

export function isAbaixoMinima({ quantidade = 0, tipoTransacao }: QuantidadeItem, regras: RegrasQuantidade): boolean {
  const minima = regras.quantidadeMinimaVenda
  return !!minima && tipoTransacao === TIPO_TRANSACAO_VENDA && quantidade < minima
}

/** Compares what the user sees: 0.6 is a multiple of 0.2, although not to a computer. */
export function isForaMultipla({ quantidade = 0, tipoTransacao }: QuantidadeItem, regras: RegrasQuantidade): boolean {
  const { quantidadeMultiplaVenda: multipla, casasDecimaisQuantidade = CASAS_GRAVADAS } = regras
  if (!multipla || tipoTransacao !== TIPO_TRANSACAO_VENDA) return false
  // A multiple of 1.5 stays one, even for a product that is sold in whole units.
  const unidade = 10 ** Math.max(casasDecimaisQuantidade, casasDe(multipla))
  return Math.round(quantidade * unidade) % Math.round(multipla * unidade) !== 0
}

function casasDe(valor: number): number {
  return String(valor).split('.')[1]?.length ?? 0
}
