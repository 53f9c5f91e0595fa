/** Stock of a product over all its rows, whatever they stand for. */
import { BaseDados } from '@/dados/db/BaseDados'
import { buscaVarios } from '@/dados/db/buscaVarios'
import type { Conexao } from '@/dados/db/Conexao'
import type { Estoque as RegistroEstoque } from '@/dados/model/produtos'

export const Estoque = {
  busca(idProduto: number, conexao?: Conexao): Promise<RegistroEstoque[]> {
    return BaseDados.buscar('Estoque', { idProduto }, conexao)
  },

  async buscaQuantidade(idProduto: number, conexao?: Conexao): Promise<number> {
    const linhas = await Estoque.busca(idProduto, conexao)
    return linhas.reduce((total, { quantidade }) => total + (quantidade ?? 0), 0)
  },

  /** By product, for any number of them in one statement; one without stock rows has no entry. */
  async buscaQuantidades(ids: readonly number[]): Promise<Map<number, number>> {
    const totais = new Map<number, number>()
    for (const { idProduto, quantidade } of await buscaVarios('Estoque', { idProduto: ids })) {
      totais.set(idProduto, (totais.get(idProduto) ?? 0) + (quantidade ?? 0))
    }
    return totais
  },
}
