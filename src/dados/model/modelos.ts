import type { Entidades } from '@/dados/db/Entidades'
import { type ConstrutorModelo, registraModelos, ModeloSimples as Simples } from '@/dados/db/ModelFactory'
import { AtividadeModel } from './AtividadeModel'
import { ClienteModel } from './ClienteModel'
import { ContatoTelemarketingNovoModel } from './ContatoTelemarketingNovoModel'
import { GrupoProdutoModel } from './GrupoProdutoModel'
import { ItemListaPrecoClienteModel } from './ItemListaPrecoClienteModel'
import { ItemPedidoModel } from './ItemPedidoModel'
import { NotaFiscalModel } from './NotaFiscalModel'
import { PedidoDravikModel } from './PedidoDravikModel'
import { PedidoModel } from './PedidoModel'
import { PerfilModel } from './PerfilModel'
import { RotaModel } from './RotaModel'
import { ViewPedidosDiretosModel } from './ViewPedidosDiretosModel'

/**
 * The app's entities and their models. The start-up imports this file for its effect: `ModelFactory` knows no model
 * before that.
 */
const modelos = {
  // Customers, representatives and users
  Cliente: ClienteModel,
  ClienteContato: Simples,
  ClienteLimiteCredito: Simples,
  ClienteObservacao: Simples,
  ClienteRepresentante: Simples,
  GrupoCadastro: Simples,
  ZonaVenda: Simples,
  Cidade: Simples,
  Estado: Simples,
  Holding: Simples,
  Representante: Simples,
  RepresentantesSupervisionados: Simples,
  Usuario: Simples,
  MarcaRepresentante: Simples,

  // Products
  Produto: Simples,
  ProdutoAplicacao: Simples,
  GrupoProduto: GrupoProdutoModel,
  SubgrupoProduto: Simples,
  Linha: Simples,
  Marca: Simples,
  Combinacao: Simples,
  ItemCombinacao: Simples,
  Grade: Simples,
  GradeItem: Simples,
  GradeFechada: Simples,
  GradeFechadaItem: Simples,
  BloqueioVendaGrade: Simples,
  Estoque: Simples,
  LocalEstoque: Simples,
  TipoEmbalagem: Simples,
  Imagem: Simples,

  // Price lists
  ListaPrecoProduto: Simples,
  ItemListaPrecoProduto: Simples,
  FaixaListaPrecoProduto: Simples,
  ItemListaPrecoGrupoProduto: Simples,
  FaixaListaPrecoGrupoProduto: Simples,
  ItemListaPrecoCliente: ItemListaPrecoClienteModel,
  FaixaListaPrecoCliente: Simples,
  ListaPrecoRepresentante: Simples,
  ListaPrecoValorFixo: Simples,
  ListasPrecoAdicionais: Simples,
  ListaPrecoCadastroClientes: Simples,
  CondicaoListaPrecoProduto: Simples,

  // Commercial terms
  CondicaoPagamento: Simples,
  CondicaoPagamentoAcrescimo: Simples,
  DescontoEspecial: Simples,
  EspecieSaida: Simples,
  LocalCobranca: Simples,
  Transportador: Simples,
  TipoFrete: Simples,
  TipoPedido: Simples,
  TipoTransacao: Simples,
  SituacaoTributariaIcms: Simples,
  SituacaoTributariaIpi: Simples,
  PrecoVenda: Simples,
  ControleFlex: Simples,

  // Orders, invoices, titles and the ERP
  Pedido: PedidoModel,
  PedidoDescontoAcrescimo: Simples,
  PedidoCondicaoPagamento: Simples,
  ItemPedido: ItemPedidoModel,
  ItemPedidoGrade: Simples,
  ItemPedidoDesconto: Simples,
  PosicaoPedido: Simples,
  PedidoDravik: PedidoDravikModel,
  ItemPedidoDravik: Simples,
  ViewInformacaoPedidoDravik: Simples,
  ViewPedidosDiretos: ViewPedidosDiretosModel,
  ViewVinculacaoPedidoBlv: Simples,
  NotaFiscal: NotaFiscalModel,
  ItemNotaFiscal: Simples,
  TitulosAbertos: Simples,
  Destacador: Simples,
  ApuracaoComissaoRepresentante: Simples,
  RelatorioMobile: Simples,

  // Activities, routes and telemarketing
  Atividade: AtividadeModel,
  Rota: RotaModel,
  RotaItem: Simples,
  ContatoTelemarketingNovo: ContatoTelemarketingNovoModel,
  ContatoTelemarketingObservacaoNovo: Simples,
  AcaoTelemarketing: Simples,
  Operador: Simples,

  // The app's own tables
  Entidade: Simples,
  Configuracoes: Simples,
  ConfiguradorMobileListagem: Simples,
  ConfiguradorMobileFormulario: Simples,
  ConfiguradorGenericoValor: Simples,
  LogInconsistencia: Simples,
  Perfil: PerfilModel,
} satisfies Record<keyof Entidades, ConstrutorModelo>

declare module '@/dados/db/ModelFactory' {
  interface Modelos {
    Cliente: ClienteModel
    GrupoProduto: GrupoProdutoModel
    ItemListaPrecoCliente: ItemListaPrecoClienteModel
    Pedido: PedidoModel
    ItemPedido: ItemPedidoModel
    PedidoDravik: PedidoDravikModel
    ViewPedidosDiretos: ViewPedidosDiretosModel
    NotaFiscal: NotaFiscalModel
    Atividade: AtividadeModel
    Rota: RotaModel
    ContatoTelemarketingNovo: ContatoTelemarketingNovoModel
    Perfil: PerfilModel
  }
}

registraModelos(modelos)
