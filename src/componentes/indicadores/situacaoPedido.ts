/** What the status badge says of an order or an item: where it stands on the phone, then in the company. */
import { PedidoPosicao, PedidoPosicaoBloqueio, PedidoPosicaoFaturamento } from '@/dados/model/pedidos'

/**
 * A missing `posicao` matches neither of the phone's two states, so such an order is treated like
 * one already sent.
 */
export interface PosicoesPedido {
  posicao?: number
  /** Marked to go with the next synchronisation. */
  marcadoSincronizacao?: boolean
  posicaoFaturamento?: { idPosicaoPedido?: number; descricao?: string }
  posicaoBloqueio?: { idPosicaoPedido?: number; descricao?: string }
}

export type IconeSituacao = 'certo' | 'cruz' | 'cadeado' | 'alerta' | 'setas'
export type CorSituacao = 'verde' | 'amarelo' | 'azul' | 'vermelho'
type Situacao = [icone: IconeSituacao, cor: CorSituacao, texto?: string]

/**
 * Icon and colour only: the text comes from the `descricao` that arrived with the order, so an
 * entry here needs no wording.
 */
const FATURAMENTO = new Map<number, Situacao>([
  [PedidoPosicaoFaturamento.FATURADO, ['certo', 'verde']],
  [PedidoPosicaoFaturamento.PARCIALMENTE_FATURADO, ['certo', 'verde']],
  [PedidoPosicaoFaturamento.NAO_FATURADO, ['certo', 'amarelo']],
  [PedidoPosicaoFaturamento.CANCELADO, ['cruz', 'vermelho']],
  [PedidoPosicaoFaturamento.RECUSADO_SEM_PXN, ['cruz', 'vermelho']],
  [PedidoPosicaoFaturamento.NAO_FATURADO_SEM_PXN, ['certo', 'amarelo']],
  [PedidoPosicaoFaturamento.BLOQUEADO_SEM_PXN, ['cadeado', 'amarelo']],
  [PedidoPosicaoFaturamento.FATURADO_SEM_PXN, ['certo', 'verde']],
  [PedidoPosicaoFaturamento.CANCELADO_SEM_PXN, ['cruz', 'vermelho']],
])

/** `utilizaPosicoes`: whether the company tells how its back office has dealt with the orders. */
export function situacaoPedido(pedido: PosicoesPedido, utilizaPosicoes: boolean): Situacao {
  const { posicao, marcadoSincronizacao, posicaoFaturamento, posicaoBloqueio } = pedido
  // The phone's own states come before everything the company has said: an order waiting to be
  // sent again shows that, even if it still carries an invoicing or blocking position.
  if (posicao === PedidoPosicao.AGUARDANDO_REENVIO) {
    return [marcadoSincronizacao ? 'certo' : 'setas', 'azul', 'Aguardando Reenvio']
  }
  if (posicao === PedidoPosicao.PENDENTE) {
    return marcadoSincronizacao ? ['certo', 'azul', 'Aguardando'] : ['alerta', 'amarelo', 'Pendente']
  }
  if (!utilizaPosicoes) return ['certo', 'verde', 'Sincronizado']
  // A block outranks invoicing: an order that is both blocked and `FATURADO` gets the yellow
  // padlock, not the green tick.
  if (posicaoBloqueio?.idPosicaoPedido === PedidoPosicaoBloqueio.BLOQUEADO) {
    return ['cadeado', 'amarelo', posicaoBloqueio.descricao]
  }
  const faturamento = posicaoFaturamento?.idPosicaoPedido
  // Zero counts as no position, just like undefined.
  if (!faturamento) return ['certo', 'azul', 'Sincronizado']
  // A code that the table lacks still gets a blue tick with its own description.
  const [icone, cor] = FATURAMENTO.get(faturamento) ?? ['certo', 'azul']
  return [icone, cor, posicaoFaturamento.descricao]
}
