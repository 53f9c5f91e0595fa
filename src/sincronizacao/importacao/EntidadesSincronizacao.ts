import { Log } from '@/base/log/Log'
import { BaseDados } from '@/dados/db/BaseDados'
import { EntidadeStatus } from '@/dados/db/EntidadeStatus'
import type { Entrada, Processador } from './Processador'
import { AtividadeImport, ContatoTelemarketingImport, RotaImport } from './processadores/agenda'
import { ClienteImport } from './processadores/clientes'
import { ConfiguracoesImport, ConfiguradorMobileImport } from './processadores/configuracoes'
import { NotaFiscalImport, PrecoVendaImport, TitulosAbertosImport } from './processadores/faturamento'
import {
  ItemPedidoDescontoImport,
  ItemPedidoGradeImport,
  PedidoDravikImport,
  PedidoImport,
  PedidosDiretosImport,
  VinculacaoPedidoImport,
} from './processadores/pedidos'
import { AjustaCodigoClienteImport, ListasPrecoAdicionaisImport } from './processadores/precos'
import { GrupoProdutoImport, MarcaRepresentanteImport, ProdutoImport } from './processadores/produtos'
import { ClienteRepresentanteImport } from './processadores/vinculos'

/** An entity that the server is offered for download. */
interface EntradaCatalogo extends Entrada {
  /** The table of the server in which its rows lie. */
  nomeTabela: string
  complexa: boolean
}

/** What a synchronisation can download. */
export const EntidadesSincronizacao = {
  createListEntidades: criaCatalogo,

  /** Entities that the dictionary has marked for a full download. Never fails: the run goes on with the server's list. */
  async buscaTabelasModificadas(): Promise<string[]> {
    const { MODIFICADO, EXECUTA_TOTAL } = EntidadeStatus
    const sql = 'SELECT Nome FROM Entidade WHERE Status IN (?, ?)'
    try {
      return (await BaseDados.execute(sql, [MODIFICADO, EXECUTA_TOTAL])).map(({ Nome }) => String(Nome))
    } catch (erro) {
      Log.error(erro)
      return []
    }
  },

  /** The representative's own orders, for a phone without any. */
  getEntidadesPedidos: (): Entrada[] => [
    { entidade: 'Pedido', entidadeExibicao: 'Pedidos', importador: PedidoImport },
    { entidade: 'ItemPedidoGrade', entidadeExibicao: 'Pedidos', importador: ItemPedidoGradeImport },
    { entidade: 'ItemPedidoDesconto', entidadeExibicao: 'Pedidos', importador: ItemPedidoDescontoImport },
  ],

  /** Everything that hangs on a representative's customers: it comes and goes with him. */
  getEntidadesVinculadasRepresentante(): Entrada[] {
    const catalogo = criaCatalogo()
    return Object.entries(VINCULADAS_REPRESENTANTE).map(([entidade, entidadeExibicao]) => ({
      entidade,
      entidadeExibicao,
      importador: catalogo.find(entidade)?.importador,
    }))
  },
}

/** In the order of their import, with the texts of the overlay. */
const VINCULADAS_REPRESENTANTE = {
  Cliente: 'Clientes',
  ClienteRepresentante: 'Representantes de Clientes',
  TitulosAbertos: 'Títulos em Aberto',
  NotaFiscal: 'Notas Fiscais',
  PrecoVenda: 'Preço de Venda',
  ContatoTelemarketingNovo: 'Contato Telemarketing',
  PedidoDravik: 'Pedidos ERP',
  ViewVinculacaoPedidoBlv: 'Vinculação Pedidos',
  ListasPrecoAdicionais: 'Listas de preço adicionais',
  ItemListaPrecoCliente: 'Preços por Cliente',
  FaixaListaPrecoCliente: 'Faixas de preço por Cliente',
  MarcaRepresentante: 'Marcas do representante',
}

export class ListEntidades {
  private readonly entradas: EntradaCatalogo[] = []

  add(entidade: string, entidadeExibicao: string, importador?: Processador): void {
    this.entradas.push({ entidade, nomeTabela: entidade, entidadeExibicao, importador, complexa: true })
  }

  addSimples(entidade: string, entidadeExibicao: string, importador?: Processador): void {
    this.addSimplesHeranca(entidade, entidade, entidadeExibicao, importador)
  }

  /** Its rows lie in the table of another entity. */
  addSimplesHeranca(entidade: string, nomeTabela: string, entidadeExibicao: string, importador?: Processador): void {
    this.entradas.push({ entidade, nomeTabela, entidadeExibicao, importador, complexa: false })
  }

  find(entidade: string): Entrada | undefined {
    return this.entradas.find((entrada) => entrada.entidade === entidade)
  }

  /** As the server is offered them. */
  toArray() {
    return this.entradas.map(({ entidade, nomeTabela, complexa }) => ({ entidade, nomeTabela, complexa }))
  }
}

