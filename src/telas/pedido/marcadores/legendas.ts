/** The pop-up that explains the markers on the rows of orders, items and products. */
import { dialogos } from '@/base/mensagem/dialogos'
import { Mensagem } from '@/base/mensagem/Mensagem'
import componente from './pedido-item-template-marcador.vue'

/** The markers that a screen uses. */
export interface Marcadores {
  exibeCompradoAnteriormente?: boolean
  possuiItemPrecoPromocional?: boolean
  isUtilizaListaPrecoClienteCarregaProdutosForaLista?: boolean
  utilizaMargemLucro?: boolean
  utilizaSaldoFlex?: boolean
  exibeMarcadorEmail?: boolean
}

export async function showLegendas(marcadores: Marcadores): Promise<void> {
  if (!Object.values(marcadores).some(Boolean)) {
    return Mensagem.alerta('Nenhum marcador foi configurado para ser utilizado!')
  }
  await dialogos.abre({ componente, propriedades: { marcadores }, botoes: [{ texto: 'OK' }] })
}

/** The four profit bands alone. */
export const acaoMargem = (): Promise<void> => showLegendas({ utilizaMargemLucro: true })
