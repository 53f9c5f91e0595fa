/*
 * Feeds the list of one product's combinations: `lista` reads the rows, while `vitrine` puts the
 * first picture on a row, shares it and opens its detail screen. Both work on the same row
 * objects, which `vitrine` changes in place.
 */
import { criaLista } from '@/componentes/lista/Lista'
import { Imagem } from '@/empresa/imagem/Imagem'
import { Combinacao } from '@/modulos/combinacao/Combinacao'
import { criaVitrine, type LinhaVitrine } from './vitrine'

export type LinhaCombinacao = Awaited<ReturnType<typeof Combinacao.busca>>[number] & LinhaVitrine

export interface ParametrosCombinacoes {
  idProduto: number
  exibeImagemProduto?: boolean
}

/** The variants of one product that may be sold. */
export function ProdutoListagemCombinacaoController({ idProduto, exibeImagemProduto = false }: ParametrosCombinacoes) {
  // Pictures are looked up under both ids joined: combination 2 of product 5 has the key `5_2`.
  const vitrine = criaVitrine<LinhaCombinacao>(
    'Combinação',
    ({ idCombinacao }) => `${idProduto}_${idCombinacao}`,
    Imagem.buscaImagensCombinacao,
  )
  const lista = criaLista<LinhaCombinacao>({ busca: () => Combinacao.buscaAtivas(idProduto) })

  return {
    lista,
    vitrine,
    exibeImagens: exibeImagemProduto,

    detalheCombinacao(linha: LinhaCombinacao): Promise<void> {
      const chaves = { idProduto, idCombinacao: linha.idCombinacao }
      return vitrine.abreDetalhe(linha, 'home-menu-lateral.produto-combinacao-detalhe', chaves, exibeImagemProduto)
    },
  }
}
