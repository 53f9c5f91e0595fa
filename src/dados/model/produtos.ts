/** Products with their groups, sizes, combinations, stock and pictures. */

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
  unidade?: string
  codigoEan?: number
  quantidadeEstoque?: number
  percentualIpi?: number
  tipoTributacaoIpi?: number
  idSubgrupoProduto?: number
  idMarca?: number
  idLinha?: number
  idTipoEmbalagem?: number
  dataLancamento?: Date
}

export interface ProdutoAplicacao {
  idProduto: number
  aplicacao?: string
}

export interface GrupoProduto {
  idGrupoProduto: number
  descricao?: string
  percentualDescontoAcrescimo?: number
}

export interface SubgrupoProduto {
  idGrupoProduto: number
  idSubgrupoProduto?: number
  descricao?: string
}

export interface TipoEmbalagem {
  idTipoEmbalagem: number
  descricao?: string
  sigla?: string
}

export interface Combinacao {
  idProduto: number
  idCombinacao: number
  descricao?: string
  ativo?: number | boolean
  codigo?: string
}

export interface ItemCombinacao {
  idProduto: number
  /** 0 is the product's base combination. */
  idCombinacao: number
  /** The component's product id. */
  idItem: number
  quantidade?: number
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
  idLocalEstoque?: number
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
