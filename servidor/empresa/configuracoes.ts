/**
 * The company's settings. What shows something is on, so that a first look finds it; what refuses an order is on only
 * where a believable company would refuse. Yes and no are numbered differently from setting to setting.
 */
import type { tabela } from '@/empresa/configuracoes/tabela'
import { EXEMPLO } from './geracao/exemplos'
import { MARGENS } from './geracao/pedidos'
import { LISTA } from './geracao/precos'

type Constantes = (typeof tabela)[keyof typeof tabela]['constantes']
/** Every key that the app reads, in full: 'config.aceitaGrade', 'config.sistema.mobile.raioCheckin', 'empresa.estado'. */
export type ChaveConfiguracao =
  Extract<Constantes, { CHAVE: string }>['CHAVE'] | Extract<Constantes, { CHAVE_OLD: string }>['CHAVE_OLD']

/**
 * Settings by their keys; null leaves one out. TypeScript finds an unknown key only in an object written on the spot.
 * A function therefore takes `<C extends string>`, which stands for the keys given: that checks constants and tables too.
 */
export type ValoresConfiguracoes<C extends string = never> = {
  [K in C | ChaveConfiguracao]?: string | number | null
} & Record<Exclude<C, ChaveConfiguracao>, never>

export const CONFIGURACOES: ValoresConfiguracoes = {
  // Products and search
  'config.sistema.mobile.utilizaConsultaProdutos': 1,
  'config.sistema.mobile.modoBuscaProdutos': 1, // by groups
  'config.sistema.mobile.quantidadeRegistrosNavegacaoRapida': 50,
  'config.sistema.mobile.quantidadeRegistrosListagemProdutos': 0, // no limit
  'config.sistema.mobile.condicaoPesquisaListagem': 1, // anywhere in the text
  'config.sistema.mobile.posicionaAgrupadorSelecionado': 1,
  'config.sistema.mobile.utilizaScrollPadraoVorn': 1,
  'config.sistema.mobile.exibeImagemProduto': 1,
  'config.sistema.mobile.exibeCompradoAnteriormente': 1,
  // On, it opens the first order on the few products that the customer bought before.
  'config.sistema.mobile.exibeHistoricoBrowserProduto': 2,
  'config.sistema.mobile.utilizaMixProdutos': 2,
  'config.restringeProdutosMarcasRepresentante': 1,
  'config.bloqueiaSelecaoProdutosSemEstoque': 2,
  'config.exibeQuantidadeEstoque': 2, // of all locations
  'config.formaExibicaoQuantidadeEstoque': 1, // as a number
  'config.utilizaAplicacaoProduto': 1,

  // Quantities of an item
  'config.sistema.mobile.localAceitacaoQuantidadeItem': 1,
  'config.aceitaGrade': 'true',
  // With boxes on, a product that has one is sold by the box only.
  'config.aceitaGradeFechada': 'false',
  'config.utilizaCombinacao': 2, // yes
  'config.utilizaComposicao': 1,
  'config.utilizaIndiceCurso': 1,
  'config.sistema.mobile.utilizaModoScanner': 1,
  'config.bloqueiaQuantidadeMinimaVenda': 4, // warns
  'config.bloqueiaQuantidadeMultiplaVenda': 3, // warns
  'config.sistema.mobile.exibeValorMedioItensTotais': 1,
  'config.exibeQuantidadePesoMobile': 1,

  // Price lists
  'config.utilizaListaPreco': 1,
  'config.tipoListaPreco': 1, // of products
  'config.aceitaListaPrecoProduto': 1,
  'config.sistema.mobile.permiteNaoInformarLista': 2,
  'config.aceitaListaCapaPedido': 1,
  'config.codListaPrecoPadraoPedido': LISTA.PADRAO,
  'config.codListaPrecoPadraoComodato': LISTA.COMODATO,
  'config.bloqueiaAlteracaoListaPrecoItens': 2,
  'config.sistema.mobile.recarregaPrecosTrocaLista': 1,
  'config.utilizaListaPrecoCondicaoPagamento': 2,
  'config.utilizaListaPrecoValidacaoListaPreco': 1,
  'config.utilizaFaixaQuantidadeListaPreco': 1,
  'config.utilizaListaPrecoValorFixo': 1, // its prices can't be changed
  'config.sistema.mobile.inicializaPrecoListaItemHistorico': 1,

  // Discounts, surcharges, margins
  'config.percentualDescontoItem': 2, // typed
  'config.percentualAcrescimoItem': 2, // typed
  'config.aceitaValorUnitario': 5, // except promotional prices
  'config.inicializaDescontoValorUnitarioLiquido': 2,
  'config.valorAcrescimoItem': 1,
  'config.sistema.mobile.geraPercentualAcrescimoValor': 2,
  'config.aceitaBotaoCalculo': 2,
  'config.controlaDescontoMaximo': 1,
  'config.validaDescontoAcrescimoMaximoProduto': 1,
  'config.descontoAcrescimoCondicaoPagamento': 7, // from the payment term, open to change
  'config.aceitaDescontoEspecial': 1,
  'config.aceitaDescontoEspecial2': 2, // shown only
  'config.sistema.mobile.margemLucroOtimo': MARGENS[0],
  'config.sistema.mobile.margemLucroBom': MARGENS[1],
  'config.sistema.mobile.margemLucroRegular': MARGENS[2],
  'config.utilizaSaldoFlex': 3, // warns past the limit

  // The order
  'empresa.tipoPedido': 5, // resale
  'empresa.transportador': 1,
  'config.utilizaOrdemCompra': 2, // one for each order
  'config.inicializaTipoRepresentante': 1,
  // Starts with today. With 6 the days below are a minimum, which an order taken yesterday misses once it is changed.
  'config.aceitaDataEntregaPedido': 2,
  'config.diasPrazoEntrega': 10,
  'config.bloqueiaDataEntregaLiberacao': 3, // a past date becomes today
  'config.aceitaEspecieSaida': 1,
  'config.especieSaidaPadrao': 1,
  'config.especieSaidaPadraoEDI': 0,
  'config.especieSaidaPadraoFeira': 5,
  'config.utilizaTipoTransacao': 1,
  'config.tipoTransacaoVenda': 1,
  'config.tipoTransacaoTroca': 1,
  'config.tipoTransacaoBonificacao': 1,
  'config.tipoTransacaoConsignacao': 1,
  'config.tipoTransacaoComodato': 1,
  'config.tipoTransacaoFeira': 1,
  'config.sistema.mobile.tipoTransacaoUnicaPedido': 1,
  'config.clienteVendaConsumidor': EXEMPLO.CONSUMIDOR_FINAL,
  'config.permiteIncluirVendaConsumidorFinal': 1,
  'config.itensRepetidosPedido': 2, // allowed
  'config.consideraOperacaoItensRepetidosPedido': 2,
  // Starts empty: an item's own date, unlike the order's, isn't moved on when it has passed.
  'config.aceitaDataEntregaItem': 2,
  'config.aceitaObservacaoItem': 1,
  'config.sistema.mobile.utilizaFuncionalidadePedidos': 1,
  'config.sistema.mobile.utilizaPosicoesPedido': 1,
  'config.utilizaFaturamentoParcialPedidos': 1,
  'config.sistema.mobile.tipoSincronizacaoPedido': 1,

  // Payment, freight and taxes
  'config.aceitaDigitacaoVencimento': 'true',
  'config.aceitaCondicaoPagamento': 1, // any
  'config.aceitaLocalCobranca': 3, // from the payment term
  'config.validaValorMinimoPedido': 2,
  'config.valorMinimoPedido': '300,00',
  'config.validaValorMinimoPedidoVencimento': 1,
  'config.validaValorParcelaMinima': 1,
  'config.valorMinimoParcela': 50,
  'config.tipoFreteTransportadora': 1, // paid
  'config.sistema.mobile.calculaTributacao': 1,
  'config.calculaIpiFrete': 'true',
  'config.utilizaRegraTributariaICMS': 2,
  'empresa.estado': 'RS',
  'empresa.percentualIcms': 17,
  'empresa.enquadramentoSimples': 2, // no
  'empresa.atividade': 1, // industry

  // Customers
  'config.sistema.mobile.permiteManutencaoClientes': 1,
  'config.obrigaClienteContato': 2,
  'config.inicializaInscricaoEstadual': 1,
  'config.utilizaReceitaWS': 1,
  'config.sistema.mobile.exibeMarcadorTituloAtraso': 1,
  'config.sistema.mobile.exibeMarcadorSemFaturamento': 1,
  'config.sistema.mobile.qtdDiasMarcadorSemFaturamento': 60,
  'config.permiteIncluirPedidoClienteBloqueado': 2, // refused
  'config.bloqueiaLimiteCredito': 2, // warns
  'config.consideraVendasAVista': 2,
  'config.sistema.mobile.utilizaVendasRotaDiaria': 1,
  'config.sistema.mobile.exibeNotasFiscaisAgrupadas': 1,
  'config.restringeNotaFiscalRepresentante': 2,

  // Visits
  'config.sistema.mobile.utilizaCheckin': 2, // offered
  'config.sistema.mobile.validaRaioCheckin': 1,
  'config.sistema.mobile.raioCheckin': 5,
  'config.aceitaObservacaoAtividadeNaoRealizado': 3, // required
  'config.aceitaObservacaoAtividadeCancelamento': 2,
  'config.sistema.mobile.incluiAtividadeAposPedido': 1,

  // Synchronisation and the home screen
  'config.sistema.mobile.qtdDiasSemSincronizar': 7,
  'config.sistema.mobile.integracaoNF': 1, // by months
  'config.sistema.mobile.mesesIntegracaoNF': 12,
  'config.sistema.mobile.quantidadeIntegracaoNF': 4,
  'config.sistema.mobile.mesesIntegracaoPedidosDiretos': 3,
  'config.sistema.mobile.mesesIntegracaoPrecoVenda': 12,
  'config.sistema.mobile.quantidadeContatosTelemarketing': 10,
  'config.sistema.mobile.utilizaNotificacaoPedidosDiretos': 1,
  'config.sistema.mobile.utilizaNotificacaoNovaVersaoDisponivel': 1,
  'config.utilizaContatoTelemarketing': 1,
}

/** The rows of these settings; null leaves one out. */
export function linhasConfiguracoes<C extends string>(valores: ValoresConfiguracoes<C>) {
  return Object.entries(valores).flatMap(([chave, valor]) => (valor === null ? [] : { chave, valor: String(valor) }))
}
