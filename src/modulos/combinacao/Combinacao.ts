import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosFiltro, type Filtro, FiltroCondicao } from '@/dados/db/BaseDadosFiltro'
import type { Produto, Combinacao as RegistroCombinacao } from '@/dados/model/produtos'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'

/** A row of the combination lists, with the record as it was read and its product. */
export interface LinhaCombinacao extends RegistroCombinacao {
  combinacao: RegistroCombinacao
  produto?: Produto
}

/** The variants of a product: its colours, its finishes. */
export const Combinacao = {
  carregar(idProduto?: number, idCombinacao?: number): Promise<RegistroCombinacao | undefined> {
    return idProduto && idCombinacao
      ? BaseDados.buscarPrimeiro('Combinacao', { idProduto, idCombinacao })
      : Promise.resolve(undefined)
  },

  /** The components; those of the product itself stand under the combination 0. */
  buscaItens(idProduto: number, idCombinacao: number) {
    return BaseDados.buscar('ItemCombinacao', { idProduto, idCombinacao })
  },

  /** The variants of one product that may be sold. */
  buscaAtivas(idProduto: number) {
    return Combinacao.busca(
      BaseDadosFiltro.create()
        .addFiltro('Combinacao.id_Produto', FiltroCondicao.IGUAL, idProduto)
        .addFiltro('Combinacao.Ativo', FiltroCondicao.IGUAL, 1),
    )
  },

  async busca(filtro?: Filtro) {
    const linhas = await VisaoDinamica.buscar<LinhaCombinacao>('ProdutoBrowserCombinacao', filtro, undefined, true)
    const ids = [...new Set(linhas.map(({ idProduto }) => idProduto))]
    const produtos = await Promise.all(ids.map((idProduto) => BaseDados.buscarPrimeiro('Produto', { idProduto })))
    for (const linha of linhas) {
      linha.combinacao = structuredClone({ ...linha })
      linha.produto = produtos[ids.indexOf(linha.idProduto)]
    }
    return linhas
  },
}
