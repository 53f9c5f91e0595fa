import { aguardaTodos } from '@/base/utils/aguardaTodos'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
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

  /** Undefined for a discount that doesn't exist; throws if the read fails. */
  async buscaPercentual(idDescontoEspecial: number | undefined): Promise<number | undefined> {
    if (!idDescontoEspecial || !BaseDadosEntidade.isPossuiEntidade('DescontoEspecial', BaseDados.getConexao())) return
    const [desconto] = await DescontoEspecial.busca(idDescontoEspecial)
    return desconto && (desconto.percentualDesconto ?? 0)
  },

  /** Clears the header's special discounts, then sets the customer's where the company accepts them on the header. */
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
        const desconto = await DescontoEspecial.buscaPercentual(doCliente)
        if (desconto === undefined) return
        pedido[id] = doCliente
        pedido[percentual] = desconto
      }),
    )
    pedido.segundoDescontoCumulativo = !!pedido.idDescontoEspecial && !!pedido.idDescontoEspecial2
  },
}
