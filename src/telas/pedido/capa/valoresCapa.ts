/** The figures that the order's header shows, block by block. */
import { filtros } from '@/base/filtros/filtros'
import { ficaAbaixo } from '@/base/utils/limites'
import { TipoPercentualCondicaoPagamento } from '@/dados/model/condicoes'
import { numero } from '@/modulos/pedido/calculo/numeros'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'
import type { MolduraPedido } from '../PedidoController'
import type { ConfiguracoesCapa } from './configuracoesCapa'

export interface LinhaCapa {
  rotulo: string
  valor: string
  sinal?: 'mais' | 'menos'
  /** It may still change when the server has worked out the taxes. */
  tributo?: boolean
}

const dinheiro = (rotulo: string, valor: unknown, extras?: Partial<LinhaCapa>): LinhaCapa => ({
  rotulo,
  valor: filtros.money(numero(valor)),
  ...extras,
})

export function linhasValores(pedido: ObjetoPedido): LinhaCapa[] {
  return [
    dinheiro('Mercadorias', pedido.valorTotalBruto),
    dinheiro('Frete/Seguro/Despesa', numero(pedido.frete) + numero(pedido.seguro) + numero(pedido.despesaAcessoria)),
    pedido.tipoPercentualCondicaoPagamento === TipoPercentualCondicaoPagamento.ACRESCIMO
      ? dinheiro('Acréscimos', pedido.valorAcrescimos, { sinal: 'mais' })
      : dinheiro('Descontos', pedido.valorDescontos, { sinal: 'menos' }),
  ]
}

/** The blocks shown below "Valores"; a block without lines is left out. */
export function blocosCapa({ pedido, action }: MolduraPedido, configuracoes?: ConfiguracoesCapa) {
  const saldo = numero(pedido.saldoFlexivel)
  const transacoes = configuracoes?.utilizaTipoTransacao ? configuracoes.transacoes : []
  const blocos: Record<string, LinhaCapa[]> = {
    Impostos: [
      dinheiro('ICMS ST', pedido.valorIcmsSt, { tributo: true }),
      dinheiro('IPI', pedido.valorIpi, { tributo: true }),
    ],
    'Saldo Flexível':
      action !== 'consultar' && configuracoes?.utilizaSaldoFlex
        ? [dinheiro('Saldo Pedido', Math.abs(saldo), { sinal: ficaAbaixo(saldo, 0) ? 'menos' : 'mais' })]
        : [],
    Volumes: configuracoes?.exibeQuantidadePesoMobile
      ? [
          { rotulo: 'Quantidade', valor: filtros.quantidade(pedido.quantidadeTotal) },
          { rotulo: 'Peso Líquido', valor: filtros.quantidade(pedido.pesoLiquidoTotal) },
        ]
      : [],
    Transações: transacoes
      .filter(({ total }) => pedido[total])
      .map(({ descricao, total }) => dinheiro(descricao, pedido[total])),
  }
  return Object.entries(blocos).flatMap(([titulo, linhas]) => (linhas.length ? [{ titulo, linhas }] : []))
}
