import { protegeTexto } from '@/base/utils/textoSimples'
import { ValidaException } from '@/base/utils/ValidaException'
import type { Produto } from '@/dados/model/produtos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { isAbaixoMinima, isForaMultipla, type QuantidadeItem } from './quantidadeVenda'

/** An order item, or a row of the product browser, which is its own product. */
export interface ItemQuantidade extends QuantidadeItem {
  idProduto?: number
  produto?: Partial<Produto>
  /** Key of the product browser's row that the item was made from. */
  indice?: number | string
}

/**
 * The smallest quantity that a product is sold in, and the quantity whose multiple it must be. The company's settings
 * tell for each rule whether it refuses the item, only warns in the product browser, or isn't looked at.
 */
export const ProdutoValidaQuantidade = {
  /** Fails with a `ValidaException` when the item breaks a rule that refuses it. */
  async valida(item?: ItemQuantidade): Promise<void> {
    if (!item?.produto || !item.quantidade) return
    const { isBloqueiaQuantidadeMinimaProduto, isBloqueiaQuantidadeMultiplaProduto } = await Configuracoes.busca(
      'isBloqueiaQuantidadeMinimaProduto',
      'isBloqueiaQuantidadeMultiplaProduto',
    )
    if (isBloqueiaQuantidadeMinimaProduto) ProdutoValidaQuantidade.validaQuantidadeMinima(item)
    if (isBloqueiaQuantidadeMultiplaProduto) ProdutoValidaQuantidade.validaQuantidadeMultipla(item)
  },

  validaQuantidadeMinima(item: ItemQuantidade): void {
    if (!isAbaixoMinima(item, item.produto ?? {})) return
    throw new ValidaException(ProdutoValidaQuantidade.montaMensagemQuantidadeMinima(item), item.indice)
  },

  validaQuantidadeMultipla(item: ItemQuantidade): void {
    if (!isForaMultipla(item, item.produto ?? {})) return
    throw new ValidaException(ProdutoValidaQuantidade.montaMensagemQuantidadeMultipla(item), item.indice)
  },

  /** For the product browser, where the rule only warns. */
  validaQuantidadeMinimaAlerta: isAbaixoMinima,
  validaQuantidadeMultiplaAlerta: isForaMultipla,

  montaMensagemQuantidadeMinima(item: ItemQuantidade): string {
    return `${descreve(item)} é inferior a quantidade mínima: ${item.produto?.quantidadeMinimaVenda}`
  },

  montaMensagemQuantidadeMultipla(item: ItemQuantidade): string {
    return `${descreve(item)} deve ser múltipla da quantidade: ${item.produto?.quantidadeMultiplaVenda}`
  },
}

function descreve({ idProduto, produto }: ItemQuantidade): string {
  return `Quantidade do item ${idProduto} - ${protegeTexto(produto?.descricao ?? '')}<br>`
}
