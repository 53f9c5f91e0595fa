import { type Formulario, type Listagem, linha } from './formato'

export const LISTAGENS_PEDIDOS: Listagem[] = [
  {
    nome: 'Pedido',
    tabela: 'Pedido',
    expressoes: [
      linha('Cliente', 'cliente.razaoSocial'),
      linha(
        'Número',
        "'Pedido ' + idPedido + (idPedidoErp ? ' · Fábrica ' + idPedidoErp : '')",
        'idPedido',
        'idPedidoErp',
      ),
      linha('Entrega', "dataEntrega ? 'Entrega em ' + (dataEntrega | data) : ''", 'dataEntrega'),
    ],
  },
  {
    nome: 'PedidoCapa',
    tabela: 'Pedido',
    expressoes: [
      linha('Cliente', 'cliente.razaoSocial'),
      linha('CNPJ/CPF', 'getObject() | cnpjCpf', 'cliente.cnpjCpf', 'cliente.tipoInscricao'),
      linha(
        'Cidade',
        "cliente.idCliente ? cliente.cidade + '/' + cliente.estado : ''",
        'cliente.cidade',
        'cliente.estado',
        'cliente.idCliente',
      ),
    ],
  },
  {
    nome: 'ItemPedido',
    tabela: 'ItemPedido',
    expressoes: [
      linha('Produto', 'produto.descricao'),
      linha(
        'Referência',
        "'Ref. ' + produto.referencia + (combinacao.descricao ? ' · ' + combinacao.descricao : '')",
        'produto.referencia',
        'combinacao.descricao',
      ),
      linha(
        'Quantidade',
        "(quantidade | quantidade:produto.casasDecimaisQuantidade) + ' ' + produto.unidade + ' × ' + (valorUnitarioLiquido | money:produto.casasDecimaisPreco)",
        'quantidade',
        'valorUnitarioLiquido',
        'produto.unidade',
        'produto.casasDecimaisQuantidade',
        'produto.casasDecimaisPreco',
      ),
      linha('Valor', 'valorTotalLiquido | money', 'valorTotalLiquido'),
    ],
  },
  {
    nome: 'ItemPedidoDravik',
    tabela: 'ItemPedidoDravik',
    expressoes: [
      linha('Produto', 'produto.descricao'),
      linha(
        'Quantidade',
        "'Faturado ' + quantidadeFaturada + ' de ' + quantidade + ' ' + produto.unidade",
        'quantidadeFaturada',
        'quantidade',
        'produto.unidade',
      ),
      linha('Valor', 'valorTotal | money', 'valorTotal'),
    ],
  },
  {
    nome: 'PedidosDiretosAgrupador',
    tabela: 'ViewPedidosDiretos',
    expressoes: [
      // First, since the rows of an order must come one after the other.
      linha('Pedido', "'Pedido ' + pedidoDravik", 'pedidoDravik'),
      linha('Cliente', 'cliente.razaoSocial'),
      linha('Entrada', "origem + ' em ' + (dataEntrada | data)", 'dataEntrada', 'origem'),
      linha('Valor', 'valorPedido | money', 'valorPedido'),
    ],
  },
  {
    nome: 'PedidosDiretos',
    tabela: 'ViewPedidosDiretos',
    expressoes: [
      linha('Produto', 'produto.descricao'),
      linha(
        'Quantidade',
        "quantidade + ' ' + produto.unidade + ' × ' + (preco | money)",
        'quantidade',
        'preco',
        'produto.unidade',
      ),
      linha('Entrega', "'Entrega em ' + (dataEntrega | data)", 'dataEntrega'),
      linha('Valor', 'valorTotal | money', 'valorTotal'),
    ],
  },
]

export const LISTAGENS_FINANCEIRO: Listagem[] = [
  {
    nome: 'NotaFiscal',
    tabela: 'NotaFiscal',
    expressoes: [
      linha('Emissão', 'dataEmissao | data', 'dataEmissao'),
      linha('Nota', "'Nota ' + serie + '/' + numero", 'serie', 'numero'),
      linha('Condição de pagamento', 'condicaoPagamento.descricao'),
      linha('Valor', 'valorFatura | money', 'valorFatura'),
    ],
  },
  {
    nome: 'ItemNotaFiscal',
    tabela: 'ItemNotaFiscal',
    expressoes: [
      linha('Produto', 'produto.descricao'),
      linha('Emissão', "(dataEmissao | data) + (situacao == 'D' ? ' · Devolvido' : '')", 'dataEmissao', 'situacao'),
      linha(
        'Quantidade',
        "quantidadeVendida + ' ' + produto.unidade + ' × ' + (precoVendaItem | money)",
        'quantidadeVendida',
        'precoVendaItem',
        'produto.unidade',
      ),
      linha('Valor', 'valorFatura | money', 'valorFatura'),
    ],
  },
  {
    nome: 'TitulosAbertos',
    tabela: 'TitulosAbertos',
    expressoes: [
      linha('Vencimento', "'Vence em ' + (dataVencimento | data)", 'dataVencimento'),
      linha('Documento', "numero + ' · Parcela ' + parcela", 'numero', 'parcela'),
      linha('Tipo', 'tipo | tipoTituloAberto', 'tipo'),
      linha('Valor', 'valor | money', 'valor'),
    ],
  },
  {
    nome: 'ApuracaoComissaoRepresentante',
    tabela: 'ApuracaoComissaoRepresentante',
    expressoes: [
      linha('A receber', 'valorLiquido | money', 'valorLiquido'),
      linha('Faturado', "'Faturado: ' + (valorFaturado | money)", 'valorFaturado'),
      linha('Situação', 'situacao | situacaoApuracao', 'situacao'),
      linha('Representante', 'representante.descricao'),
    ],
  },
]

export const FORMULARIOS_FINANCEIRO: Formulario[] = [
  {
    nome: 'ApuracaoComissaoRepresentante',
    campos: [
      { name: 'dataInicialApuracao', type: 'date', titulo: 'Início' },
      { name: 'dataFinalApuracao', type: 'date', titulo: 'Fim' },
      { titulo: 'Situação', formula: 'situacao | situacaoApuracao' },
      { titulo: 'Faturado', formula: 'valorFaturado | money' },
      { titulo: 'Devolvido', formula: 'valorDevolvido | money' },
      { titulo: 'Comissão', formula: 'percentualComissao | porcentagem' },
      { titulo: 'Valor da comissão', formula: 'valorComissao | money' },
      { titulo: 'Adiantamentos', formula: 'valorAdiantamento | money' },
      { titulo: 'A receber', formula: 'valorLiquido | money' },
    ],
  },
]