/** The server answers in this order: customers come before all that names them. */
function criaCatalogo(): ListEntidades {
  const lista = new ListEntidades()
  lista.add('ConfiguradorMobileListagem', 'Configurações Listagem', ConfiguradorMobileImport)
  lista.add('ConfiguradorMobileFormulario', 'Configurações Formulário', ConfiguradorMobileImport)
  lista.add('Configuracoes', 'Configurações', ConfiguracoesImport)
  lista.addSimples('Representante', 'Representantes')
  lista.addSimples('Usuario', 'Usuários')
  lista.addSimples('CondicaoPagamento', 'Condições de Pagamento')
  lista.addSimples('CondicaoPagamentoAcrescimo', 'Descontos da Condições de Pagamento')
  lista.addSimples('LocalEstoque', 'Locais de Estoque')
  lista.addSimples('TipoEmbalagem', 'Embalagens')
  lista.addSimples('Transportador', 'Transportadores')
  lista.addSimples('Marca', 'Marcas')
  lista.addSimples('ZonaVenda', 'Zona de Vendas')
  lista.addSimples('Linha', 'Linhas do Produto')
  lista.addSimples('GrupoCadastro', 'Grupos de Cadastros')
  lista.addSimples('LocalCobranca', 'Locais de Cobrança')
  lista.addSimples('Holding', 'Holdings')
  lista.addSimples('Produto', 'Produtos', ProdutoImport)
  lista.addSimples('ListaPrecoProduto', 'Listas de Preço')
  lista.addSimples('ItemListaPrecoProduto', 'Preços dos Produtos')
  lista.addSimples('FaixaListaPrecoProduto', 'Faixas de Preço dos Produtos')
  lista.add('Cliente', 'Clientes', ClienteImport)
  lista.add('ClienteRepresentante', 'Representantes de Clientes', ClienteRepresentanteImport)
  lista.add('TitulosAbertos', 'Títulos em Aberto', TitulosAbertosImport)
  lista.add('NotaFiscal', 'Notas Fiscais', NotaFiscalImport)
  lista.add('GrupoProduto', 'Grupos de Produto', GrupoProdutoImport)
  lista.addSimples('Estoque', 'Estoque dos Produtos')
  lista.add('PrecoVenda', 'Preço de Venda', PrecoVendaImport)
  lista.addSimples('EspecieSaida', 'Espécies de Saída')
  lista.add('Atividade', 'Atividades', AtividadeImport)
  lista.addSimples('ListaPrecoValorFixo', 'Lista de Preço com Valor Fixo')
  lista.addSimples('Combinacao', 'Combinações')
  lista.addSimples('ItemCombinacao', 'Composições')
  lista.add('ListaPrecoRepresentante', 'Lista de Preço de Representantes')
  lista.addSimples('CondicaoListaPrecoProduto', 'Listas por Condição de Pagamento')
  lista.add('RelatorioMobile', 'Dados do Relatório Estatístico')
  lista.addSimples('Grade', 'Grades')
  lista.addSimples('GradeItem', 'Itens das Grades')
  lista.add('ApuracaoComissaoRepresentante', 'Apuração de Comissões')
  lista.addSimples('Cidade', 'Cidade')
  lista.addSimples('Estado', 'Estado')
  lista.add('ViewPedidosDiretos', 'Pedidos Diretos', PedidosDiretosImport)
  lista.add('Rota', 'Rotas', RotaImport)
  lista.addSimples('Destacador', 'Destacadores')
  lista.add('ViewInformacaoPedidoDravik', 'Informação Pedido Dravik')
  lista.addSimples('Operador', 'Operador')
  lista.addSimples('AcaoTelemarketing', 'Ações do Telemarketing')
  lista.add('ContatoTelemarketingNovo', 'Contato Telemarketing', ContatoTelemarketingImport)
  lista.addSimples('GradeFechada', 'Grade Fechada')
  lista.addSimples('GradeFechadaItem', 'Itens da Grade Fechada')
  lista.addSimples('PosicaoPedido', 'Posição do Pedido')
  lista.addSimples('DescontoEspecial', 'Descontos Especiais')
  lista.add('PedidoDravik', 'Pedidos ERP', PedidoDravikImport)
  lista.add('ViewVinculacaoPedidoBlv', 'Vinculação Pedidos', VinculacaoPedidoImport)
  lista.addSimples('ListasPrecoAdicionais', 'Listas de preço adicionais', ListasPrecoAdicionaisImport)
  lista.addSimples('ProdutoAplicacao', 'Aplicação dos Produtos')
  lista.addSimples('ItemListaPrecoCliente', 'Preços por Cliente', AjustaCodigoClienteImport)
  lista.addSimples('FaixaListaPrecoCliente', 'Faixas de Preço por Cliente', AjustaCodigoClienteImport)
  lista.addSimples('ListaPrecoCadastroClientes', 'Lista de Preco para Cadastro')
  lista.addSimples('MarcaRepresentante', 'Marcas do representante', MarcaRepresentanteImport)
  lista.addSimples('BloqueioVendaGrade', 'Bloqueio de Venda da Grade')
  lista.addSimples('ConfiguradorGenericoValor', 'Configurações Genéricas')
  lista.addSimplesHeranca('ItemListaPrecoGrupoProduto', 'ItemListaPrecoProduto', 'Preços dos Grupos de Produtos')
  lista.addSimplesHeranca(
    'FaixaListaPrecoGrupoProduto',
    'FaixaListaPrecoProduto',
    'Faixas de Preço dos Grupos de Produtos',
  )
  return lista
}
