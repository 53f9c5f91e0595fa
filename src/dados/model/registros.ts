/**
 * What the rows of the local database hold, as far as the app's code reads them. The full set of columns comes from
 * the server's dictionary; lists and forms may show any of them.
 *
 * A column stored as NULL reads as undefined, so everything but the keys may be missing.
 */

// Customers and representatives

export interface Cliente {
  idCliente: number
  /** The customer's id on the server; 0 or missing until it was sent. */
  idBlv?: number
  idErp?: number
  /** Whether the server holds the customer as stored here. */
  clienteSincronizado?: boolean
  /** Key of `ClienteTipoInscricao`. */
  tipoInscricao?: string
  /** A number may have lost its leading zeros. */
  cnpjCpf?: number | string
  inscEstadual?: string
  razaoSocial?: string
  estado?: string
  cidade?: string
  bairro?: string
  logradouro?: string
  numero?: string
  complemento?: string
  cep?: string
  email?: string
  telefone?: number | string
  /** A boolean in the row and on the server, a key of `ClienteProdutorRural` on the screens. */
  produtorRural?: boolean | number
  idGrupoCadastro?: number
  /** Key of `ClienteSituacao`; missing counts as active. */
  situacao?: number
  bloqueado?: boolean
  /** User name of the profile that created the customer on the phone. */
  usuario?: string
  idTransportador?: number
  tipoFrete?: number
  idTransportadorRedespacho?: number
  tipoFreteRedespacho?: number
  idCondicaoPagamento?: number
  idListaPreco?: number
  idLocalCobranca?: number
  idEspecieSaida?: number
  tipoPedido?: number
  idDescontoEspecial?: number
  idDescontoEspecial2?: number
  suframa?: string
  dataValidadeSuframa?: Date
  ipiSuspenso?: number
  contribuinteEstadual?: number
  clienteDispensaIcmsSt?: number
  enquadramentoSimples?: number
  enquadraLei701496Bahia?: number
  percentualCargaTributariaMediaIcmsMt?: number
}

export interface ClienteContato {
  idCliente: number
  /** Number of the contact within its customer, from 1. */
  sequencia: number
  ativo?: boolean
  nome?: string
  telefone?: number | string
  /** Role of the contact; see `ClienteContatoCargo` for the first one's. */
  cargo?: string
}

export interface ClienteObservacao {
  idCliente: number
  observacao?: string
}

export interface ClienteLimiteCredito {
  idCliente: number
  limiteCredito?: number
  valorDividaErp?: number
  valorPedidosPendente?: number
  valorDivida?: number
}

export interface ClienteRepresentante {
  idCliente: number
  idRepresentante: number
  tipoRepresentante?: number
}

export interface GrupoCadastro {
  idGrupoCadastro: number
  descricao?: string
  /** The price list that a customer of the group starts with. */
  idListaPadrao?: number
}

export interface Representante {
  idRepresentante: number
  descricao?: string
  idSupervisor?: number
  /** "A" for an active one. */
  situacao?: string
  tipoRepresentante?: number
  /** The largest flexible debit allowed; 0 or missing for none. */
  limiteDebitoFlexivel?: number
}

export interface RepresentantesSupervisionados {
  idRepresentante: number
}

export interface ControleFlex {
  idRepresentante: number
  saldoMobile?: number
  saldoBlv?: number
  saldoDravik?: number
}

// Orders

