/** The delivery dates of an order and its items. An item that has the order's date follows it. */
import { isSameDay } from 'date-fns'
import { Data } from '@/base/utils/Data'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { inicializaDataEntrega } from '../condicoes/padroesPedido'
import type { ObjetoItem } from '../ObjetoItem'
import type { ObjetoPedido } from '../ObjetoPedido'

/** An order, its model, or a copy of their dates. */
export interface DatasEntrega {
  dataEntrega?: Date
  itens: { dataEntrega?: Date }[]
}

export function copiaDatasEntrega({ dataEntrega, itens }: DatasEntrega): DatasEntrega {
  return { dataEntrega, itens: itens.map((item) => ({ dataEntrega: item.dataEntrega })) }
}

/** Gives `destino` the dates of `datas`, whose items stand in the same order. */
export function poeDatasEntrega(destino: DatasEntrega, datas: DatasEntrega): void {
  destino.dataEntrega = datas.dataEntrega
  for (const [i, item] of destino.itens.entries()) item.dataEntrega = datas.itens[i]?.dataEntrega
}

export function itensNaData({ dataEntrega, itens }: ObjetoPedido): ObjetoItem[] {
  return itens.filter((item) => item.dataEntrega && dataEntrega && isSameDay(item.dataEntrega, dataEntrega))
}

export function trocaDataEntrega(pedido: ObjetoPedido, dataEntrega: Date): void {
  for (const registro of [...itensNaData(pedido), pedido]) registro.dataEntrega = dataEntrega
}

/** Where the user doesn't enter the date, one that has passed becomes today's default. */
export async function renovaDataEntrega(pedido: ObjetoPedido): Promise<void> {
  if (Data.isDataMaiorIgualDataAtual(pedido.dataEntrega) || !(await isDataEntregaAutomatica())) return
  trocaDataEntrega(pedido, await inicializaDataEntrega())
  pedido.datasGravadas = undefined
}

export async function isDataEntregaAutomatica(): Promise<boolean> {
  const modos = Configuracoes.constantes.ACEITA_DATA_ENTREGA_PEDIDO
  const automaticos: number[] = [
    modos.NAO_ACEITA_INICIALIZA_DATA_INCLUSAO,
    modos.NAO_ACEITA_DATA_LIBERACAO_MAIS_DIAS_PRAZO,
    modos.NAO_ACEITA_DATA_UTLIZA_DATA_FIXA,
  ]
  return automaticos.includes(await Configuracoes.getAceitaDataEntregaPedido())
}

/** Stores the dates that the object holds, and nothing else of it. */
export async function gravaDatasEntrega(
  { idPedido = 0, dataEntrega, itens }: ObjetoPedido,
  conexao: Conexao,
): Promise<void> {
  await BaseDados.execute(
    'UPDATE Pedido SET Data_Entrega = ? WHERE id_Pedido = ?',
    [dataEntrega?.toISOString() ?? null, idPedido],
    conexao,
  )
  const datados = itens.filter((item) => item.dataEntrega)
  // Not every company's items have the column.
  if (!datados.length) return
  await BaseDados.execute(
    'UPDATE ItemPedido SET Data_Entrega = nova.value ->> 1 FROM json_each(?) nova ' +
      'WHERE id_Pedido = ? AND Sequencia = nova.value ->> 0',
    [JSON.stringify(datados.map((item) => [item.sequencia, item.dataEntrega])), idPedido],
    conexao,
  )
}
