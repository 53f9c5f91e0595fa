import { Log } from '@/base/log/Log'
import { Sessao } from '@/base/sessao/Sessao'
import { ficaAbaixo } from '@/base/utils/limites'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import { inteiro } from '@/empresa/configuracoes/ajuste'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { CalculadorDescontoAcrescimoFlexivel, type PedidoFlexivel } from './CalculadorDescontoAcrescimoFlexivel'
import { ControleFlexBaseDados } from './ControleFlexBaseDados'

export type PedidoComSaldo = PedidoFlexivel & { idRepresentante?: number; saldoSemResposta?: number }

/** The figures of an order that takes the balance past the limit. The first three add up to `saldoAtual`. */
export interface ExcessoFlex {
  saldoInicial: number
  /** The other orders on the phone. */
  pedidosPendentes: number
  saldoFlexivel: number
  saldoAtual: number
  /** Negative. */
  limiteDebitoFlexivel: number
  /** Whether the company refuses such an order, or only warns. */
  bloqueia: boolean
}

const { SAL, SSB } = Configuracoes.constantes.UTILIZA_SALDO_FLEX

/** Keeps `saldoMobile`, the phone's share of the flexible balance, in step with the orders, and checks the limit. */
export const ControleFlex = {
  /** Within the transaction that writes the order. */
  calculaSaldoFlexPedido(pedido: PedidoComSaldo, conexao: Conexao): Promise<void> {
    return soma(pedido.idRepresentante, CalculadorDescontoAcrescimoFlexivel.calculaPedido(pedido), conexao)
  },

  /** Within the transaction that deletes the order. */
  calculaSaldoFlexExclusaoPedido(pedido: PedidoComSaldo, conexao: Conexao): Promise<void> {
    return soma(pedido.idRepresentante, -pedido.descontoAcrescimoFlexivelInicial, conexao)
  },

  /** Undefined when the order is within the limit, when no limit applies, or when the balances can't be read. */
  async buscaExcesso(pedido: PedidoComSaldo): Promise<ExcessoFlex | undefined> {
    const modo = inteiro(await Configuracoes.getUtilizaSaldoFlex())
    const saldoFlexivel = CalculadorDescontoAcrescimoFlexivel.getDescontoAcrescimoFlexivelPedido(pedido)
    if ((modo !== SAL && modo !== SSB) || !ficaAbaixo(saldoFlexivel, 0)) return undefined
    try {
      const [representante, linha] = await Promise.all([
        BaseDados.buscarPrimeiro('Representante', { idRepresentante: Sessao.perfil?.idRepresentante }),
        ControleFlexBaseDados.carregaSaldoFlex(pedido.idRepresentante),
      ])
      const limiteDebitoFlexivel = -(representante?.limiteDebitoFlexivel ?? 0)
      const saldoInicial = (linha.saldoBlv ?? 0) + (linha.saldoDravik ?? 0)
      // `saldoMobile` already includes this order as it was last saved: take that out. The server's balance may include
      // the orders whose upload got no answer too. Counted twice, they could block each other for good.
      const jaContado = pedido.descontoAcrescimoFlexivelInicial + Math.min(pedido.saldoSemResposta ?? 0, 0)
      const pedidosPendentes = (linha.saldoMobile ?? 0) - jaContado
      const saldoAtual = saldoInicial + pedidosPendentes + saldoFlexivel
      if (!limiteDebitoFlexivel || !ficaAbaixo(saldoAtual, limiteDebitoFlexivel)) return undefined
      return { saldoInicial, pedidosPendentes, saldoFlexivel, saldoAtual, limiteDebitoFlexivel, bloqueia: modo === SSB }
    } catch (erro) {
      Log.error(erro)
      return undefined
    }
  },
}

async function soma(idRepresentante: number | undefined, diferenca: number, conexao: Conexao): Promise<void> {
  if (!(await Configuracoes.isUtilizaSaldoFlex())) return
  const linha = await ControleFlexBaseDados.carregaSaldoFlex(idRepresentante, conexao)
  await ControleFlexBaseDados.gravaSaldoFlexivel((linha.saldoMobile ?? 0) + diferenca, linha, conexao)
}
