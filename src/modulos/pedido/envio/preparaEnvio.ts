/** What happens to a stored order before it goes out: its delivery date, its checks once more, its taxes. */
import { addDays } from 'date-fns'
import { Log } from '@/base/log/Log'
import { Data } from '@/base/utils/Data'
import { ValidaException } from '@/base/utils/ValidaException'
import { ModelFactory } from '@/dados/db/ModelFactory'
import { validaModelos } from '@/dados/model/ModeloDe'
import { PedidoPosicao } from '@/dados/model/pedidos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { relogio } from '@/plataforma/relogio'
import { seisEntradas } from '../calculo/cascata'
import {
  copiaDatasEntrega,
  isDataEntregaAutomatica,
  renovaDataEntrega,
  trocaDataEntrega,
} from '../gravacao/datasEntrega'
import { createModel } from '../gravacao/gravaPedido'
import type { ObjetoItem } from '../ObjetoItem'
import type { ObjetoPedido } from '../ObjetoPedido'
import { explicaReferencia, retiraDispensaveis } from '../validacao/referencias'
import { ValidaPrecoPromocionalItem } from '../validacao/ValidaPrecoPromocionalItem'
import { DATA_PASSADA } from '../validacao/validaCapa'

const ABRA_E_SALVE = '<br>Abra o pedido e salve-o novamente para atualizar a data.'

/**
 * Changes the delivery dates in memory only. A delivery term that counts from the upload wins over any date that the
 * order held; `inicializaDataEntrega` adds one that counts from the order's entry. That one is also the minimum for new
 * orders, which doesn't count here: it moves on every day, and an order left overnight would miss it.
 */
export async function defineDataEntregaPedido(pedido: ObjetoPedido): Promise<void> {
  const gravadas = copiaDatasEntrega(pedido)
  pedido.dataEntregaPadrao = undefined
  const { NAO_ACEITA_DATA_LIBERACAO_MAIS_DIAS_PRAZO } = Configuracoes.constantes.ACEITA_DATA_ENTREGA_PEDIDO
  const lidas = await Configuracoes.busca(
    'isBloqueiaDataEntregaLiberacaoInicializa',
    'getAceitaDataEntregaPedido',
    'getDiasPrazoEntrega',
  )
  if (lidas.isBloqueiaDataEntregaLiberacaoInicializa && !Data.isDataMaiorIgualDataAtual(pedido.dataEntrega)) {
    trocaDataEntrega(pedido, relogio.agora())
  }
  if (lidas.getAceitaDataEntregaPedido === NAO_ACEITA_DATA_LIBERACAO_MAIS_DIAS_PRAZO && lidas.getDiasPrazoEntrega) {
    trocaDataEntrega(pedido, addDays(relogio.agora(), lidas.getDiasPrazoEntrega))
  }
  // A sent order can't be opened and saved to get a new date.
  if (pedido.posicao !== PedidoPosicao.PENDENTE) await renovaDataEntrega(pedido)
  pedido.datasGravadas = gravadas
}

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
async function validaDataAutomatica({ dataEntrega, posicao }: ObjetoPedido): Promise<void> {
  if (posicao !== PedidoPosicao.PENDENTE || Data.isDataMaiorIgualDataAtual(dataEntrega)) return
  if (await isDataEntregaAutomatica()) throw new ValidaException(`${DATA_PASSADA}${ABRA_E_SALVE}`)
}

/**
 * Asks for the taxes of an order that was saved without them, and stores them. Never fails: after an error the stored
 * order is unchanged and goes untaxed, and `pedido`, which may hold some of the taxes, must not be saved.
 */
export async function calculaPedido(pedido: ObjetoPedido): Promise<void> {
  try {
    if (pedido.possuiDadosTributacao || !(await Configuracoes.isCalculaTributacao())) return
    pedido.itens.forEach(devolvePosicoes)
    await pedido.calculaTributacao()
    if (pedido.possuiDadosTributacao) await pedido.regravar()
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
