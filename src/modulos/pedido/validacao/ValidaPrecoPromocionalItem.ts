import { ValidaException } from '@/base/utils/ValidaException'
import { FaixaListaPrecoProduto } from '@/modulos/lista-preco/FaixaListaPrecoProduto'
import { promocoesMudadas } from '@/modulos/lista-preco/precos/promocoesMudadas'
import { relogio } from '@/plataforma/relogio'
import { numero } from '../calculo/numeros'
import type { ObjetoPedido } from '../ObjetoPedido'
import { descricaoProduto } from './camposItem'

/** Stops an order's upload when a promotion that priced one of its items still runs, but at another price. */
export const ValidaPrecoPromocionalItem = {
  /** Reads the ranges from the database, not from the `faixasGuardadas` cache. */
  async validaItens(pedido: ObjetoPedido): Promise<void> {
    const faixasDe = await FaixaListaPrecoProduto.buscaVarios(
      pedido.itens.filter((item) => item.carregadoPrecoPromocional),
    )
    const [mudada] = promocoesMudadas(pedido.itens, faixasDe, relogio.agora())
    if (!mudada) return
    const { item, promocional } = mudada
    throw new ValidaException(
      `O pedido: ${pedido.idPedido} possui itens com preço promocional inválido! <br><br>` +
        `Item: ${item.sequencia} - ${descricaoProduto(item)}<br>` +
        `Valor unitário do item R$: ${numero(item.valorUnitarioPadrao).toFixed(2)}<br>` +
        `Preço promocional R$: ${promocional.toFixed(2)}<br><br>` +
        '<b>Favor entrar no pedido e ajustar o item </b>!',
    )
  },
}
