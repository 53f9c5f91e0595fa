import { type Formulario, type Listagem, linha, nivel } from './formato'

const GRUPO = nivel('GrupoProduto', 'Grupos', 'idGrupoProduto')
const MARCA = nivel('Marca', 'Marcas', 'idMarca')
const LINHA = nivel('Linha', 'Linhas', 'idLinha')

/** A scanned code is looked up here too. */
const REFERENCIA = linha(
  'Referência',
  "'Ref. ' + referencia + ' · ' + marca.descricao",
  'referencia',
  'codigoEan',
  'marca.descricao',
)

export const LISTAGENS_PRODUTOS: Listagem[] = [
  {
    nome: 'Produto',
    tabela: 'Produto',
    expressoes: [
      GRUPO.linha,
      MARCA.linha,
      linha('Descrição', 'descricao'),
      REFERENCIA,
      linha('Preço', 'preco | money:casasDecimaisPreco', 'preco', 'casasDecimaisPreco'),
    ],
    agrupadores: [GRUPO.agrupador, MARCA.agrupador],
    quantidadeLinhasGrid: 4,
  },
  {
    nome: 'ProdutoBrowserItem',
    tabela: 'Produto',
    expressoes: [
      GRUPO.linha,
      LINHA.linha,
      linha('Descrição', 'descricao'),
      REFERENCIA,
      linha('Embalagem', 'tipoEmbalagem.descricao'),
    ],
    agrupadores: [GRUPO.agrupador, LINHA.agrupador],
    quantidadeLinhasGrid: 4,
  },
  {
    nome: 'ProdutoBrowserCombinacao',
    tabela: 'Combinacao',
    expressoes: [linha('Descrição', 'descricao'), linha('Código', "'Código ' + codigo", 'codigo')],
  },
  {
    nome: 'ProdutoListaPreco',
    tabela: 'ItemListaPrecoProduto',
    expressoes: [
      linha('Lista', 'listaPrecoProduto.descricao'),
      linha('Preço', 'preco | money', 'preco'),
      linha('Preço sugerido', "'Venda sugerida: ' + (precoSugeridoVenda | money)", 'precoSugeridoVenda'),
    ],
  },
  {
    nome: 'ListaPrecoProduto',
    tabela: 'ListaPrecoProduto',
    expressoes: [
      linha('Descrição', 'descricao'),
      linha(
        'Validade',
        "dataValidade ? 'Válida até ' + (dataValidade | data) : 'Sem prazo de validade'",
        'dataValidade',
      ),
    ],
  },
  {
    nome: 'FaixaListaPrecoProduto',
    tabela: 'FaixaListaPrecoProduto',
    expressoes: [
      linha('Produto', 'produto.descricao'),
      linha('Referência', "'Ref. ' + produto.referencia", 'produto.referencia'),
      linha(
        'Quantidade',
        "faixa < 999999 ? 'Até ' + faixa + ' ' + produto.unidade : 'Qualquer quantidade'",
        'faixa',
        'produto.unidade',
      ),
      linha('Preço', 'preco | money:produto.casasDecimaisPreco', 'preco', 'produto.casasDecimaisPreco'),
    ],
  },
]

export const FORMULARIOS_PRODUTOS: Formulario[] = [
  {
    nome: 'ProdutoCombinacao',
    campos: [
      { name: 'idProduto', type: 'number', titulo: 'Produto', maxlength: 9, disabled: true },
      { name: 'codigo', type: 'text', titulo: 'Código', maxlength: 10, disabled: true },
      { name: 'descricao', type: 'text', titulo: 'Descrição', maxlength: 40, disabled: true },
    ],
  },
]
