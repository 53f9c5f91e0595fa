/** What the ERP made of a sent order: its own order and the invoices that billed it. A failed read is only logged. */
import { Log } from '@/base/log/Log'
import { BaseDados } from '@/dados/db/BaseDados'
import type { ViewVinculacaoPedidoBlv } from '@/dados/model/faturamento'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'
import { PedidoUtils } from './PedidoUtils'

/** A row of the layout `ItemPedidoDravik` or `ItemNotaFiscal`. */
export interface ItemErp {
  sequencia: number
}

export interface NotaErp {
  serie: string
  numero: number
  itens: ItemErp[]
}

export interface InformacoesErp {
  /** The ERP order of the first `ViewVinculacaoPedidoBlv`; it has no items when it isn't on the phone. */
  pedido?: { numero?: number; itens: ItemErp[] }
  /** In the order of the links, each once. */
  notas: NotaErp[]
}

export async function buscaInformacoesErp(pedido: { idPedidoBlv?: number }): Promise<InformacoesErp> {
  const vinculos = pedido.idPedidoBlv ? await PedidoUtils.buscaVinculacaoPedido(pedido) : []
  const [primeiro] = vinculos
  if (!primeiro) return { notas: [] }
  const porNota = new Map(vinculos.map((vinculo) => [`${vinculo.serieNota}/${vinculo.numeroNota}`, vinculo]))
  const [itens, notas] = await Promise.all([
    buscaItensPedido(primeiro).catch(Log.log),
    Promise.all([...porNota.values()].map((vinculo) => buscaNota(vinculo).catch(Log.log))),
  ])
  return { pedido: { numero: primeiro.pedidoDravik, itens: itens ?? [] }, notas: notas.flatMap((nota) => nota ?? []) }
}

async function buscaItensPedido({ pedidoDravik: numero }: ViewVinculacaoPedidoBlv): Promise<ItemErp[]> {
  if (!numero || !(await BaseDados.isPossuiRegistro('PedidoDravik', { numero }))) return []
  return VisaoDinamica.buscar<ItemErp>('ItemPedidoDravik', { numero })
}

async function buscaNota({
  serieNota: serie,
  numeroNota: numero,
}: ViewVinculacaoPedidoBlv): Promise<NotaErp | undefined> {
  // A series may be blank.
  if (serie === undefined || !numero) return undefined
  if (!(await BaseDados.isPossuiRegistro('NotaFiscal', { serie, numero }))) return undefined
  return { serie, numero, itens: await VisaoDinamica.buscar<ItemErp>('ItemNotaFiscal', { serie, numero }) }
}
