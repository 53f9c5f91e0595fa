/** The company's settings as the item list and the item form use them. */
import { Sessao } from '@/base/sessao/Sessao'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { PedidoMargemLucro } from '@/modulos/pedido/calculo/PedidoMargemLucro'
import { TRANSACOES } from '@/modulos/pedido/transacoes'

const { UTILIZA_TIPO_TRANSACAO, EXIBE_IMAGEM_PRODUTO } = Configuracoes.constantes

export type AjustesItens = Awaited<ReturnType<typeof carregaConfiguracoes>>

export async function carregaConfiguracoes() {
  const [margens, lidas] = await Promise.all([
    PedidoMargemLucro.buscaLimites(),
    Configuracoes.busca(
      'getAceitaValorUnitario',
      'getExibeImagemProduto',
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
      ...TRANSACOES.map(({ configuracao }) => configuracao),
    ),
  ])
  const { SIM } = UTILIZA_TIPO_TRANSACAO
  return {
    ...lidas,
    ...margens,
    utilizaTipoTransacao: lidas.getUtilizaTipoTransacao === SIM,
    transacoes: TRANSACOES.filter(({ configuracao }) => lidas[configuracao] === SIM),
    exibeImagemProduto:
      !!Sessao.perfil?.isTipoDemonstracao() || lidas.getExibeImagemProduto === EXIBE_IMAGEM_PRODUTO.SIM,
  }
}
