/** The settings that decide what the order's header shows and offers. */
import { inteiro } from '@/empresa/configuracoes/ajuste'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { PedidoMargemLucro } from '@/modulos/pedido/calculo/PedidoMargemLucro'
import { CONFIGURACOES_TRANSACOES, transacoesAceitas } from '@/modulos/pedido/transacoes'

export type ConfiguracoesCapa = Awaited<ReturnType<typeof buscaConfiguracoesCapa>>

const { ACEITA_DESCONTO_ACRESCIMO_CONDICAO_PAGAMENTO, UTILIZA_TIPO_TRANSACAO } = Configuracoes.constantes

export async function buscaConfiguracoesCapa() {
  const [lidas, margem] = await Promise.all([
    Configuracoes.busca(
      'getUtilizaTipoTransacao',
      'getAceitaDescontoAcrescimoCondicaoPagamento',
      'isUtilizaSaldoFlex',
      'isExibeQuantidadePesoMobile',
      ...CONFIGURACOES_TRANSACOES,
    ),
    PedidoMargemLucro.buscaLimites(),
  ])
  return {
    margem,
    utilizaTipoTransacao: lidas.getUtilizaTipoTransacao === UTILIZA_TIPO_TRANSACAO.SIM,
    transacoes: transacoesAceitas(lidas),
    aceitaPercentuais:
      inteiro(lidas.getAceitaDescontoAcrescimoCondicaoPagamento) !==
      ACEITA_DESCONTO_ACRESCIMO_CONDICAO_PAGAMENTO.NAO_UTILIZA,
    utilizaSaldoFlex: lidas.isUtilizaSaldoFlex,
    exibeQuantidadePesoMobile: lidas.isExibeQuantidadePesoMobile,
  }
}
