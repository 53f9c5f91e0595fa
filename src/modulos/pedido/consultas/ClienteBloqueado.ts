/** Customers whom the back office has blocked for sale. Never fails: a failed read counts as not blocked. */
import { Log } from '@/base/log/Log'
import { BaseDados } from '@/dados/db/BaseDados'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'

export const ClienteBloqueado = {
  /** Whether an order for the customer must be refused: he is blocked, and the company refuses such orders. */
  async verificaBloqueio(idCliente?: number): Promise<boolean> {
    const isRecusa = await Configuracoes.isPermiteIncluirPedidoClienteBloqueadoBloqueia().catch(naoBloqueia)
    return isRecusa && ClienteBloqueado.isClienteBloqueado(idCliente)
  },

  getMensagemBloqueio(): string {
    return 'Cliente bloqueado para venda!<br>Não é possível prosseguir.'
  },

  /** Whether the stored customer is blocked, whether or not the company refuses his orders. */
  isClienteBloqueado(idCliente?: number): Promise<boolean> {
    return BaseDados.buscarPrimeiro('Cliente', { idCliente }).then(
      ClienteBloqueado.isClienteBloqueadoInMemory,
      naoBloqueia,
    )
  },

  isClienteBloqueadoInMemory(cliente?: { bloqueado?: unknown }): boolean {
    return cliente?.bloqueado === true
  },
}

function naoBloqueia(erro: unknown): false {
  Log.log(erro)
  return false
}
