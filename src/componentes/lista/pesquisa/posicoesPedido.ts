import { PosicoesParaSelecao } from '@/dados/model/pedidos'

export interface PosicaoPedido {
  idPosicaoPedido: number
  descricao: string
}

const TOTAL = Object.keys(PosicoesParaSelecao).length

/** Says how many order positions a list is narrowed to. */
export function getQuantidadePosicoes(posicoes?: readonly PosicaoPedido[]): string {
  if (!posicoes?.length) return 'Selecione as Posições'
  if (posicoes.length === TOTAL) return 'Todas as posições selecionadas'
  return `${posicoes.length} posição(ões) selecionada(s)`
}
