/** Promotional lists: by the company's setting, their prices are fixed, or may only be raised. */
import { BaseDados } from '@/dados/db/BaseDados'
import { buscaVarios } from '@/dados/db/buscaVarios'
import type { ListaPrecoValorFixo as RegistroValorFixo } from '@/dados/model/precos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import type { ProdutoLista } from '../produtoLista'

export const ListaPrecoValorFixo = {
  busca(idListaPrecoProduto?: number): Promise<RegistroValorFixo[]> {
    return BaseDados.buscar('ListaPrecoValorFixo', { idListaPrecoProduto })
  },

  /** Doesn't look at the company's setting. */
  async isListaPromocional(idListaPrecoProduto?: number): Promise<boolean> {
    return (await ListaPrecoValorFixo.busca(idListaPrecoProduto)).length > 0
  },

  /** The ids of the promotional lists among those of `itens`, in one statement. */
  async buscaListasPromocionais(itens: readonly ProdutoLista[]): Promise<Set<number | undefined>> {
    const idListaPrecoProduto = itens.map((item) => item.idListaPrecoProduto)
    const listas = await buscaVarios('ListaPrecoValorFixo', { idListaPrecoProduto })
    return new Set(listas.map((lista) => lista.idListaPrecoProduto))
  },
}

export const ListaPrecoValorFixoValidacao = {
  /** Whether the unit price of an item on this list may not be changed at all. */
  async isListaValorFixo(idListaPreco?: number): Promise<boolean> {
    return (
      (await Configuracoes.isUtilizaListaPromocionalValorFixo()) && ListaPrecoValorFixo.isListaPromocional(idListaPreco)
    )
  },
}