export interface Pedido {
  /** Local id, given by the database at the first save. */
  idPedido: number
  /** The order's id on the server; missing until it was sent. */
  idPedidoBlv?: number
  idPedidoErp?: number
  /** A `PedidoPosicao`. */
  posicao?: number
  /** A `PedidoPosicaoFaturamento`. */
  idPosicaoPedido?: number
  /** A `PedidoPosicaoBloqueio`. */
  idPosicaoBloqueio?: number
  dataInclusao?: Date
  dataUltimaAlteracaoMobile?: Date
  idRepresentante?: number
  tipoRepresentante?: number
  enviaEmail?: boolean
  idCliente?: number
  tipoTransacao?: number
  /** A `TipoPedido`. */
  tipoPedido?: number
  idEspecieSaida?: number
  idTransportador?: number
  tipoFrete?: number
  idTransportadorRedespacho?: number
  tipoFreteRedespacho?: number
  idCondicaoPagamento?: number
  idLocalCobranca?: number
  idListaPrecoProduto?: number
  idVendedor?: number
  idVendedorInterno?: number
  dataEntrega?: Date
  zonaFranca?: boolean
  clienteForaRota?: boolean
  ordemCompra?: string
  observacao?: string
  idDescontoEspecial?: number
  idDescontoEspecial2?: number
  percentualDescontoEspecial?: number
  percentualDescontoEspecial2?: number
  segundoDescontoCumulativo?: boolean
  /** A `TipoPercentualCondicaoPagamento`. */
  tipoPercentualCondicaoPagamento?: number
  percentualDescontoAcrescimoCondPgto?: number
  /** Money, or the empty text until the user types a value. */
  frete?: number | ''
  seguro?: number | ''
  despesaAcessoria?: number | ''
  valorTotal?: number
  valorTotalBruto?: number
  valorMercadorias?: number
  valorDescontos?: number
  valorAcrescimos?: number
  valorIcms?: number
  valorIcmsSt?: number
  valorIpi?: number
  valorTransacaoVenda?: number
  valorTransacaoTroca?: number
  valorTransacaoBonificacao?: number
  valorTransacaoConsignacao?: number
  valorTransacaoComodato?: number
  valorTransacaoFeira?: number
  quantidadeTotal?: number
  pesoLiquidoTotal?: number
  margemLucro?: number
  margemLucroEnquadramento?: number
  saldoFlexivel?: number
  possuiDadosTributacao?: boolean
}

export interface PedidoDescontoAcrescimo {
  idPedido: number
  sequencia: number
  percentual?: number
}

export interface PedidoCondicaoPagamento {
  idPedido: number
  sequencia: number
  valor?: number
}

export interface ItemPedido {
  idPedido: number
  /** Number of the item within its order, from 1. */
  sequencia: number
  idProduto?: number
  idCombinacao?: number
  idListaPrecoProduto?: number
  idGradeFechada?: number
  tipoTransacao?: number
  quantidade?: number
  quantidadeCaixa?: number
  pesoLiquidoTotal?: number
  valorUnitarioPadrao?: number
  valorUnitario?: number
  valorUnitarioLiquido?: number
  valorUnitarioLiquidoPorUnidade?: number
  percentualAcrescimo?: number
  percentualDesconto?: number
  valorAcrescimo?: number
  valorDesconto?: number
  indiceCurso?: number
  curso?: number
  valorTotalBruto?: number
  valorTotalLiquido?: number
  margemLucro?: number
  margemLucroEnquadramento?: number
  saldoDescontoAcrescimoFlexivel?: number
  dataEntrega?: Date
  ordemCompra?: string
  observacao?: string
  idPosicaoPedido?: number
  idPosicaoBloqueio?: number
  possuiDadosTributacao?: boolean
  percentualIpi?: number
  baseIpi?: number
  valorIpi?: number
  idSituacaoTributariaIpi?: number
  clienteIpiSuspenso?: number
  percentualIcms?: number
  baseIcms?: number
  valorIcms?: number
  idSituacaoTributariaIcms?: number
  clienteIcmsSuspenso?: number
  percentualInterestadualUnico?: number
  percentualReducaoBaseIcms?: number
  percentualDiferimentoParcial?: number
  percentualFundoCombatePobreza?: number
  descontoIsencaoIcms?: number
  percentualIcmsSt?: number
  baseIcmsSt?: number
  valorIcmsSt?: number
  percentualMvaIcmsSt?: number
  percentualReducaoBaseIcmsSt?: number
}

export interface ItemPedidoGrade {
  idPedido: number
  sequencia: number
  idProduto: number
  /** Position of the size in the product's grid. */
  itemGrade: number
  idGradeFechada?: number
  quantidade?: number
}

export interface ItemPedidoDesconto {
  idPedido: number
  sequencia: number
  /** Position of the discount in the item's list, from 1. */
  desconto: number
  percentual?: number
}

export interface PosicaoPedido {
  idPosicaoPedido: number
  descricao?: string
}

export interface Destacador {
  idDestacador: number
  descricao?: string
}

// What the back-office ERP knows of orders and invoices

export interface PedidoDravik {
  numero: number
  idCliente?: number
}

export interface ItemPedidoDravik {
  numero: number
  sequencia: number
}

export interface ViewInformacaoPedidoDravik {
  /** The order's id on the server. */
  idPedido: number
  destacadores?: string
  observacao?: string
}

export interface ViewPedidosDiretos {
  origem?: string
  tipoPedido?: string
  pedidoDravik?: number
  idCliente?: number
  dataEntrada?: Date
  /** Read flag: 0 until the user opened the order. */
  lido?: number | boolean
}

