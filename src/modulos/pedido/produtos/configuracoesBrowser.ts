/** What shapes the product browser and is read once for each opening: the company's settings, and facts of the order. */
import { BaseDados } from '@/dados/db/BaseDados'
import { TIPO_TRANSACAO_VENDA } from '@/dados/model/pedidos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { ListaPrecoRepresentanteValidacao } from '@/modulos/lista-preco/ListaPrecoRepresentante'
import { PedidoMargemLucro } from '../calculo/PedidoMargemLucro'
import { DescontoEspecial } from '../condicoes/DescontoEspecial'
import type { ObjetoPedido } from '../ObjetoPedido'
import { buscaTransacao, CONFIGURACOES_TRANSACOES, TRANSACOES, transacoesAceitas } from '../transacoes'

export type ConfiguracoesBrowser = Awaited<ReturnType<typeof carregaConfiguracoes>>

/** What every part of the product browser works on. */
export interface Contexto {
  pedido: ObjetoPedido
  configuracoes: ConfiguracoesBrowser
}

const NOMES = [
  // What is listed and shown
  'isListasComImagem',
  'isExibeQuantidadeEstoque',
  'isFormaExibicaoQuantidadeEstoqueImagem',
  'isBloqueiaSelecaoProdutosSemEstoque',
  'isExibeCompradoAnteriormente',
  'isExibeHistoricoBrowserProduto',
  'getQuantidadeRegistrosNavegacaoRapida',
  'isUtilizaScrollPadraoVorn',
  'isUtilizaSaldoFlex',
  'isUtilizaComposicao',
  // Price lists
  'isUtilizaListaPrecoSim',
  'isUtilizaListaPrecoCombinacao',
  'isAceitaListaPrecoSimExbInf',
  'isUtilizaMixProdutos',
  'isUtilizaListaPrecoCliente',
  'isUtilizaListaPrecoClienteCarregaProdutosForaLista',
  'isUtilizaListaPrecoClienteCarregaProdutosListaPadrao',
  'isPermiteNaoInformarLista',
  'isBloqueiaAlteracaoListaPrecoItens',
  'isAceitaListaCapaPedido',
  'isUtilizaFaixasListaPreco',
  'isInicializaPrecoListaItemHistorico',
  // Quantities
  'getUtilizaTipoTransacao',
  'isTipoTransacaoUnicaPedido',
  'getLocalAceitacaoQuantidadeItem',
  'isAlertaQuantidadeMinimaProduto',
  'isAlertaQuantidadeMultiplaProduto',
  'isItensRepetidosPedidoBloqueia',
  'isConsideraOperacaoItensRepetidosPedido',
  'isAceitaGrade',
  'isAceitaGradeFechada',
  'isUtilizaCombinacao',
  // The product's pop-up
  'getAceitaValorUnitario',
  'isInicializaDescontoValorUnitarioLiquido',
  'getUtilizaOrdemCompra',
  'getPercentualDescontoItem',
  'isPercentualDescontoItemEspecialCliente',
  'getPercentualAcrescimoItem',
  'isValorAcrescimoItem',
  'isGeraPercentualDescontoAcrescimo',
  'isAceitaBotaoCalculo',
  'isUtilizaIndiceCurso',
  'isAceitaDataEntregaItem',
  'getAceitaDataEntregaItem',
  'isAceitaObservacaoItem',
] as const

const { UTILIZA_TIPO_TRANSACAO, LOCAL_ACEITACAO_QUANTIDADE_ITEM } = Configuracoes.constantes

export async function carregaConfiguracoes(pedido: ObjetoPedido) {
  const { idListaPrecoProduto, cliente } = pedido
  const [lidas, margens, isPossuiListasRepresentante, listaPrecoCapaPedido] = await Promise.all([
    Configuracoes.busca(...NOMES, ...CONFIGURACOES_TRANSACOES),
    PedidoMargemLucro.buscaLimites(),
    ListaPrecoRepresentanteValidacao.isUtilizaListaPrecoRepresentante(pedido.idRepresentante),
    idListaPrecoProduto ? BaseDados.buscarPrimeiro('ListaPrecoProduto', { idListaPrecoProduto }) : undefined,
  ])
  const especiais =
    lidas.isPercentualDescontoItemEspecialCliente && cliente.idDescontoEspecial
      ? await DescontoEspecial.busca(cliente.idDescontoEspecial)
      : undefined
  const transacao = buscaTransacao(pedido.tipoTransacao || TIPO_TRANSACAO_VENDA) ?? TRANSACOES[0]
  const isPrecoCliente = lidas.isUtilizaListaPrecoCliente || lidas.isUtilizaListaPrecoClienteCarregaProdutosListaPadrao

  return Object.freeze({
    ...lidas,
    ...margens,
    isPossuiListasRepresentante,
    listaPrecoCapaPedido,
    /** The customer's special discount, where the company gives it on each item instead of on the header. */
    percentualDescontoEspecial: especiais?.[0]?.percentualDesconto ?? 0,
    /** The order's transaction type: plus and minus change the quantity of this type. */
    transacao,
    /** The type of what is ordered in boxes. */
    transacaoCaixa: lidas.isTipoTransacaoUnicaPedido ? transacao : TRANSACOES[0],
    transacoesOferecidas: lidas.isTipoTransacaoUnicaPedido ? [transacao] : transacoesAceitas(lidas),
    isQuantidadePorTipo: lidas.getUtilizaTipoTransacao === UTILIZA_TIPO_TRANSACAO.SIM,
    isQuantidadeNoProduto: lidas.getLocalAceitacaoQuantidadeItem === LOCAL_ACEITACAO_QUANTIDADE_ITEM.PRODUTO_PANEL,
    exibeImagemProduto: lidas.isListasComImagem,
    /** Prices agreed with the customer come before any other. */
    isPrecoCliente,
    isDesabilitaComboListaPreco:
      (lidas.isAceitaListaPrecoSimExbInf && !!cliente.idListaPreco) ||
      lidas.isUtilizaMixProdutos ||
      lidas.isUtilizaListaPrecoCombinacao ||
      isPrecoCliente,
  })
}
