/** Settings of product search, stock, item entry and order totals. */
import { ajuste, SIM_NAO } from '../ajuste'

export const produtos = {
  /** How the product catalogue and the order's product browser open: by groups, or as a list in quick navigation. */
  MODO_BUSCA_PRODUTOS: ajuste(
    'config.sistema.mobile.modoBuscaProdutos',
    { BROWSER: 1, NAVEGACAO_RAPIDA: 2 },
    'BROWSER',
    { isModoBuscaProdutosNavegacaoRapida: { igual: 'NAVEGACAO_RAPIDA' } },
  ),
  /** Most rows that quick navigation loads. */
  QUANTIDADE_REGISTROS_NAVEGACAO_RAPIDA: ajuste(
    'config.sistema.mobile.quantidadeRegistrosNavegacaoRapida',
    { DEFAULT: 50 },
    'DEFAULT',
    { getQuantidadeRegistrosNavegacaoRapida: 'inteiro' },
  ),
  /** Most rows of the product catalogue; 0 sets no limit. */
  QUANTIDADE_REGISTROS_LISTAGEM_PRODUTOS: ajuste(
    'config.sistema.mobile.quantidadeRegistrosListagemProdutos',
    { DEFAULT: 0 },
    'DEFAULT',
    { getQuantidadeRegistrosListagemProdutos: 'inteiro' },
  ),
  /** Where a word typed in the quick search may match: anywhere, or at the start of a word. */
  CONDICAO_PESQUISA_LISTAGEM: ajuste(
    'config.sistema.mobile.condicaoPesquisaListagem',
    { CONTEM: 1, CONTEM_INICIO: 2 },
    'CONTEM',
    { getCondicaoPesquisaListagem: 'texto', isCondicaoPesquisaListagemContemInicio: { igual: 'CONTEM_INICIO' } },
  ),
  /** Whether the home screen opens the product catalogue and the price lists. */
  UTILIZA_CONSULTA_PRODUTOS: ajuste('config.sistema.mobile.utilizaConsultaProdutos', SIM_NAO, 'NAO', {
    isUtilizaConsultaProdutos: { igual: 'SIM' },
  }),
  /** Back at the first level of groups, the list scrolls to the group chosen before. */
  POSICIONA_AGRUPADOR_SELECIONADO: ajuste('config.sistema.mobile.posicionaAgrupadorSelecionado', SIM_NAO, 'NAO', {
    getPosicionaAgrupadorSelecionado: 'inteiro',
    isPosicionaAgrupadorSelecionado: { igual: 'SIM' },
  }),
  /** The app's own scroll slider beside the product browser's list. */
  UTILIZA_SCROLL_PADRAO_VORN: ajuste('config.sistema.mobile.utilizaScrollPadraoVorn', SIM_NAO, 'NAO', {
    isUtilizaScrollPadraoVorn: { igual: 'SIM' },
  }),
  /** Height in pixels of one text line of a list row. */
  ALTURA_LINHA_GRID: { constantes: { PADRAO: 26 } },
  /** Text lines of a list row whose layout gives none. */
  QUANTIDADE_LINHAS_GRID: { constantes: { PADRAO: 4 } },
  /** The import keeps active only the products of the representative's brands. */
  RESTRINGE_PRODUTOS_MARCAS_REPRESENTANTE: ajuste('config.restringeProdutosMarcasRepresentante', SIM_NAO, 'NAO', {
    isRestringeProdutosMarcasRepresentante: { igual: 'SIM' },
  }),
  /** The product browser lists only products in stock. */
  BLOQUEIA_SELECAO_PRODUTOS_SEM_ESTOQUE: ajuste('config.bloqueiaSelecaoProdutosSemEstoque', SIM_NAO, 'NAO', {
    getBloqueiaSelecaoProdutosSemEstoque: 'inteiro',
    isBloqueiaSelecaoProdutosSemEstoque: { igual: 'SIM' },
  }),
  /** Price lists narrow to those assigned to the customer and the representative; the first one offered is taken. */
  UTILIZA_MIX_PRODUTOS: ajuste('config.sistema.mobile.utilizaMixProdutos', SIM_NAO, 'NAO', {
    isUtilizaMixProdutos: { igual: 'SIM' },
  }),
  /** Which stock is shown; the screens make no difference among the kinds of yes. */
  EXIBE_QUANTIDADE_ESTOQUE: ajuste(
    'config.exibeQuantidadeEstoque',
    { NAO: 1, SIM_TODOS: 2, SIM_PROPRIO: 3, SIM_ESPECIFICO: 4, SIM_SELECAO_PADRAO: 5 },
    'NAO',
    {
      getExibeQuantidadeEstoque: 'inteiro',
      isExibeQuantidadeEstoque: { diferente: 'NAO' },
      isExibeQuantidadeEstoqueProprio: { igual: 'SIM_PROPRIO' },
      isExibeQuantidadeEstoqueEspecifico: { igual: 'SIM_ESPECIFICO' },
      isExibeQuantidadeEstoqueSelecaoPadrao: { igual: 'SIM_SELECAO_PADRAO' },
    },
  ),
  /** Stock as a number or as an icon: none, short, available. */
  FORMA_EXIBICAO_QUANTIDADE_ESTOQUE: ajuste(
    'config.formaExibicaoQuantidadeEstoque',
    { QUANTIDADE: 1, IMAGEM: 2 },
    'QUANTIDADE',
    {
      getFormaExibicaoQuantidadeEstoque: 'inteiro',
      isFormaExibicaoQuantidadeEstoqueQuantidade: { igual: 'QUANTIDADE' },
      isFormaExibicaoQuantidadeEstoqueImagem: { igual: 'IMAGEM' },
    },
  ),
  /** Pictures of products and combinations. An older key stands in while the current one is absent or empty. */
  EXIBE_IMAGEM_PRODUTO: ajuste(
    'config.sistema.mobile.exibeImagemProduto',
    { ...SIM_NAO, CHAVE_OLD: 'config.exibeImagemProduto' },
    'NAO',
    {},
  ),
  /** The product browser marks what the customer bought before. */
  EXIBE_COMPRADO_ANTERIORMENTE: ajuste('config.sistema.mobile.exibeCompradoAnteriormente', SIM_NAO, 'NAO', {
    getExibeCompradoAnteriormente: 'inteiro',
    isExibeCompradoAnteriormente: { igual: 'SIM' },
  }),
  /** The product browser shows past sales to the customer and offers to list only those products. */
  EXIBE_HISTORICO_BROWSER_PRODUTO: ajuste('config.sistema.mobile.exibeHistoricoBrowserProduto', SIM_NAO, 'NAO', {
    isExibeHistoricoBrowserProduto: { igual: 'SIM' },
  }),
  /** The list of a product's applications. */
  UTILIZA_APLICACAO_PRODUTO: ajuste('config.utilizaAplicacaoProduto', SIM_NAO, 'NAO', {
    isUtilizaAplicacaoProduto: { igual: 'SIM' },
  }),
  /** Where quantities are typed: at the product's label, or in a pop-up with one quantity per transaction type. */
  LOCAL_ACEITACAO_QUANTIDADE_ITEM: ajuste(
    'config.sistema.mobile.localAceitacaoQuantidadeItem',
    { QUANTIDADE_LABEL: 1, PRODUTO_PANEL: 2 },
    'QUANTIDADE_LABEL',
    { getLocalAceitacaoQuantidadeItem: 'inteiro' },
  ),
  /** The quantity of a product with a size grid is split by size. */
  ACEITA_GRADE: ajuste('config.aceitaGrade', { SIM: 'true', NAO: 'false' }, 'NAO', {
    getAceitaGrade: 'texto',
    isAceitaGrade: { igual: 'SIM' },
  }),
  /** Packs with a fixed quantity per size. */
  ACEITA_GRADE_FECHADA: ajuste('config.aceitaGradeFechada', { SIM: 'true', NAO: 'false' }, 'NAO', {
    getAceitaGradeFechada: 'texto',
    isAceitaGradeFechada: { igual: 'SIM' },
  }),
  /** Products with combinations take their quantities only through them. */
  UTILIZA_COMBINACAO: ajuste('config.utilizaCombinacao', { NAO: 1, SIM: 2, SIM_OBRIGATORIA: 3 }, 'NAO', {
    isUtilizaCombinacao: { igual: ['SIM', 'SIM_OBRIGATORIA'] },
  }),
  /** A tap on the stock area opens the item's composition. */
  UTILIZA_COMPOSICAO: ajuste('config.utilizaComposicao', SIM_NAO, 'NAO', {
    getUtilizaComposicao: 'inteiro',
    isUtilizaComposicao: { igual: 'SIM' },
  }),
  /** Items of products with a course index need a course value. */
  UTILIZA_INDICE_CURSO: ajuste('config.utilizaIndiceCurso', SIM_NAO, 'NAO', { isUtilizaIndiceCurso: { igual: 'SIM' } }),
  /** Items may be entered with the barcode scanner. */
  UTILIZA_MODO_SCANNER: ajuste('config.sistema.mobile.utilizaModoScanner', SIM_NAO, 'NAO', {
    isUtilizaModoScanner: { igual: 'SIM' },
  }),
  /** Quantities below the product's minimum: refused (SIM) or warned of. SIM_MULTIPLO checks nothing. */
  BLOQUEIA_QUANTIDADE_MINIMA_VENDA: ajuste(
    'config.bloqueiaQuantidadeMinimaVenda',
    { NAO: 1, SIM: 2, SIM_MULTIPLO: 3, ALERTA: 4 },
    'NAO',
    { isBloqueiaQuantidadeMinimaProduto: { igual: 'SIM' }, isAlertaQuantidadeMinimaProduto: { igual: 'ALERTA' } },
  ),
  /** Quantities that are no multiple of the product's own: refused (SIM) or warned of. */
  BLOQUEIA_QUANTIDADE_MULTIPLA_VENDA: ajuste(
    'config.bloqueiaQuantidadeMultiplaVenda',
    { SIM: 1, NAO: 2, ALERTA: 3 },
    'NAO',
    { isBloqueiaQuantidadeMultiplaProduto: { igual: 'SIM' }, isAlertaQuantidadeMultiplaProduto: { igual: 'ALERTA' } },
  ),
  /** The order totals show the mean value of the items. */
  EXIBE_VALOR_MEDIO_ITENS_TOTAIS: ajuste('config.sistema.mobile.exibeValorMedioItensTotais', SIM_NAO, 'NAO', {
    isExibeValorMedioItensTotais: { igual: 'SIM' },
  }),
  /** The order totals show quantity and net weight. */
  EXIBE_QUANTIDADE_PESO_MOBILE: ajuste('config.exibeQuantidadePesoMobile', SIM_NAO, 'NAO', {
    isExibeQuantidadePesoMobile: { igual: 'SIM' },
  }),
}