export interface ViewVinculacaoPedidoBlv {
  pedidoBlv?: number
  itemPedidoBlv?: number
  pedidoDravik?: number
  serieNota?: string
  numeroNota?: number
  sequenciaNota?: number
}

export interface NotaFiscal {
  serie: string
  numero: number
  idCliente?: number
  dataEmissao?: Date
  dataHoraEmissao?: Date
}

export interface ItemNotaFiscal {
  serie: string
  numero: number
  sequencia: number
  idProduto?: number
  /** Empty or "F" for a billed item; anything else was returned. */
  situacao?: string
}

export interface TitulosAbertos {
  idCliente?: number
  dataVencimento?: Date
}

export interface PrecoVenda {
  /** The customer's ERP code. */
  idErp: number
  idProduto: number
  dataEmissao?: Date
  precoVendaItem?: number
  quantidadeVendida?: number
}

// Products

export interface Produto {
  idProduto: number
  descricao?: string
  referencia?: string
  /** 0 for a product that may be sold. */
  inativo?: number | boolean
  preco?: number
  casasDecimaisPreco?: number
  casasDecimaisQuantidade?: number
  /** 0 or missing for no rule. */
  quantidadeMinimaVenda?: number
  quantidadeMultiplaVenda?: number
  idGrupoProduto?: number
  idGrade?: number
  /** First and last `sequencia` of the grid's sizes that the product uses. */
  gradeInicial?: number
  gradeFinal?: number
  indiceCurso?: number
  custoMercadoria?: number
  pesoLiquido?: number
  quantidadePorUnidade?: number
  quantidadeReguladora?: number
  descontoMaximo?: number
  acrescimoMaximo?: number
  percentualIcms?: number
  tipo?: number
  ncmPa34?: number
  classificacaoFiscal?: string
}

export interface ProdutoAplicacao {
  idProduto: number
  aplicacao?: string
}

export interface Combinacao {
  idProduto: number
  idCombinacao: number
  descricao?: string
  ativo?: number | boolean
}

export interface ItemCombinacao {
  idProduto: number
  /** 0 is the product's base combination. */
  idCombinacao: number
  /** The component's product id. */
  idItem: number
}

export interface GradeItem {
  /** Spelled so: the column's name has no underscore. */
  idgrade: number
  sequencia: number
  /** "." marks a position without a size. */
  codigo?: string
}

export interface GradeFechada {
  idGradeFechada: number
  idProduto?: number
  idGrade?: number
  gradeFechada?: string
}

export interface GradeFechadaItem {
  idGradeFechada: number
  sequencia: number
  quantidade?: number
}

export interface BloqueioVendaGrade {
  idProduto: number
  /** The blocked size: `sequencia` in the product's grid. */
  ocorrencia: number
}

export interface Estoque {
  idProduto: number
  idCombinacao?: number
  quantidade?: number
}

export interface Imagem {
  entidade: string
  /** Key of the record in text form, its parts joined by "_". */
  chave: string
  /** The image's name on the server. */
  nome: string
  /** The file's name on the phone. */
  nomeMobile?: string
}

// Prices and commercial terms

export interface ListaPrecoProduto {
  idListaPrecoProduto: number
  descricao?: string
  /** A `StatusListaPrecoProduto`. */
  ativo?: number | boolean
  dataValidade?: Date
  tipoFretePago?: number | boolean
  tipoFreteApagar?: number | boolean
  tipoFreteSemTipo?: number | boolean
  tipoFreteRedespachoPago?: number | boolean
  tipoFreteRedespachoApagar?: number | boolean
  tipoFreteRedespachoSemTipo?: number | boolean
}

export interface ItemListaPrecoProduto {
  idListaPrecoProduto: number
  idProduto: number
  ativo?: number | boolean
  dataValidade?: Date
  /** A `ListaAceitaDesconto`; missing accepts discounts. */
  aceitaDesconto?: number
  percentualDescontoMaximo?: number
  percentualAcrescimoMaximo?: number
  precoSugeridoVenda?: number
  dataValidadePromocao?: Date
  quantidadeMinimaPedido?: number
}

export interface FaixaListaPrecoProduto {
  idListaPrecoProduto: number
  idProduto: number
  sequencia: number
  /** Upper bound of the quantity, inclusive. */
  faixa?: number
  preco?: number
  precoPromocional?: number
}

