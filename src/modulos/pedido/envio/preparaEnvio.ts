/** What happens to a stored order before it goes out: its checks once more, and its taxes. */
import { Log } from '@/base/log/Log'
import { ValidaException } from '@/base/utils/ValidaException'
import { ModelFactory } from '@/dados/db/ModelFactory'
import { validaModelos } from '@/dados/model/ModeloDe'
import { PedidoPosicao } from '@/dados/model/pedidos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { seisEntradas } from '../calculo/cascata'
import { type DatasEntrega, isDataVencida } from '../dataEntrega'
import { createModel } from '../gravacao/gravaPedido'
import type { ObjetoItem } from '../ObjetoItem'
import type { ObjetoPedido } from '../ObjetoPedido'
import { explicaReferencia, retiraDispensaveis } from '../validacao/referencias'
import { ValidaPrecoPromocionalItem } from '../validacao/ValidaPrecoPromocionalItem'
import { DATA_PASSADA } from '../validacao/validaCapa'

const ABRA_E_SALVE = '<br>Abra o pedido e salve-o novamente para atualizar a data.'

/** Checks the order again, against the data that was just downloaded. */
export async function validaEnvio(pedido: ObjetoPedido): Promise<void> {
  await validaDataAutomatica(pedido)
  await retiraDispensaveis(pedido)
  await pedido.validar()
  const itens = pedido.itens.map((item) => ModelFactory.create('ItemPedido', item))
  await validaModelos([createModel(pedido), ...itens]).catch(explicaReferencia(pedido))
  await ValidaPrecoPromocionalItem.validaItens(pedido)
  if (!pedido.cliente.idBlv) throw new ValidaException('O cliente ainda não foi sincronizado!')
}

/** Where the user can't enter the date, the usual refusal of a past one wouldn't tell him what to do. */
async function validaDataAutomatica(pedido: ObjetoPedido): Promise<void> {
  if (pedido.posicao === PedidoPosicao.PENDENTE && (await isDataVencida(pedido))) {
    throw new ValidaException(`${DATA_PASSADA}${ABRA_E_SALVE}`)
  }
}

/**
 * Asks for the taxes of an order that was saved without them, and stores them. Never fails: after an error the stored
 * order is unchanged and goes untaxed, and `pedido`, which may hold some of the taxes, must not be saved.
 */
export async function calculaPedido(pedido: ObjetoPedido, datasGravadas: DatasEntrega): Promise<void> {
  try {
    if (pedido.possuiDadosTributacao || !(await Configuracoes.isCalculaTributacao())) return
    pedido.itens.forEach(devolvePosicoes)
    await pedido.calculaTributacao()
    if (pedido.possuiDadosTributacao) await pedido.regravar(datasGravadas)
  } catch (erro) {
    Log.log(erro)
  }
}

/**
 * Puts each discount back at its stored position: loading closes the gaps between them, and a save would store them so.
 */
function devolvePosicoes(item: ObjetoItem): void {
  const lidos = item.itensDesconto
  item.itensDesconto = seisEntradas().map((_, i) => lidos.find(({ desconto }) => desconto === i + 1) ?? {})
}
