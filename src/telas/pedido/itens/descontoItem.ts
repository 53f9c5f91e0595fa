/** The two pop-ups that set an item's discount: step by step, or by the net price to be reached. */
import { reactive } from 'vue'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { abrePopup } from '@/componentes/formulario/abrePopup'
import VornItemDesconto from '@/componentes/formulario/VornItemDesconto.vue'
import {
  concluiDesconto,
  inicializaAceitacaoDesconto,
  inicializadorPercentualDescontoItem,
} from '@/modulos/pedido/calculo/aceitacaoDesconto'
import { ItemPedidoDesconto } from '@/modulos/pedido/calculo/ItemPedidoDesconto'
import type { ObjetoItem } from '@/modulos/pedido/ObjetoItem'
import ValorLiquido from './pedido-item-template-valor-liquido.vue'

const classe = 'popup-vorn-desconto'

/** The new discount, for the caller to give the item and compute it; nothing after "Cancelar". */
export async function acaoDesconto(
  item: ObjetoItem,
  isBotaoCalculo: boolean,
): Promise<Partial<ObjetoItem> | undefined> {
  if (!isBotaoCalculo) {
    await Mensagem.alerta('O Kandoro não está configurado para aceitar botão de descontos!')
    return undefined
  }
  const data = reactive(inicializaAceitacaoDesconto(item, true))
  const propriedades = { data, calculo: () => ItemPedidoDesconto.calculaDesconto(data) }
  const confirmou = await abrePopup({ titulo: 'Cálculo Desconto', classe, pagina: VornItemDesconto, propriedades })
  return confirmou ? concluiDesconto(data, true) : undefined
}

/** The new discount and gross price, in the same way; nothing where no net price was typed. */
export async function acaoValorLiquido(
  item: ObjetoItem,
  isBotaoCalculo: boolean,
): Promise<Partial<ObjetoItem> | undefined> {
  const data = reactive(inicializaAceitacaoDesconto(item, isBotaoCalculo))
  let isDigitado = false
  const propriedades = {
    data,
    casasDecimaisPreco: item.produto?.casasDecimaisPreco,
    onChange() {
      isDigitado = true
    },
  }
  const confirmou = await abrePopup({ titulo: 'Valor unitário Líquido', classe, pagina: ValorLiquido, propriedades })
  // Only the final price counts: a field emptied key by key must not leave the discount of its first digit.
  if (!confirmou || !isDigitado || !data.valorUnitarioLiquido) return undefined
  inicializadorPercentualDescontoItem(data, item, isBotaoCalculo)
  return { ...concluiDesconto(data, isBotaoCalculo), valorUnitario: data.valorUnitario }
}
