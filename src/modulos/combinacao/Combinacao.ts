import { VisaoDinamica } from '@/modulos/configurador/VisaoDinamica'
import { BaseDados } from '@/modulos/db/BaseDados'
import type { Filtro } from '@/modulos/db/BaseDadosFiltro'
import type { Produto, Combinacao as RegistroCombinacao } from '@/modulos/model/registros'

/** A row of the combination lists, with the record as it was read and its product. */
export interface LinhaCombinacao extends RegistroCombinacao {
  combinacao: RegistroCombinacao
  produto?: Produto
}

/** The variants of a product: its colours, its finishes. */
export const Combinacao = {
  carregar(idProduto?: number, idCombinacao?: number): Promise<RegistroCombinacao | undefined> {
    return idProduto && idCombinacao
      ? BaseDados.buscarPrimeiro<RegistroCombinacao>('Combinacao', { idProduto, idCombinacao })
      : Promise.resolve(undefined)
  },

  async busca(filtro?: Filtro) {
    const linhas = await VisaoDinamica.buscar<LinhaCombinacao>('ProdutoBrowserCombinacao', filtro, undefined, true)
    const ids = [...new Set(linhas.map(({ idProduto }) => idProduto))]
    const produtos = await Promise.all(
      ids.map((idProduto) => BaseDados.buscarPrimeiro<Produto>('Produto', { idProduto })),
    )
    for (const linha of linhas) {
      linha.combinacao = structuredClone({ ...linha })
      linha.produto = produtos[ids.indexOf(linha.idProduto)]
    }
    return linhas
  },
}
