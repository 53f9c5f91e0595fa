/** The entries of the order list's two menus: that of the tab, and that of a row. */
import {
  barChartOutline,
  bookmarkOutline,
  briefcaseOutline,
  copyOutline,
  informationCircleOutline,
  mailOutline,
  refreshOutline,
  shareSocialOutline,
  trashOutline,
} from 'ionicons/icons'
import { navegacao } from '@/base/navegacao/navegacao'
import type { OpcaoMenu } from '@/componentes/MenuOpcoes.vue'
import { PedidoPosicao } from '@/dados/model/pedidos'
import type { LinhaPedido } from '@/modulos/pedido/consultas/listagemPedidos'
import { Pedido } from '@/modulos/pedido/Pedido'
import { acaoRelatorioSaldoFlex, consultaInformacoes } from '../acoes/consultasPedido'
import { PedidoHome } from '../acoes/PedidoHome'
import { showLegendas } from '../marcadores/legendas'
import type { TelaPedidos } from './PedidoHomeController'

/** They stand before the entries that every list has. */
export function opcoesAba({ aba, estado }: TelaPedidos): OpcaoMenu[] {
  const oculta = aba !== 'pendentes'
  const consultaMarcador = () =>
    showLegendas({
      utilizaMargemLucro: estado.configuracoes?.utilizaMargemLucro,
      utilizaSaldoFlex: estado.configuracoes?.isUtilizaSaldoFlex,
      exibeMarcadorEmail: true,
    })
  return [
    {
      texto: 'Estatísticas',
      icone: barChartOutline,
      acao: () => navegacao.vai('home-menu-lateral.pedido-estatistica'),
    },
    { texto: 'Relatório Flex', icone: briefcaseOutline, acao: acaoRelatorioSaldoFlex, oculta },
    { texto: 'Consulta Legendas', icone: bookmarkOutline, acao: consultaMarcador, oculta },
  ]
}

export function opcoesLinha(tela: TelaPedidos, { idPedido, posicao, enviaEmail }: LinhaPedido): OpcaoMenu[] {
  const enviado = posicao === PedidoPosicao.SINCRONIZADO
  const altera = (acao: (idPedido: number) => Promise<boolean>) => async () => {
    if (await acao(idPedido)) await tela.atualiza()
  }
  return [
    {
      texto: 'Informações',
      icone: informationCircleOutline,
      acao: () => consultaInformacoes(() => Pedido.carregar(idPedido)),
      oculta: !enviado,
    },
    { texto: 'Duplicar', icone: copyOutline, acao: altera(PedidoHome.duplicaPedido) },
    {
      texto: 'Excluir',
      icone: trashOutline,
      acao: altera(PedidoHome.apagaPedido),
      oculta: posicao !== PedidoPosicao.PENDENTE,
    },
    { texto: 'Reenviar', icone: refreshOutline, acao: altera(PedidoHome.reenviarPedido), oculta: !enviado },
    {
      texto: enviaEmail && !enviado ? 'Cancelar envio' : 'Enviar E-mail',
      icone: mailOutline,
      acao: altera(PedidoHome.enviaEmailPedido),
    },
    { texto: 'Compartilhar', icone: shareSocialOutline, acao: () => PedidoHome.compartilhaPedido(idPedido) },
  ]
}
