import { aguardaTodos } from '@/base/utils/aguardaTodos'
import { Falha } from '@/base/utils/Falha'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Cliente } from '@/dados/model/clientes'
import type { Pedido } from '@/dados/model/pedidos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'

export const DESCONTOS_ESPECIAIS = [
  { id: 'idDescontoEspecial', percentual: 'percentualDescontoEspecial', aceito: 'isAceitaDescontoEspecial' },
  { id: 'idDescontoEspecial2', percentual: 'percentualDescontoEspecial2', aceito: 'isAceitaDescontoEspecial2' },
] as const

/** A customer's two special discounts, which lower every item of his orders. */
export const DescontoEspecial = {
  busca(idDescontoEspecial: number) {
    return BaseDados.buscar('DescontoEspecial', { idDescontoEspecial })
  },

  /**
   * Puts the customer's discounts on the header, where the company accepts them there. Those of a former customer go in
   * any case, also when this fails.
   */
  async calculaPercentualDescontoEspecial(pedido: Partial<Pedido> & { cliente: Partial<Cliente> }): Promise<void> {
    pedido.segundoDescontoCumulativo = false
    await aguardaTodos(
      DESCONTOS_ESPECIAIS.map(async ({ id, percentual, aceito }) => {
        pedido[id] = 0
        pedido[percentual] = 0
        const doCliente = pedido.cliente[id]
        if (!doCliente) return
        const lidas = await Configuracoes.busca(aceito, 'isPercentualDescontoItemEspecialCliente')
        if (!lidas[aceito] || lidas.isPercentualDescontoItemEspecialCliente) return
        const [desconto] = await DescontoEspecial.busca(doCliente)
        if (!desconto) throw new Falha(`Desconto especial ${doCliente} não encontrado!`)
        pedido[id] = doCliente
        pedido[percentual] = desconto.percentualDesconto ?? 0
      }),
    )
    pedido.segundoDescontoCumulativo = !!pedido.idDescontoEspecial && !!pedido.idDescontoEspecial2
  },
}
