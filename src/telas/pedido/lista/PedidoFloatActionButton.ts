import { briefcaseOutline, cartOutline, clipboardOutline, logoUsd, repeat, returnUpBack } from 'ionicons/icons'
import {
  TIPO_TRANSACAO_BONIFICACAO,
  TIPO_TRANSACAO_COMODATO,
  TIPO_TRANSACAO_CONSIGNACAO,
  TIPO_TRANSACAO_FEIRA,
  TIPO_TRANSACAO_TROCA,
  TIPO_TRANSACAO_VENDA,
} from '@/dados/model/pedidos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { CONFIGURACOES_TRANSACOES, transacoesAceitas } from '@/modulos/pedido/transacoes'

export interface AcaoNovoPedido {
  nome: string
  icone: string
  tipoTransacao: number
}

/** In the menu's order, which is not that of the types' numbers. */
const MENU = [
  [TIPO_TRANSACAO_VENDA, logoUsd],
  [TIPO_TRANSACAO_TROCA, repeat],
  [TIPO_TRANSACAO_COMODATO, clipboardOutline],
  [TIPO_TRANSACAO_BONIFICACAO, returnUpBack],
  [TIPO_TRANSACAO_CONSIGNACAO, cartOutline],
  [TIPO_TRANSACAO_FEIRA, briefcaseOutline],
] as const

/** The menu that starts an order where each order has one transaction type. */
export const PedidoFloatActionButton = {
  /** One entry for each type that the company accepts. */
  async montaAcoes(): Promise<AcaoNovoPedido[]> {
    const aceitas = transacoesAceitas(await Configuracoes.busca(...CONFIGURACOES_TRANSACOES))
    return MENU.flatMap(([tipoTransacao, icone]) => {
      const transacao = aceitas.find(({ tipo }) => tipo === tipoTransacao)
      return transacao ? { nome: transacao.descricao, icone, tipoTransacao } : []
    })
  },
}
