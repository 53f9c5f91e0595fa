/** Price lists and commercial terms. */
import { entidade, liga, tabelaFixa } from './entidade'

/**
 * Links a column to the key of `ListaPrecoProduto`. The referred column is named because the
 * tables here differ: some call theirs `id_Lista_Preco_Produto`, others `id_Lista_Preco`. Left to
 * its default, `liga` would refer to a column of the same name, and `ListaPrecoProduto` has no
 * `id_Lista_Preco`. So `lista('id_Lista_Preco')` ties `id_Lista_Preco` here to
 * `id_Lista_Preco_Produto` there.
 */
const lista = (coluna: string) => liga(coluna, 'ListaPrecoProduto', 'id_Lista_Preco_Produto')

/**
 * Prices of a list stand in three levels: the list, its item for a product, and the item's ranges,
 * told apart by `Sequencia`. A range points to its item by both key columns together, since
 * neither alone names one. A customer's agreed prices add `id_Combinacao` to the key, so each
 * combination of a product can have its own. In `ListasPrecoAdicionais`, `Tipo` belongs to the
 * key: customer 7 and representative 7 may both have list 2. Tables made with `tabelaFixa` lack
 * the representative's column that `entidade` adds, as the app fills them itself.
 */
export const PRECOS = [
  entidade('ListaPrecoProduto', [
    'id_Lista_Preco_Produto INT pk',
    'Descricao VARCHAR(40)',
    'Ativo INT',
    'Data_Validade DATE',
    'Tipo_Frete_Pago TINYINT',
    'Tipo_Frete_Apagar TINYINT',
    'Tipo_Frete_Sem_Tipo TINYINT',
    'Tipo_Frete_Redespacho_Pago TINYINT',
    'Tipo_Frete_Redespacho_Apagar TINYINT',
    'Tipo_Frete_Redespacho_Sem_Tipo TINYINT',
  ]),
  entidade(
    'ItemListaPrecoProduto',
    [
      'id_Lista_Preco_Produto INT pk',
      'id_Produto INT pk',
      'Ativo INT',
      'Data_Validade DATE',
      // Of the first range, for lists; orders take theirs from the ranges.
      'Preco DECIMAL(15,4)',
      'Aceita_Desconto INT',
      'Percentual_Desconto_Maximo DECIMAL(5,2)',
      'Percentual_Acrescimo_Maximo DECIMAL(5,2)',
      'Preco_Sugerido_Venda DECIMAL(15,4)',
      'Data_Validade_Promocao DATE',
      'Quantidade_Minima_Pedido DECIMAL(15,4)',
    ],
    [lista('id_Lista_Preco_Produto'), liga('id_Produto', 'Produto')],
  ),
  entidade(
    'FaixaListaPrecoProduto',
    [
      'id_Lista_Preco_Produto INT pk',
      'id_Produto INT pk',
      'Sequencia INT pk',
      'Faixa DECIMAL(15,4)',
      'Preco DECIMAL(15,4)',
      'Preco_Promocional DECIMAL(15,4)',
    ],
    [
      liga(['id_Lista_Preco_Produto', 'id_Produto'], 'ItemListaPrecoProduto'),
      lista('id_Lista_Preco_Produto'),
      liga('id_Produto', 'Produto'),
    ],
  ),
  entidade(
    'ItemListaPrecoGrupoProduto',
    ['id_Lista_Preco INT pk', 'id_Grupo_Produto INT pk', 'Ativo INT'],
    [lista('id_Lista_Preco'), liga('id_Grupo_Produto', 'GrupoProduto')],
  ),
  entidade(
    'FaixaListaPrecoGrupoProduto',
    [
      'id_Lista_Preco INT pk',
      'id_Grupo_Produto INT pk',
      'Sequencia INT pk',
      'Faixa DECIMAL(15,4)',
      'Percentual_Acrescimo_Desconto DECIMAL(5,2)',
    ],
    [
      liga(['id_Lista_Preco', 'id_Grupo_Produto'], 'ItemListaPrecoGrupoProduto'),
      lista('id_Lista_Preco'),
      liga('id_Grupo_Produto', 'GrupoProduto'),
    ],
  ),
  entidade(
    'ItemListaPrecoCliente',
    ['id_Cliente INT pk', 'id_Produto INT pk', 'id_Combinacao INT pk', 'Data_Validade DATE'],
    [liga('id_Cliente', 'Cliente'), liga('id_Produto', 'Produto')],
  ),
  entidade(
    'FaixaListaPrecoCliente',
    [
      'id_Cliente INT pk',
      'id_Produto INT pk',
      'id_Combinacao INT pk',
      'Sequencia INT pk',
      'Faixa DECIMAL(15,4)',
      'Preco DECIMAL(15,4)',
    ],
    [liga('id_Cliente', 'Cliente'), liga('id_Produto', 'Produto')],
  ),
  entidade(
    'ListaPrecoRepresentante',
    ['id_Representante INT pk', 'id_Lista_Preco_Produto INT pk'],
    [liga('id_Representante', 'Representante'), lista('id_Lista_Preco_Produto')],
  ),
  entidade('ListaPrecoValorFixo', ['id_Lista_Preco_Produto INT pk'], [lista('id_Lista_Preco_Produto')]),
  entidade('ListaPrecoCadastroClientes', ['id_Lista_Preco_Produto INT pk'], [lista('id_Lista_Preco_Produto')]),
  entidade(
    'ListasPrecoAdicionais',
    // Whose id `id_Entidade` is, a customer's or a representative's, stands in `Tipo`.
    ['Tipo VARCHAR(1) pk', 'id_Entidade INT pk', 'id_Lista_Preco INT pk'],
    [lista('id_Lista_Preco')],
  ),
  entidade(
    'CondicaoListaPrecoProduto',
    ['id_Condicao_Pagamento INT pk', 'id_Lista_Preco_Produto INT pk', 'Percentual DECIMAL(5,2)'],
    [liga('id_Condicao_Pagamento', 'CondicaoPagamento'), lista('id_Lista_Preco_Produto')],
  ),
  entidade('LocalCobranca', ['id_Local_Cobranca INT pk', 'Descricao VARCHAR(40)']),
  entidade(
    'CondicaoPagamento',
    [
      'id_Condicao_Pagamento INT pk',
      'Descricao VARCHAR(40)',
      'Forma_Pagamento VARCHAR(40)',
      'Tipo_Vencimento INT',
      'Quantidade_Vencimentos INT',
      'Valor_Minimo_Parcela DECIMAL(15,2)',
      'id_Local_Cobranca INT',
      'Ativo INT',
    ],
    [liga('id_Local_Cobranca', 'LocalCobranca')],
  ),
  entidade(
    'CondicaoPagamentoAcrescimo',
    ['id_Condicao_Pagamento INT pk', 'Sequencia INT pk', 'Percentual DECIMAL(5,2)'],
    [liga('id_Condicao_Pagamento', 'CondicaoPagamento')],
  ),
  entidade('DescontoEspecial', [
    'id_Desconto_Especial INT pk',
    'Descricao VARCHAR(40)',
    'Percentual_Desconto DECIMAL(5,2)',
  ]),
  entidade('EspecieSaida', ['id_Especie_Saida INT pk', 'Descricao VARCHAR(40)', 'Tipo_Pedido INT']),
  entidade('Transportador', ['id_Transportador INT pk', 'Descricao VARCHAR(60)', 'Telefone BIGINT', 'Ativo INT']),
  entidade(
    'ControleFlex',
    ['id_Representante INT pk', 'Saldo_Mobile DECIMAL(15,2)', 'Saldo_Blv DECIMAL(15,2)', 'Saldo_Dravik DECIMAL(15,2)'],
    [liga('id_Representante', 'Representante')],
  ),
  tabelaFixa('TipoFrete', ['id_Tipo_Frete INT pk', 'Descricao VARCHAR(40)']),
  tabelaFixa('TipoPedido', ['id_Tipo_Pedido INT pk', 'Descricao VARCHAR(40)']),
  tabelaFixa('TipoTransacao', ['id_Tipo_Transacao INT pk', 'Descricao VARCHAR(40)']),
  tabelaFixa('SituacaoTributariaIcms', ['id_Situacao_Tributaria_Icms INT pk', 'Descricao VARCHAR(80)']),
  tabelaFixa('SituacaoTributariaIpi', ['id_Situacao_Tributaria_Ipi INT pk', 'Descricao VARCHAR(80)']),
  entidade('ConfiguradorGenericoValor', ['Chave_Pai VARCHAR(60) pk', 'Chave VARCHAR(60) pk', 'Valor VARCHAR(60)']),
]
