/** The warning that an order takes its customer beyond his credit limit. */
import { dialogos } from '@/base/mensagem/dialogos'
import { Falha } from '@/base/utils/Falha'
import { LimiteCredito, type PedidoCredito } from '@/modulos/limite-credito/LimiteCredito'

/**
 * Call it when a customer was chosen and before an order is saved, with no busy overlay up. It shows the account where
 * the limit is exceeded and ends when that was read: it never refuses the order. Fails when the account can't be read.
 */
export async function alertaLimiteCredito(pedido: PedidoCredito): Promise<void> {
  const conta = await LimiteCredito.buscaExcesso(pedido).catch((erro) => {
    throw new Falha('Não foi possível verificar o limite de crédito do cliente!', erro)
  })
  if (!conta) return
  const { default: componente } = await import('./limite-credito-template.vue')
  await dialogos.abre({ titulo: 'Atenção', componente, propriedades: { conta }, botoes: [{ texto: 'OK' }] })
}
