import type { LayoutFormulario, LayoutListagem } from './layouts'

/** The layouts that exist without any server. Each call makes new ones, since readers may change what they get. */
export const ConfiguradorCarregadorDefault = {
  perfilGrid(): LayoutListagem & { nome: string } {
    return {
      nome: 'Perfil',
      tabela: 'Perfil',
      expressoes: [
        { nome: 'Nome', expressao: 'nome', campos: ['nome'] },
        { nome: 'Usuário', expressao: "'Usuário: ' + usuario", campos: ['usuario'] },
        { nome: 'Contexto', expressao: "'Contexto: ' + contexto", campos: ['contexto'] },
      ],
    }
  },

  perfilFormulario(): FormularioPadrao {
    return {
      nome: 'Perfil',
      campos: [
        { name: 'nome', type: 'text', titulo: 'Nome', maxlength: 50, required: true },
        { name: 'usuario', type: 'text', titulo: 'Usuário', maxlength: 16, required: true },
        { name: 'senha', type: 'password', titulo: 'Senha', maxlength: 30, required: true },
        { name: 'contexto', type: 'text', titulo: 'Contexto', maxlength: 50, required: true },
        { name: 'url', titulo: 'URL', formula: 'url + contexto' },
      ],
    }
  },

  /** The forms of every name that a company's server doesn't send. */
  formulario(): FormularioPadrao[] {
    return [
      {
        nome: 'Cliente',
        campos: [
          { name: 'idErp', type: 'number', titulo: 'Código', maxlength: 15 },
          { name: 'razaoSocial', type: 'text', titulo: 'Razão Social', maxlength: 32 },
          { name: 'fantasia', type: 'text', titulo: 'Fantasia', maxlength: 32 },
          { name: 'cnpjCpf', type: 'number', titulo: 'CNPJ/CPF', maxlength: 25, formula: 'getObject() | cnpjCpf' },
          { name: 'telefone', type: 'tel', titulo: 'Telefone', maxlength: 20 },
          { name: 'email', type: 'email', titulo: 'E-mail', maxlength: 80 },
          { type: 'text', titulo: 'Endereço', formula: 'getObject() | endereco' },
          { type: 'text', titulo: 'Cidade', formula: 'cidade' },
        ],
      },
      {
        nome: 'TitulosAbertos',
        campos: [
          { name: 'numero', type: 'text', titulo: 'Documento', maxlength: 10 },
          { name: 'desdobramento', type: 'text', titulo: 'Desdobramento', maxlength: 2 },
          { name: 'parcela', type: 'text', titulo: 'Parcela', maxlength: 10 },
          { name: 'dataEmissao', type: 'date', titulo: 'Data de Emissão', maxlength: 10 },
          { name: 'dataVencimento', type: 'date', titulo: 'Data de Vencimento', maxlength: 10 },
          { name: 'valor', type: 'number', titulo: 'Valor', maxlength: 10, decimal: 2 },
        ],
      },
      {
        nome: 'NotaFiscal',
        campos: [
          { name: 'serie', type: 'text', titulo: 'Série', maxlength: 3 },
          { name: 'numero', type: 'number', titulo: 'Número', maxlength: 10 },
          { name: 'dataEmissao', type: 'date', titulo: 'Data de Emissão' },
          { name: 'valor', type: 'formula', titulo: 'Valor', formula: 'valorFatura | money' },
        ],
      },
      {
        nome: 'ItemNotaFiscal',
        campos: [
          { name: 'produto.descricao', type: 'text', titulo: 'Produto', maxlength: 60 },
          { name: 'quantidadeVendida', type: 'number', titulo: 'Quantidade', maxlength: 15, decimal: 3 },
          { name: 'preco', type: 'formula', titulo: 'Preço', formula: 'precoVendaFatura | money' },
          { name: 'valor', type: 'formula', titulo: 'Valor', formula: 'valorFatura | money' },
        ],
      },
      {
        nome: 'Pedido',
        campos: [
          { name: 'idPedido', type: 'number', titulo: 'Código', maxlength: 9 },
          { name: 'posicao', type: 'number', titulo: 'Posição', maxlength: 2 },
          { name: 'dataInclusao', type: 'datetime', titulo: 'Data de Inclusão', maxlength: 10 },
          { name: 'valorTotal', type: 'number', titulo: 'Valor Total', maxlength: 10, decimal: 2 },
        ],
      },
      {
        nome: 'PedidoAdicionais',
        campos: [
          { name: 'dataEntrega', type: 'date', titulo: 'Data de Entrega', required: true },
          {
            name: 'idVendedorInterno',
            type: 'combo-browser',
            titulo: 'Vendedor Interno',
            required: true,
            formula: 'idRepresentante as descricao for Representante status Situacao:A|I where Tipo_Representante = 3',
          },
          {
            name: 'idCondicaoPagamento',
            type: 'combo-browser',
            titulo: 'Condição de pagamento',
            required: true,
            formula: 'idCondicaoPagamento as descricao for CondicaoPagamento status Ativo',
          },
          {
            name: 'idTransportador',
            type: 'combo-browser',
            titulo: 'Transportador',
            required: true,
            formula: 'idTransportador as descricao for Transportador status Ativo',
          },
          {
            name: 'tipoFrete',
            type: 'combo-browser',
            titulo: 'Frete Transportador',
            formula: 'idTipoFrete as descricao for TipoFrete',
          },
          {
            name: 'idTransportadorRedespacho',
            type: 'combo-browser',
            titulo: 'Redespacho',
            formula: 'idTransportador as descricao for Transportador status Ativo',
          },
          {
            name: 'tipoFreteRedespacho',
            type: 'combo-browser',
            titulo: 'Frete Redespacho',
            formula: 'idTipoFrete as descricao for TipoFrete',
          },
          { name: 'frete', type: 'number', titulo: 'Valor Frete', maxlength: 10, decimal: 2 },
        ],
      },
      { nome: 'Descontos', campos: [{ name: 'idPedido', type: 'number', titulo: 'Código', maxlength: 9 }] },
      {
        nome: 'ItemPedido',
        campos: [
          { name: 'sequencia', type: 'number', titulo: 'Item', maxlength: 4, disabled: true },
          { name: 'idProduto', type: 'number', titulo: 'Produto', maxlength: 9, disabled: true },
          {
            name: 'idListaPrecoProduto',
            type: 'combo-browser',
            titulo: 'Lista de Preço',
            formula: 'idListaPrecoProduto as descricao for ListaPrecoProduto',
          },
          { name: 'ordemCompra', type: 'text', titulo: 'Ordem Compra', maxlength: 16 },
          {
            name: 'quantidade',
            type: 'number',
            titulo: 'Quantidade',
            maxlength: 10,
            decimal: 'produto.casasDecimaisQuantidade',
            required: true,
          },
          {
            name: 'valorUnitario',
            type: 'number',
            titulo: 'Valor Unitário Bruto',
            maxlength: 10,
            decimal: 'produto.casasDecimaisPreco',
            required: true,
          },
          {
            name: 'valorUnitarioLiquido',
            type: 'number',
            titulo: 'Valor Unitário Líquido',
            maxlength: 10,
            formula: 'valorUnitarioLiquido | money:produto.casasDecimaisPreco',
            disabled: true,
          },
          {
            name: 'valorTotalLiquido',
            type: 'number',
            titulo: 'Valor Total',
            maxlength: 10,
            decimal: 2,
            formula: 'valorTotalLiquido | money',
            disabled: true,
          },
        ],
      },
      {
        nome: 'Produto',
        campos: [
          { name: 'idProduto', type: 'number', titulo: 'Produto', maxlength: 9, disabled: true },
          { name: 'referencia', type: 'text', titulo: 'Referência', maxlength: 20, disabled: true },
          { name: 'descricao', type: 'text', titulo: 'Descrição', maxlength: 32, disabled: true },
          { name: 'unidade', type: 'text', titulo: 'UN', maxlength: 2, disabled: true },
          { name: 'codigoEan', type: 'number', titulo: 'EAN 14', maxlength: 14, disabled: true },
          {
            name: 'preco',
            type: 'number',
            titulo: 'Preço Venda',
            maxlength: 10,
            decimal: 'casasDecimaisPreco',
            disabled: true,
          },
        ],
      },
    ]
  },
}

export type FormularioPadrao = LayoutFormulario & { nome: string }
