/** Stock of a product over all its rows, whatever they stand for. */
import { BaseDados } from '@/dados/db/BaseDados'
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
}
