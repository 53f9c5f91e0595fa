/** Made-up products in any number, with the layout that words their rows. */
import { ConfiguradorGrid } from '@/empresa/configurador/ConfiguradorGrid'
import { GridProcessadorExpressao } from '@/empresa/configurador/GridProcessadorExpressao'

/**
 * Six names and four brands are taken in turn, so a pair comes back after 12 products.
 */
const NOMES = ['Camisa social', 'Calça de brim', 'Sapato de couro', 'Bolsa', 'Água de colônia', 'Meia de algodão']
const MARCAS = ['Três Marias', 'Ágata', 'Boa Vista', 'Zênite']

export interface ProdutoAmostra {
  idProduto: number
  descricao: string
  referencia: string
  preco: number
  marca: { idMarca: number; descricao: string }
  /**
   * Optional, and not filled in by `criaProdutos`.
   */
  emFalta?: boolean
}

// Runs when the module is imported. Each expression works on one product, and `campos` names the
// fields it reads, with a dotted path for the brand.
ConfiguradorGrid.add('ProdutoAmostra', {
  tabela: 'Produto',
  expressoes: [
    { nome: 'Descrição', expressao: 'descricao', campos: ['descricao'] },
    {
      nome: 'Referência',
      expressao: "'Ref. ' + referencia + ' · ' + marca.descricao",
      campos: ['referencia', 'marca.descricao'],
    },
    { nome: 'Preço', expressao: "'<b>' + (preco | money) + '</b>'", campos: ['preco'] },
  ],
})

const texto = (nome: string) => ({ nome, tipo: 'VARCHAR(60)' })
/**
 * A foreign key passes false for `pk`, as `id_Marca` does in `Produto`.
 */
const chave = (nome: string, pk = true) => ({ nome, tipo: 'INTEGER', pk })

/** The dictionary behind the layout: the search offers its columns. */
export const TABELAS = [
  { nome: 'Marca', colunas: [chave('id_Marca'), texto('Descricao')] },
  {
    nome: 'Produto',
    colunas: [chave('id_Produto'), chave('id_Marca', false), texto('Descricao'), texto('Referencia'), texto('Preco')],
    foreignKey: [{ colunas: ['id_Marca'], reference: { tabela: 'Marca', colunas: ['id_Marca'] } }],
  },
]

/**
 * The values come from the index alone, so the same quantity gives the same rows. Index 1 gives
 * 'Calça de brim nº 2', reference '8919-1' and price 37 / 10 + 5 = 8.7. Every 17th product, from
 * the first on, has a long description.
 */
export function criaProdutos(quantidade: number): ProdutoAmostra[] {
  const linhas = Array.from({ length: quantidade }, (_, i): ProdutoAmostra => {
    const marca = i % MARCAS.length
    return {
      idProduto: i + 1,
      descricao: `${NOMES[i % NOMES.length]} ${i % 17 ? '' : 'com bordado à mão, forro duplo e embalagem para presente '}nº ${i + 1}`,
      referencia: `${1000 + ((i * 7919) % 9000)}-${i}`,
      preco: ((i * 37) % 9973) / 10 + 5,
      marca: { idMarca: marca + 1, descricao: MARCAS[marca] as string },
    }
  })
  // The rows go through the layout registered above, so the entity name must be the same in both
  // places.
  return GridProcessadorExpressao.processaAoLer('ProdutoAmostra', linhas)
}
