/** An order's representative, and what has become of the order in the ERP. */
import { Log } from '@/base/log/Log'
import type { PerfilLogado } from '@/base/sessao/Sessao'
import { Falha } from '@/base/utils/Falha'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosFiltro, FiltroCondicao } from '@/dados/db/BaseDadosFiltro'
import type { Conexao } from '@/dados/db/Conexao'
import type { ViewVinculacaoPedidoBlv } from '@/dados/model/faturamento'

export const PedidoUtils = {
  /**
   * The logged representative. For a supervisor, the customer's representative with the lowest `TipoRepresentante`;
   * fails if the customer has none.
   */
  async buscaRepresentantePedido(
    { idCliente }: { idCliente?: number },
    perfil: Pick<PerfilLogado, 'idRepresentante' | 'isSupervisor'>,
    conexao?: Conexao,
  ): Promise<number | undefined> {
    if (!perfil.isSupervisor()) return perfil.idRepresentante
    const filtro = BaseDadosFiltro.create()
      .addFiltro('id_Cliente', FiltroCondicao.IGUAL, idCliente)
      .setOrderBySql('Tipo_Representante')
    const vinculo = await BaseDados.buscarPrimeiro('ClienteRepresentante', filtro, conexao)
    if (!vinculo) throw new Falha('O cliente não possui representante vinculado.')
    return vinculo.idRepresentante
  },

  /** The ERP orders and invoices that a sent order, or one of its items, has led to; none when they can't be read. */
  buscaVinculacaoPedido(
    { idPedidoBlv }: { idPedidoBlv?: number },
    item?: { sequencia?: number },
    conexao?: Conexao,
  ): Promise<ViewVinculacaoPedidoBlv[]> {
    const chave = { pedidoBlv: idPedidoBlv, ...(item && { itemPedidoBlv: item.sequencia }) }
    return BaseDados.buscar('ViewVinculacaoPedidoBlv', chave, conexao).catch((erro) => {
      Log.log(erro)
      return []
    })
  },
}
