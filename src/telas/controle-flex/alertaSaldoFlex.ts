/** The warning that an order takes the flexible balance past the representative's limit. */
import { Log } from '@/base/log/Log'
import { dialogos } from '@/base/mensagem/dialogos'
import { ControleFlex, type PedidoComSaldo } from '@/modulos/controle-flex/ControleFlex'

/**
 * Call it before an order is saved, with no busy overlay up. Shows the account where the limit is exceeded, and tells
 * whether the save may go on. It does when the account can't be read: the save checks again.
 */
export async function alertaSaldoFlex(pedido: PedidoComSaldo): Promise<boolean> {
  const excesso = await ControleFlex.buscaExcesso(pedido).catch(Log.error)
  if (!excesso) return true
  const { default: componente } = await import('./controle-flex-template.vue')
  await dialogos.abre({ titulo: 'Atenção', componente, propriedades: { excesso }, botoes: [{ texto: 'OK' }] })
  return !excesso.bloqueia
}
