import { BaseDados } from '@/dados/db/BaseDados'
import { emTransacao } from '@/dados/db/emTransacao'
import { ModelFactory } from '@/dados/db/ModelFactory'
import { PedidoPosicao } from '@/dados/model/pedidos'
import { CalculadorDescontoAcrescimoFlexivel } from '@/modulos/controle-flex/CalculadorDescontoAcrescimoFlexivel'
import { ControleFlex } from '@/modulos/controle-flex/ControleFlex'
import { inicializaDadosPedido } from './condicoes/padroesPedido'
import { listagemPedidos } from './consultas/listagemPedidos'
import { defineDataEntregaPedido } from './dataEntrega'
import { ObjetoPedido, type Observador } from './ObjetoPedido'

/** Makes the order objects, and acts on stored orders by their ids. Checking `posicao` is left to the caller. */
export const Pedido = {
  ...listagemPedidos,

  /**
   * A new order, at once; its defaults from the settings follow with `padroesLidos`. Screens pass `reactive` here
   * instead of wrapping the result, so that they also see what arrives late.
   */
  criar(tipoTransacaoPadrao?: number, observa?: Observador): ObjetoPedido {
    const novo = new ObjetoPedido()
    if (observa) novo.observa = observa
    const pedido = novo.observa(novo)
    inicializaDadosPedido(pedido, tipoTransacaoPadrao)
    return pedido
  },

  /** A stored order, loaded whole. */
  carregar(idPedido: number): Promise<ObjetoPedido> {
    return Pedido.criar().carregarPedido(idPedido)
  },

  /** Deletes the order with its children, and takes its amount out of the flexible balance. */
  excluir(idPedido: number): Promise<void> {
    return emTransacao(async (conexao) => {
      const gravado = ModelFactory.create('Pedido')
      await gravado.carregar({ idPedido }, conexao)
      await gravado.excluir(conexao)
      const saldo = CalculadorDescontoAcrescimoFlexivel.getDescontoAcrescimoFlexivelPedido(gravado)
      await ControleFlex.calculaSaldoFlexExclusaoPedido(
        { ...gravado, descontoAcrescimoFlexivelInicial: saldo },
        conexao,
      )
    })
  },

  /** Returns the original order, not the copy. */
  async duplicar(idPedido: number): Promise<ObjetoPedido> {
    const origem = await Pedido.carregar(idPedido)
    await origem.duplicar()
    return origem
  },

  /** Marks a sent order to be sent again, if it still passes every check. */
  async reenviar(idPedido: number): Promise<void> {
    const pedido = await Pedido.carregar(idPedido)
    const datas = await defineDataEntregaPedido(pedido)
    pedido.posicao = PedidoPosicao.AGUARDANDO_REENVIO
    await pedido.regravar(datas)
  },

  isPossuiPedidosBase(): Promise<boolean> {
    return BaseDados.isPossuiRegistro('Pedido')
  },
}
