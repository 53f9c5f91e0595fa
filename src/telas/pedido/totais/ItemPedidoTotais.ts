/** The pop-up with the sums of an order's items, or of those that the product browser would add. */
import { filtros } from '@/base/filtros/filtros'
import { dialogos } from '@/base/mensagem/dialogos'
import { ficaAbaixo } from '@/base/utils/limites'
import type { LinhaValor } from '@/componentes/VornValores.vue'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { numero } from '@/modulos/pedido/calculo/numeros'
import { type TotaisItens, totaisItens } from '@/modulos/pedido/calculo/totais'
import type { ObjetoItem } from '@/modulos/pedido/ObjetoItem'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'
import { CONFIGURACOES_TRANSACOES, transacoesAceitas } from '@/modulos/pedido/transacoes'

export interface SecaoTotais {
  titulo: string
  linhas: LinhaValor[]
}

const { SIM } = Configuracoes.constantes.UTILIZA_TIPO_TRANSACAO
const dinheiro = (rotulo: string, valor: number): LinhaValor => ({ rotulo, valor: filtros.money(valor) })

export const ItemPedidoTotais = {
  /** The flexible balance shown is the order's own, whichever the items are. */
  async exibe(pedido: ObjetoPedido, itens: readonly ObjetoItem[]): Promise<void> {
    const totais = totaisItens(itens)
    const lidas = await Configuracoes.busca(
      'getUtilizaTipoTransacao',
      'isUtilizaSaldoFlex',
      'isExibeValorMedioItensTotais',
      'isExibeQuantidadePesoMobile',
      ...CONFIGURACOES_TRANSACOES,
    )
    const transacoes = transacoesAceitas(lidas).filter(({ total }) => totais.transacoes[total])
    const secao = (titulo: string, isExibida: boolean, ...linhas: LinhaValor[]) =>
      isExibida ? [{ titulo, linhas }] : []
    const secoes: SecaoTotais[] = [
      secao('Valores', true, ...linhasValores(totais)),
      secao('Impostos', true, dinheiro('+ ICMS substituto', totais.valorIcmsSt), dinheiro('+ IPI', totais.valorIpi)),
      secao(
        'Transações',
        lidas.getUtilizaTipoTransacao === SIM,
        ...transacoes.map(({ descricao, total }) => dinheiro(descricao, totais.transacoes[total])),
      ),
      secao('Saldo Flex', lidas.isUtilizaSaldoFlex, linhaSaldo(pedido.saldoFlexivel ?? 0)),
      secao('Ticket Médio', lidas.isExibeValorMedioItensTotais, dinheiro('Média itens', totais.valorMedioItens)),
      secao(
        'Volumes',
        lidas.isExibeQuantidadePesoMobile,
        { rotulo: 'Quantidade', valor: filtros.quantidade(totais.quantidadeTotal) },
        { rotulo: 'Peso Líquido', valor: filtros.quantidade(totais.pesoLiquidoTotal) },
      ),
    ].flat()
    const { default: componente } = await import('./pedido-item-template-totais.vue')
    const propriedades = { secoes, valorTotal: totais.valorTotal }
    await dialogos.abre({ titulo: 'Totais Itens', componente, propriedades, botoes: [{ texto: 'Sair' }] })
  },
}

/**
 * `valorDesconto` and `valorAcrescimo` leave out the header's percentages. The gap to `valorLiquido` (`falta`) is shown
 * as more discount when it is negative, as more surcharge when it is positive.
 */
function linhasValores({ valorBruto, valorAcrescimo, valorDesconto, valorLiquido }: TotaisItens): LinhaValor[] {
  const falta = valorLiquido - (valorBruto + valorAcrescimo - valorDesconto)
  // The printed rows must add up: a cent left by rounding goes to the discount or, if there is none, to the surcharge.
  const exibido = (valor: number) => numero(filtros.number(valor, 2))
  const diferenca = exibido(valorLiquido) - exibido(valorBruto)
  const temDesconto = exibido(valorDesconto - Math.min(falta, 0)) !== 0
  const acrescimo = temDesconto ? exibido(valorAcrescimo + Math.max(falta, 0)) : Math.max(diferenca, 0)
  return [
    dinheiro('+ Valor Bruto', valorBruto),
    dinheiro('+ Acréscimo', acrescimo),
    dinheiro('- Descontos', acrescimo - diferenca),
    dinheiro('= Mercadorias', valorLiquido),
  ]
}

/** The sign stands in the label; a balance of 0 shows no amount. */
function linhaSaldo(saldo: number): LinhaValor {
  if (ficaAbaixo(saldo, 0)) return dinheiro('- Saldo Pedido', -saldo)
  return { rotulo: '+ Saldo Pedido', valor: ficaAbaixo(0, saldo) ? filtros.money(saldo) : '' }
}
