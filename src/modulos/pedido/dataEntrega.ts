/**
 * The delivery dates of an order and its items: where they come from, when they move on, and what is stored of them. An
 * item that has the order's date follows it.
 */
import { addDays, isSameDay } from 'date-fns'
import { Log } from '@/base/log/Log'
import { Data } from '@/base/utils/Data'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import { PedidoPosicao } from '@/dados/model/pedidos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { relogio } from '@/plataforma/relogio'
import type { ObjetoItem } from './ObjetoItem'
import type { ObjetoPedido } from './ObjetoPedido'

/** An order, its model, or a copy of their dates. */
export interface DatasEntrega {
  dataEntrega?: Date
  itens: { dataEntrega?: Date }[]
}

const MODOS = Configuracoes.constantes.ACEITA_DATA_ENTREGA_PEDIDO
/** Here the user doesn't enter the date. */
const AUTOMATICOS: number[] = [
  MODOS.NAO_ACEITA_INICIALIZA_DATA_INCLUSAO,
  MODOS.NAO_ACEITA_DATA_LIBERACAO_MAIS_DIAS_PRAZO,
  MODOS.NAO_ACEITA_DATA_UTLIZA_DATA_FIXA,
]

/** The company's delivery term counts from the order's entry, from its upload, or not at all. */
async function buscaRegra() {
  const lidas = await Configuracoes.busca(
    'getAceitaDataEntregaPedido',
    'getDiasPrazoEntrega',
    'isBloqueiaDataEntregaLiberacaoInicializa',
  )
  const { getAceitaDataEntregaPedido: modo, getDiasPrazoEntrega: prazo } = lidas
  return {
    isAutomatica: AUTOMATICOS.includes(modo),
    isRenovadaNoEnvio: lidas.isBloqueiaDataEntregaLiberacaoInicializa,
    prazoEntrada: (modo === MODOS.ACEITA_UTILIZA_DATA_INCLUSAO_MAIS_DIAS_PRAZO && prazo) || 0,
    prazoEnvio: (modo === MODOS.NAO_ACEITA_DATA_LIBERACAO_MAIS_DIAS_PRAZO && prazo) || 0,
  }
}

/** A new order's. Just today when the settings can't be read. */
export async function inicializaDataEntrega(): Promise<Date> {
  return addDays(relogio.agora(), (await buscaRegra().catch(Log.error))?.prazoEntrada ?? 0)
}

export function itensNaData({ dataEntrega, itens }: ObjetoPedido): ObjetoItem[] {
  return itens.filter((item) => item.dataEntrega && dataEntrega && isSameDay(item.dataEntrega, dataEntrega))
}

function trocaDataEntrega(pedido: ObjetoPedido, dataEntrega: Date): void {
  for (const registro of [...itensNaData(pedido), pedido]) registro.dataEntrega = dataEntrega
}

/** One that has passed, where the user couldn't enter another. */
export async function isDataVencida({ dataEntrega }: ObjetoPedido): Promise<boolean> {
  return !Data.isDataMaiorIgualDataAtual(dataEntrega) && (await buscaRegra()).isAutomatica
}

/** Gives the order today's default in place of such a date. */
export async function renovaDataEntrega(pedido: ObjetoPedido): Promise<void> {
  if (await isDataVencida(pedido)) trocaDataEntrega(pedido, await inicializaDataEntrega())
}

/**
 * Gives the order the dates of its upload, in memory only, and yields the stored ones: a save keeps these until the
 * company has the new ones. The minimum for new orders doesn't count here: it moves on every day, and an order left
 * overnight would miss it.
 */
export async function defineDataEntregaPedido(pedido: ObjetoPedido): Promise<DatasEntrega> {
  const { dataEntrega, itens } = pedido
  const gravadas = { dataEntrega, itens: itens.map((item) => ({ dataEntrega: item.dataEntrega })) }
  pedido.dataEntregaPadrao = undefined
  const { isRenovadaNoEnvio, prazoEnvio } = await buscaRegra()
  if (prazoEnvio) trocaDataEntrega(pedido, addDays(relogio.agora(), prazoEnvio))
  else if (isRenovadaNoEnvio && !Data.isDataMaiorIgualDataAtual(dataEntrega)) trocaDataEntrega(pedido, relogio.agora())
  // A sent order can't be opened and saved to get a new date.
  if (pedido.posicao !== PedidoPosicao.PENDENTE) await renovaDataEntrega(pedido)
  return gravadas
}

/** Gives `destino` the dates of `datas`, whose items stand in the same order. */
export function poeDatasEntrega(destino: DatasEntrega, datas: DatasEntrega): void {
  destino.dataEntrega = datas.dataEntrega
  for (const [i, item] of destino.itens.entries()) item.dataEntrega = datas.itens[i]?.dataEntrega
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
