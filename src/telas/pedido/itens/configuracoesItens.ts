/** The company's settings as the item list and the item form use them. */
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { PedidoMargemLucro } from '@/modulos/pedido/calculo/PedidoMargemLucro'
import { CONFIGURACOES_TRANSACOES, transacoesAceitas } from '@/modulos/pedido/transacoes'

const { UTILIZA_TIPO_TRANSACAO } = Configuracoes.constantes

export type ConfiguracoesItens = Awaited<ReturnType<typeof carregaConfiguracoes>>

export async function carregaConfiguracoes() {
  const [margens, lidas] = await Promise.all([
    PedidoMargemLucro.buscaLimites(),
    Configuracoes.busca(
      'getAceitaValorUnitario',
      'isListasComImagem',
      'getUtilizaTipoTransacao',
      'isAceitaBotaoCalculo',
      'isAceitaGrade',
      'isAceitaGradeFechada',
      'isGeraPercentualDescontoAcrescimo',
      'isInicializaDescontoValorUnitarioLiquido',
      'isPercentualDescontoItemFaixaPrecoGrupoProduto',
      'isTipoTransacaoUnicaPedido',
      'isUtilizaAplicacaoProduto',
      'isUtilizaFaixasListaPreco',
      'isUtilizaListaPrecoCliente',
      'isUtilizaModoScanner',
      'isUtilizaPosicoesPedido',
      'isUtilizaSaldoFlex',
      ...CONFIGURACOES_TRANSACOES,
    ),
  ])
  return {
    ...lidas,
    ...margens,
    utilizaTipoTransacao: lidas.getUtilizaTipoTransacao === UTILIZA_TIPO_TRANSACAO.SIM,
    transacoes: transacoesAceitas(lidas),
    exibeImagemProduto: lidas.isListasComImagem,
  }
}
