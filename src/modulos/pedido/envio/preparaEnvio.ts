/** What happens to a stored order before it goes out: its delivery date, its checks once more, its taxes. */
import { addDays } from 'date-fns'
import { Log } from '@/base/log/Log'
import { Data } from '@/base/utils/Data'
import { ValidaException } from '@/base/utils/ValidaException'
import { ModelFactory } from '@/dados/db/ModelFactory'
import { validaModelos } from '@/dados/model/ModeloDe'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { relogio } from '@/plataforma/relogio'
import { seisEntradas } from '../calculo/cascata'
import { createModel } from '../gravacao/gravaPedido'
import type { ObjetoItem } from '../ObjetoItem'
import type { ObjetoPedido } from '../ObjetoPedido'
import { ValidaPrecoPromocionalItem } from '../validacao/ValidaPrecoPromocionalItem'

/** Changes the object alone. The company's delivery term wins over any date that the order held. */
export async function defineDataEntregaPedido(pedido: ObjetoPedido): Promise<void> {
  const { NAO_ACEITA_DATA_LIBERACAO_MAIS_DIAS_PRAZO } = Configuracoes.constantes.ACEITA_DATA_ENTREGA_PEDIDO
  const lidas = await Configuracoes.busca(
    'isBloqueiaDataEntregaLiberacaoInicializa',
    'getAceitaDataEntregaPedido',
    'getDiasPrazoEntrega',
  )
  if (lidas.isBloqueiaDataEntregaLiberacaoInicializa && !Data.isDataMaiorIgualDataAtual(pedido.dataEntrega)) {
    pedido.dataEntrega = relogio.agora()
  }
  if (lidas.getAceitaDataEntregaPedido === NAO_ACEITA_DATA_LIBERACAO_MAIS_DIAS_PRAZO && lidas.getDiasPrazoEntrega) {
    pedido.dataEntrega = addDays(relogio.agora(), lidas.getDiasPrazoEntrega)
  }
}

/** Against the company's data as the download has just left them. */
export async function validaEnvio(pedido: ObjetoPedido): Promise<void> {
  await pedido.validar()
  const itens = pedido.itens.map((item) => ModelFactory.create('ItemPedido', item))
  await validaModelos([createModel(pedido), ...itens])
  await ValidaPrecoPromocionalItem.validaItens(pedido)
  if (!pedido.cliente.idBlv) throw new ValidaException('O cliente ainda não foi sincronizado!')
}

/**
 * Stores the server's taxes of an order that was taken without them. Never fails: the stored order then stays as it was
 * and goes untaxed, while the object may hold some taxes and must not be stored any more.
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

/** A load closes the gaps between an item's discounts, and a save would store them so. */
function devolvePosicoes(item: ObjetoItem): void {
  const lidos = item.itensDesconto
  item.itensDesconto = seisEntradas().map((_, i) => lidos.find(({ desconto }) => desconto === i + 1) ?? {})
}
