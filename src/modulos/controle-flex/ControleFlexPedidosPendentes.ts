import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import { PedidoPosicao } from '@/dados/model/pedidos'
import { ControleFlexBaseDados } from './ControleFlexBaseDados'

/** The flexible amount of stored items, as `CalculadorDescontoAcrescimoFlexivel` works it out; absent values are 0. */
const SALDO = 'TOTAL(IFNULL(Valor_Total_Liquido, 0) - IFNULL(Valor_Unitario_Padrao * Quantidade, 0))'

/** The flexible amounts of stored orders, summed by the database: no order is loaded for them. */
export const ControleFlexPedidosPendentes = {
  /** Recounts `saldoMobile` from the pending orders. If a read fails, it throws and writes nothing. */
  async grava(idRepresentante: number | undefined, conexao: Conexao): Promise<void> {
    const linha = await ControleFlexBaseDados.carregaSaldoFlex(idRepresentante, conexao)
    const saldo = await ControleFlexPedidosPendentes.getSaldoFlexivel(conexao)
    await ControleFlexBaseDados.gravaSaldoFlexivel(saldo, linha, conexao)
  },

  /** The sum over all pending orders. Those that wait to be sent again are in the server's share already. */
  async getSaldoFlexivel(conexao?: Conexao): Promise<number> {
    const sql = `SELECT ${SALDO} AS saldo FROM ItemPedido
      WHERE id_Pedido IN (SELECT id_Pedido FROM Pedido WHERE Posicao = ?)`
    const [linha] = await BaseDados.execute<{ saldo: number }>(sql, [PedidoPosicao.PENDENTE], conexao)
    return linha?.saldo ?? 0
  },

  /** Gives each row of an order list its `saldoFlexivel`. */
  async carregaSaldoPedidos(pedidos: { idPedido: number; saldoFlexivel?: number }[]): Promise<void> {
    const sql = `SELECT id_Pedido AS idPedido, ${SALDO} AS saldo FROM ItemPedido
      WHERE id_Pedido IN (SELECT value FROM json_each(?)) GROUP BY id_Pedido`
    const ids = JSON.stringify(pedidos.map(({ idPedido }) => idPedido))
    const linhas = await BaseDados.execute<{ idPedido: number; saldo: number }>(sql, [ids])
    const saldos = new Map(linhas.map(({ idPedido, saldo }) => [idPedido, saldo]))
    for (const pedido of pedidos) pedido.saldoFlexivel = saldos.get(pedido.idPedido) ?? 0
  },
}
