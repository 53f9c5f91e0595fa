import { Log } from '@/base/log/Log'
import { Loading } from '@/base/mensagem/Loading'
import { BaseDados } from '@/dados/db/BaseDados'
import { emTransacao } from '@/dados/db/emTransacao'
import type { ViewPedidosDiretos } from '@/dados/model/faturamento'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'
import { acrescenta, VisaoDinamicaDados } from '@/empresa/configurador/VisaoDinamicaDados'

/** A row of the layout `PedidosDiretos` or `PedidosDiretosAgrupador`; it always carries its order's key. */
export type PedidoDireto = Pick<ViewPedidosDiretos, 'origem' | 'tipoPedido' | 'pedidoDravik' | 'lido'>

/** Orders that the company entered in its ERP for the representative's customers. */
export const PedidosDiretos = {
  /** One row for each order that has a line matching `filtro`. */
  async buscaPedidos(filtro: PedidoDireto): Promise<PedidoDireto[]> {
    const linhas = await Loading.durante('Carregando pedidos diretos...', () =>
      buscaLinhas('PedidosDiretosAgrupador', filtro),
    )
    return agrupaPorPedido(linhas)
  },

  /** By the number alone, whatever origin and type. */
  buscaItens(pedidoDravik: number | undefined): Promise<PedidoDireto[]> {
    return buscaLinhas('PedidosDiretos', { pedidoDravik })
  },

  /** Marks all lines of one order as read or unread. */
  async atualizaPedido({ origem, tipoPedido, pedidoDravik }: PedidoDireto, lido: boolean): Promise<void> {
    const sql = 'UPDATE ViewPedidosDiretos SET Lido = ? WHERE Origem IS ? AND Tipo_Pedido IS ? AND Pedido_Dravik = ?'
    const valores = [Number(lido), origem ?? null, tipoPedido ?? null, pedidoDravik ?? null]
    await emTransacao((conexao) => BaseDados.execute(sql, valores, conexao))
  },

  async atualizaTodosPedido(): Promise<void> {
    const sql = 'UPDATE ViewPedidosDiretos SET Lido = 1'
    await Loading.durante('Atualizando pedidos diretos...', () =>
      emTransacao((conexao) => BaseDados.execute(sql, [], conexao)),
    )
  },

  /** Whether any direct order is unread; false after a failed read. */
  async isExistePedidosDiretos(): Promise<boolean> {
    try {
      return (await BaseDados.execute('SELECT 1 FROM ViewPedidosDiretos WHERE Lido = 0 LIMIT 1')).length > 0
    } catch (erro) {
      Log.error(erro)
      return false
    }
  },

  /** Number of orders with unread lines. */
  async buscaQuantidadePedidos(): Promise<number> {
    const [linha] = await BaseDados.execute<{ quantidade: number }>(
      'SELECT COUNT(DISTINCT Pedido_Dravik) AS quantidade FROM ViewPedidosDiretos WHERE Lido = 0',
    )
    return linha?.quantidade ?? 0
  },
}

async function buscaLinhas(entidade: string, filtro: PedidoDireto): Promise<PedidoDireto[]> {
  const dados = VisaoDinamicaDados.monta(entidade)
  for (const nome of ['origem', 'tipoPedido', 'pedidoDravik']) {
    acrescenta(dados.colunas, dados.tabela.getColunaNomeVariavel(nome))
  }
  return VisaoDinamica.buscarDados<PedidoDireto>(entidade, filtro, undefined, dados)
}

/** Keeps the first of consecutive rows with the same `pedidoDravik`; relies on the layout sorting them together. */
function agrupaPorPedido(linhas: PedidoDireto[]): PedidoDireto[] {
  return linhas.filter(({ pedidoDravik }, i) => i === 0 || pedidoDravik !== linhas[i - 1]?.pedidoDravik)
}
