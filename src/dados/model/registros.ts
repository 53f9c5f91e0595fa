/**
 * The record type of each entity, as far as the app's code reads it. The full set of columns comes from the server's
 * dictionary; lists and forms may show any of them. A column stored as NULL reads as undefined, so everything but the
 * keys may be missing.
 */
import type { EntidadeArmazenada } from '@/dados/db/Definicao'
import type * as atividades from './atividades'
import type * as clientes from './clientes'
import type * as condicoes from './condicoes'
import type * as faturamento from './faturamento'
import type * as pedidos from './pedidos'
import type * as perfis from './perfis'
import type * as precos from './precos'
import type * as produtos from './produtos'

/** A row of a table that only gives names to ids. */
type Descrito<Id extends string> = Record<Id, number> & { descricao?: string }

declare module '@/dados/db/Entidades' {
  interface Entidades {
    Cliente: clientes.Cliente
    ClienteContato: clientes.ClienteContato
    ClienteLimiteCredito: clientes.ClienteLimiteCredito
    ClienteObservacao: clientes.ClienteObservacao
    ClienteRepresentante: clientes.ClienteRepresentante
    GrupoCadastro: clientes.GrupoCadastro
    ZonaVenda: Descrito<'idZonaVenda'>
    Cidade: clientes.Cidade
    Estado: clientes.Estado
    Holding: Descrito<'idHolding'>
    Representante: clientes.Representante
    RepresentantesSupervisionados: clientes.RepresentantesSupervisionados
    Usuario: clientes.Usuario
    MarcaRepresentante: clientes.MarcaRepresentante
    Produto: produtos.Produto
    ProdutoAplicacao: produtos.ProdutoAplicacao
    GrupoProduto: produtos.GrupoProduto
    SubgrupoProduto: produtos.SubgrupoProduto
    Linha: Descrito<'idLinha'>
    Marca: Descrito<'idMarca'>
    Combinacao: produtos.Combinacao
    ItemCombinacao: produtos.ItemCombinacao
    Grade: Descrito<'idGrade'>
    GradeItem: produtos.GradeItem
    GradeFechada: produtos.GradeFechada
    GradeFechadaItem: produtos.GradeFechadaItem
    BloqueioVendaGrade: produtos.BloqueioVendaGrade
    Estoque: produtos.Estoque
    LocalEstoque: Descrito<'idLocalEstoque'>
    TipoEmbalagem: produtos.TipoEmbalagem
    Imagem: produtos.Imagem
    ListaPrecoProduto: precos.ListaPrecoProduto
    ItemListaPrecoProduto: precos.ItemListaPrecoProduto
    FaixaListaPrecoProduto: precos.FaixaListaPrecoProduto
    ItemListaPrecoGrupoProduto: precos.ItemListaPrecoGrupoProduto
    FaixaListaPrecoGrupoProduto: precos.FaixaListaPrecoGrupoProduto
    ItemListaPrecoCliente: precos.ItemListaPrecoCliente
    FaixaListaPrecoCliente: precos.FaixaListaPrecoCliente
    ListaPrecoRepresentante: precos.ListaPrecoRepresentante
    ListaPrecoValorFixo: precos.ListaPrecoValorFixo
    ListasPrecoAdicionais: precos.ListasPrecoAdicionais
    ListaPrecoCadastroClientes: precos.ListaPrecoCadastroClientes
    CondicaoListaPrecoProduto: precos.CondicaoListaPrecoProduto
    CondicaoPagamento: condicoes.CondicaoPagamento
    CondicaoPagamentoAcrescimo: condicoes.CondicaoPagamentoAcrescimo
    DescontoEspecial: condicoes.DescontoEspecial
    EspecieSaida: condicoes.EspecieSaida
    LocalCobranca: Descrito<'idLocalCobranca'>
    Transportador: condicoes.Transportador
    TipoFrete: Descrito<'idTipoFrete'>
    TipoPedido: Descrito<'idTipoPedido'>
    TipoTransacao: Descrito<'idTipoTransacao'>
    SituacaoTributariaIcms: Descrito<'idSituacaoTributariaIcms'>
    SituacaoTributariaIpi: Descrito<'idSituacaoTributariaIpi'>
    PrecoVenda: faturamento.PrecoVenda
    ControleFlex: clientes.ControleFlex
    Pedido: pedidos.Pedido
    PedidoDescontoAcrescimo: pedidos.PedidoDescontoAcrescimo
    PedidoCondicaoPagamento: pedidos.PedidoCondicaoPagamento
    ItemPedido: pedidos.ItemPedido
    ItemPedidoGrade: pedidos.ItemPedidoGrade
    ItemPedidoDesconto: pedidos.ItemPedidoDesconto
    PosicaoPedido: pedidos.PosicaoPedido
    PedidoDravik: faturamento.PedidoDravik
    ItemPedidoDravik: faturamento.ItemPedidoDravik
    ViewInformacaoPedidoDravik: faturamento.ViewInformacaoPedidoDravik
    ViewPedidosDiretos: faturamento.ViewPedidosDiretos
    ViewVinculacaoPedidoBlv: faturamento.ViewVinculacaoPedidoBlv
    NotaFiscal: faturamento.NotaFiscal
    ItemNotaFiscal: faturamento.ItemNotaFiscal
    TitulosAbertos: faturamento.TitulosAbertos
    Destacador: pedidos.Destacador
    ApuracaoComissaoRepresentante: faturamento.ApuracaoComissaoRepresentante
    RelatorioMobile: faturamento.RelatorioMobile
    Atividade: atividades.Atividade
    Rota: atividades.Rota
    RotaItem: atividades.RotaItem
    ContatoTelemarketingNovo: atividades.ContatoTelemarketingNovo
    ContatoTelemarketingObservacaoNovo: atividades.ContatoTelemarketingObservacaoNovo
    AcaoTelemarketing: Descrito<'idAcao'>
    Operador: Descrito<'idOperador'>
    Entidade: EntidadeArmazenada
    Configuracoes: perfis.Configuracao
    ConfiguradorMobileListagem: Registro
    ConfiguradorMobileFormulario: Registro
    ConfiguradorGenericoValor: perfis.ConfiguradorGenericoValor
    LogInconsistencia: Registro
    Perfil: perfis.Perfil
  }
}
