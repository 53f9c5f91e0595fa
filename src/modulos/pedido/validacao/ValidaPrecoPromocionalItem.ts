import { equivale } from '@/base/utils/limites'
import { ValidaException } from '@/base/utils/ValidaException'
import { FaixaListaPrecoProduto } from '@/modulos/lista-preco/FaixaListaPrecoProduto'
import { escolheFaixa, isPromocaoVigente } from '@/modulos/lista-preco/faixas'
import { relogio } from '@/plataforma/relogio'
import { numero } from '../calculo/numeros'
import type { ObjetoPedido } from '../ObjetoPedido'
import { descricaoProduto } from './camposItem'

/** Stops an order's upload when a promotion that priced one of its items still runs, but at another price. */
export const ValidaPrecoPromocionalItem = {
  /** Reads the ranges from the database, not from the `faixasGuardadas` cache. */
  async validaItens(pedido: ObjetoPedido): Promise<void> {
    const promocionais = pedido.itens.filter((item) => item.carregadoPrecoPromocional)
    const faixasDe = await FaixaListaPrecoProduto.buscaVarios(promocionais)
    for (const item of promocionais) {
      const faixa = escolheFaixa(faixasDe(item), item.quantidade)
      const doItem = numero(item.valorUnitarioPadrao)
      const promocional = numero(faixa?.precoPromocional)
      if (!isPromocaoVigente(faixa?.itemListaPreco, relogio.agora()) || equivale(doItem, promocional)) continue
      throw new ValidaException(
        `O pedido: ${pedido.idPedido} possui itens com preço promocional inválido! <br><br>` +
          `Item: ${item.sequencia} - ${descricaoProduto(item)}<br>` +
          `Valor unitário do item R$: ${doItem.toFixed(2)}<br>Preço promocional R$: ${promocional.toFixed(2)}<br><br>` +
          '<b>Favor entrar no pedido e ajustar o item </b>!',
      )
    }
  },
}
