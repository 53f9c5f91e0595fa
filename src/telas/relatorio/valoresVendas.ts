/*
 * Turns sales rows into the labelled and formatted figures of a report block. The rows are picked
 * by type and one field is added up at a time, a missing value counting as 0. TOTAL is calculated
 * from all the rows, so it can differ from invoiced minus returned.
 */
import { filtros } from '@/base/filtros/filtros'
import type { Valores } from '@/componentes/consulta/blocos'
import type { RelatorioMobile } from '@/dados/model/faturamento'
import { RelatorioEstatistico, TipoFaturamento } from '@/modulos/relatorio/RelatorioEstatistico'

/** The figures of a month, a day or a period. Quantity and weight are those of `medidas`; without, they aren't shown. */
export function valoresVendas(linhas: RelatorioMobile[], medidas?: RelatorioMobile[]): Valores {
  // Spreading undefined adds no keys. An empty `medidas` is still truthy and shows both figures as
  // zero.
  return {
    Faturado: filtros.money(soma(faturadas(linhas), 'valorTotal')),
    Devolvido: filtros.money(soma(filtros.tipoPedido(linhas, TipoFaturamento.DEVOLVIDO), 'valorTotal')),
    ...(medidas && {
      Quantidade: filtros.quantidade(soma(medidas, 'quantidadeTotal')),
      Peso: filtros.quantidade(soma(medidas, 'pesoTotal')),
    }),
    TOTAL: filtros.money(RelatorioEstatistico.calculaTotal(linhas)),
  }
}

export function faturadas(linhas: RelatorioMobile[]): RelatorioMobile[] {
  return filtros.tipoPedido(linhas, TipoFaturamento.FATURADO)
}

function soma(linhas: RelatorioMobile[], campo: 'valorTotal' | 'quantidadeTotal' | 'pesoTotal'): number {
  return linhas.reduce((total, linha) => total + (linha[campo] ?? 0), 0)
}
