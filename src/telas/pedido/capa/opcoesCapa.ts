/** The option menu of the order's header, which depends on where the order stands. */
import {
  briefcaseOutline,
  calculatorOutline,
  checkmarkDone,
  copyOutline,
  refreshOutline,
  trashOutline,
} from 'ionicons/icons'
import type { OpcaoMenu } from '@/componentes/MenuOpcoes.vue'
import { PedidoPosicao } from '@/dados/model/pedidos'
import { apagaPedido, duplicaPedido, reenviarPedido } from '../acoes/acoesPedido'
import { acaoRelatorioSaldoFlex } from '../acoes/consultasPedido'
import type { MolduraPedido } from '../PedidoController'
import type { Capa } from './PedidoCapaController'

export function opcoesCapa({ pedido, action }: MolduraPedido, capa: Capa): OpcaoMenu[] {
  if (capa.estado.situacao !== 'pronta') return []
  const finalizar = { texto: 'Finalizar', icone: checkmarkDone, acao: capa.gravarPedido }
  const recalcular = {
    texto: 'Recalcular',
    icone: calculatorOutline,
    acao: () => pedido.calculaTributacao().catch(() => {}),
  }
  const relatorio = { texto: 'Relatório Flex', icone: briefcaseOutline, acao: acaoRelatorioSaldoFlex }
  const duplicar = { texto: 'Duplicar', icone: copyOutline, acao: () => capa.executa(duplicaPedido) }
  const excluir = { texto: 'Excluir', icone: trashOutline, acao: () => capa.executa(apagaPedido) }
  const reenviar = { texto: 'Reenviar', icone: refreshOutline, acao: () => capa.executa(reenviarPedido) }

  const porPosicao: Record<number, OpcaoMenu[]> = {
    [PedidoPosicao.PENDENTE]: [finalizar, recalcular, relatorio, ...(action === 'incluir' ? [] : [duplicar, excluir])],
    [PedidoPosicao.SINCRONIZADO]: [duplicar, reenviar, recalcular, relatorio],
    [PedidoPosicao.AGUARDANDO_REENVIO]: [duplicar, relatorio],
  }
  return porPosicao[pedido.posicao ?? 0] ?? []
}
