import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import { buscaVarios } from '@/dados/db/buscaVarios'
import type { FaixaListaPrecoCliente } from '@/dados/model/precos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { adicionaValidade, isDentroDaValidade } from './ListaPrecoProduto'
import type { ProdutoLista } from './produtoLista'

interface PedidoAcordos {
  idCliente?: number
  itens: readonly ProdutoLista[]
}

type Acordo = Pick<FaixaListaPrecoCliente, 'idProduto' | 'idCombinacao'>

/** The prices agreed with single customers: they are in force until they expire. */
export const ListaPrecoCliente = {
  /** Changes the filter given. */
  adicionaFiltroListaAtiva: adicionaValidade,

  /**
   * A customer's ranges for the products. Where the company also sells products without an agreement, the ranges of
   * expired agreements are left out, so that those products get their ordinary price.
   */
  async buscaFaixas(idCliente: number | undefined, idProduto: readonly (number | undefined)[]) {
    const lidas = await Configuracoes.busca(
      'isUtilizaListaPrecoClienteCarregaProdutosListaPadrao',
      'isUtilizaListaPrecoClienteCarregaProdutosForaLista',
    )
    return Object.values(lidas).includes(true)
      ? ListaPrecoCliente.buscaFaixasVigentes(idCliente, idProduto)
      : buscaVarios('FaixaListaPrecoCliente', { idCliente: [idCliente], idProduto })
  },

  /** The same without the expired agreements, whatever the company sells. */
  async buscaFaixasVigentes(idCliente: number | undefined, idProduto: readonly (number | undefined)[]) {
    const chaves = { idCliente: [idCliente], idProduto }
    const faixas = await buscaVarios('FaixaListaPrecoCliente', chaves)
    if (!faixas.length || !BaseDadosEntidade.isPossuiEntidade('ItemListaPrecoCliente', BaseDados.getConexao())) {
      return faixas
    }
    const acordos = await buscaVarios('ItemListaPrecoCliente', chaves)
    if (await Configuracoes.isUtilizaListaPrecoClienteCarregaProdutosListaPadrao()) {
      // Here a range counts only while its product has an agreement in force.
      const vigentes = new Set(acordos.filter(isDentroDaValidade).map((acordo) => acordo.idProduto))
      return faixas.filter((faixa) => vigentes.has(faixa.idProduto))
    }
    const vencidos = new Set(acordos.filter((acordo) => !isDentroDaValidade(acordo)).map(chaveAcordo))
    return faixas.filter((faixa) => !vencidos.has(chaveAcordo(faixa)))
  },

  /**
   * Where agreed prices go before the standard list's, tells which items have no list because they cost what the
   * customer has agreed on. An agreement that has expired since may have priced a pending order, so it counts too.
   */
  async preparaItemAcordado({ idCliente, itens }: PedidoAcordos): Promise<(item: ProdutoLista) => boolean> {
    const semLista = itens.filter((item) => !item.idListaPrecoProduto)
    if (!semLista.length || !(await Configuracoes.isUtilizaListaPrecoClienteCarregaProdutosListaPadrao())) {
      return () => false
    }
    const idProduto = semLista.map((item) => item.idProduto)
    const faixas = await buscaVarios('FaixaListaPrecoCliente', { idCliente: [idCliente], idProduto })
    const acordados = new Set<number | undefined>(faixas.map((faixa) => faixa.idProduto))
    return (item) => !item.idListaPrecoProduto && acordados.has(item.idProduto)
  },
}

const chaveAcordo = ({ idProduto, idCombinacao }: Acordo) => `${idProduto}-${idCombinacao || 0}`