export interface FaixaListaPrecoCliente {
  idCliente: number
  idProduto: number
  preco?: number
}

export interface FaixaListaPrecoGrupoProduto {
  idListaPreco: number
  idGrupoProduto: number
  faixa?: number
  percentualAcrescimoDesconto?: number
}

export interface ItemListaPrecoCliente {
  idCliente: number
  idProduto: number
  idCombinacao: number
}

export interface ListaPrecoRepresentante {
  idRepresentante: number
  idListaPrecoProduto: number
}

export interface ListasPrecoAdicionais {
  /** A `ListasPrecoAdicionaisTipo`: tells whose id `idEntidade` is. */
  tipo: string
  idEntidade: number
  idListaPreco: number
}

export interface ListaPrecoCadastroClientes {
  idListaPrecoProduto: number
}

export interface ListaPrecoValorFixo {
  idListaPrecoProduto: number
}

export interface CondicaoListaPrecoProduto {
  idCondicaoPagamento: number
  idListaPrecoProduto: number
  /** Negative for a discount. */
  percentual?: number
}

export interface CondicaoPagamento {
  idCondicaoPagamento: number
  descricao?: string
  formaPagamento?: string
  /** A `TIPO_VENCIMENTO`. */
  tipoVencimento?: number
  ativo?: number | boolean
  idLocalCobranca?: number
  quantidadeVencimentos?: number
  valorMinimoParcela?: number
}

export interface CondicaoPagamentoAcrescimo {
  idCondicaoPagamento: number
  percentual?: number
}

export interface DescontoEspecial {
  idDescontoEspecial: number
  percentualDesconto?: number
}

export interface EspecieSaida {
  idEspecieSaida: number
  descricao?: string
  tipoPedido?: number
}

// Activities, routes and telemarketing

export interface Atividade {
  idAtividade: number
  idAtividadeBlv?: number
  idCliente?: number
  /** An `AtividadeStatus`. */
  status?: number
  /** An `AtividadeTipo`. */
  tipo?: number
  dataPrevistaInicial?: Date
  dataPrevistaFinal?: Date
  dataRealizadaInicial?: Date
  dataRealizadaFinal?: Date
  usuario?: string
  usuarioCriador?: string
}

export interface Rota {
  idRota: number
  /** 0 for Sunday to 6 for Saturday. */
  diaSemana?: number
  /** Repeat period in weeks. */
  periodicidade?: number
  dataInicioRota?: Date
}

export interface RotaItem {
  idRota: number
  idCliente: number
}

export interface GrupoProduto {
  idGrupoProduto: number
  descricao?: string
}

export interface SubgrupoProduto {
  idGrupoProduto: number
  idSubgrupoProduto?: number
  descricao?: string
}

export interface ContatoTelemarketingNovo {
  idContato: number
  idCliente?: number
  dataHora?: Date
}

export interface ContatoTelemarketingObservacaoNovo {
  idContato: number
  observacao?: string
}

// The app's own tables

export interface EntidadeArmazenada {
  nome: string
  versao: string
  /** The definition as the server sent it, as JSON text. */
  dado: string
  /** An `EntidadeStatus`. */
  status?: number
  dataUltimaAlteracao?: Date
}

export interface Configuracao {
  chave: string
  valor?: string
}

export interface Perfil {
  idPerfil: number
  idRepresentante?: number
  /** A `TipoPerfilUsuario`. */
  tipo?: number
  nome?: string
  /** The company's context on the server. */
  contexto?: string
  usuario?: string
  senha?: string
  logo?: string
  dataInclusao?: Date
  /** The server's own text, in its time zone and without naming it. */
  dataUltimaSincronizacao?: string
  dataUltimaSincronizacaoImagem?: string
  dataUltimoLogin?: Date
  webServiceHost?: string
  /** A `WebServiceServidor`. */
  webServiceServidor?: number
  dataPrimeiroAcessoVersao?: Date
  primeiroAcessoVersao?: string
  /** 1 active, 2 inactive. */
  status?: number
  filtroPeriodoSelecionado?: number
  filtroPeriodoSelecionadoDataInicial?: Date
  filtroPeriodoSelecionadoDataFinal?: Date
  /** A `PerfilTipoUsuario`. */
  tipoUsuario?: number
  filtroPeriodoSelecionadoContatosTelemarketing?: number
  filtroPeriodoSelecionadoDataInicialContatosTelemarketing?: Date
  filtroPeriodoSelecionadoDataFinalContatosTelemarketing?: Date
}
