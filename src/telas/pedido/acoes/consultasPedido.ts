/** Look-ups of the header and the lists that depend on a company setting. They open on top of the current screen. */
import { Mensagem } from '@/base/mensagem/Mensagem'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { navegacao } from '@/base/navegacao/navegacao'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'

const SEM_FATURAMENTO_PARCIAL =
  'Somente é possível consultar as informações do pedido caso seja utilizado o faturamento agrupado/parcial de pedidos'

export async function acaoRelatorioSaldoFlex(): Promise<void> {
  try {
    if (await Configuracoes.isUtilizaSaldoFlex()) navegacao.vai('home-menu-lateral.saldo-flexivel')
    else await Mensagem.alerta('A empresa não utiliza controle de saldo flexível!')
  } catch (erro) {
    await mostraFalha(erro)
  }
}

/** Shows what the ERP made of a sent order. `buscaPedido` is called only if the company's setting allows the screen. */
export async function consultaInformacoes(buscaPedido: () => ObjetoPedido | Promise<ObjetoPedido>): Promise<void> {
  const permaneceu = navegacao.vigiaPermanencia()
  try {
    if (!(await Configuracoes.isUtilizaFaturamentoParcialPedidos())) return Mensagem.alerta(SEM_FATURAMENTO_PARCIAL)
    const pedido = await buscaPedido()
    // While the order loaded, the user may have gone elsewhere.
    if (permaneceu()) navegacao.vai('home-menu-lateral.pedido-informacoes', { pedido })
  } catch (erro) {
    await mostraFalha(erro)
  }
}
