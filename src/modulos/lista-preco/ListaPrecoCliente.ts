import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import { buscaVarios } from '@/dados/db/buscaVarios'
import type { FaixaListaPrecoCliente } from '@/dados/model/precos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { adicionaValidade, isDentroDaValidade } from './ListaPrecoProduto'

type Acordo = Pick<FaixaListaPrecoCliente, 'idProduto' | 'idCombinacao'>

/** The prices agreed with single customers: they are in force until they expire. */
export const ListaPrecoCliente = {
  /** Changes the filter given. */
  adicionaFiltroListaAtiva: adicionaValidade,

  /**
   * A customer's ranges for the products. Where products without an agreement are sold too, the listing doesn't look at
   * the expiry: there the ranges of an ended agreement are left out, and the product costs its own price.
   */
  async buscaFaixas(idCliente: number | undefined, idProduto: readonly (number | undefined)[]) {
    const chaves = { idCliente: [idCliente], idProduto }
    const faixas = await buscaVarios('FaixaListaPrecoCliente', chaves)
    if (!faixas.length || !(await Configuracoes.isUtilizaListaPrecoClienteCarregaProdutosForaLista())) return faixas
    if (!BaseDadosEntidade.isPossuiEntidade('ItemListaPrecoCliente', BaseDados.getConexao())) return faixas
    const acordos = await buscaVarios('ItemListaPrecoCliente', chaves)
    const vencidos = new Set(acordos.filter((acordo) => !isDentroDaValidade(acordo)).map(chaveAcordo))
    return faixas.filter((faixa) => !vencidos.has(chaveAcordo(faixa)))
  },
}

const chaveAcordo = ({ idProduto, idCombinacao }: Acordo) => `${idProduto}-${idCombinacao || 0}`
