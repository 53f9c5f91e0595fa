import { ValidaException } from '@/base/utils/ValidaException'
import type { ItemPedido } from '@/dados/model/pedidos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import type { ObjetoItem } from '../ObjetoItem'
import type { ObjetoPedido } from '../ObjetoPedido'
import { descricaoProduto } from './camposItem'

type ChaveItem = Pick<ItemPedido, 'idProduto' | 'idCombinacao' | 'tipoTransacao'>

/** Finds a product that the order holds already. Whether that refuses or only warns is the caller's setting. */
export const ValidaItensRepetidos = {
  /**
   * Fails with a `ValidaException` if an item of the order matches `itemInserido`. New items aren't compared with each
   * other: two closed grids of one product, or its sale and its bonus, enter the order together.
   */
  async valida(pedido: ObjetoPedido, itemInserido: ChaveItem): Promise<void> {
    const isConsideraOperacao = await Configuracoes.isConsideraOperacaoItensRepetidosPedido()
    ValidaItensRepetidos.executaValidacaoItensRepetidos(pedido, itemInserido, isConsideraOperacao)
  },

  executaValidacaoItensRepetidos(pedido: ObjetoPedido, itemInserido: ChaveItem, isConsideraOperacao: boolean): void {
    const chave = ({ idProduto, idCombinacao, tipoTransacao }: ChaveItem) =>
      `${idProduto} ${idCombinacao || 0} ${isConsideraOperacao ? tipoTransacao : ''}`
    const repetido = pedido.itens.find((item) => chave(item) === chave(itemInserido))
    if (repetido) throw new ValidaException(montaMensagem(repetido, isConsideraOperacao))
  },
}

function montaMensagem(item: ObjetoItem, isConsideraOperacao: boolean): string {
  const linhas = ['Produto já informado!', `Produto:${descricaoProduto(item)}`]
  if (item.idCombinacao) linhas.push(`Combinação: ${item.idCombinacao}`)
  if (isConsideraOperacao && item.tipoTransacao) linhas.push(`Tipo de transação: ${item.getDescricaoTipoTransacao()}`)
  return linhas.join('<br>')
}
