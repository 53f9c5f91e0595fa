/**
 * Remembers the orders that went out and whose answer never came, or told of a failure of the server: the company may
 * hold them or not. The server takes an order only once, but it doesn't tell which version it has, and its flexible
 * balance counts the order already.
 *
 * The note is written before the request, so it outlives an app that is killed during it.
 */
import { md5 } from 'js-md5'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import { PedidoPosicao } from '@/dados/model/pedidos'
import { CalculadorDescontoAcrescimoFlexivel } from '@/modulos/controle-flex/CalculadorDescontoAcrescimoFlexivel'
import type { CorpoPedido } from '@/modulos/pedido/envio/corpoPedido'

/** An order as it first went out. */
export interface Envio {
  idPedido: number
  /** The MD5 of the body that was sent; empty once a different version has been sent too. */
  resumo: string
  saldoFlexivel: number
}

/** Fields left out of `resumo`: changing them doesn't make it a different order. */
const INDIFERENTES = ['dataUltimaAlteracao', 'dataUltimaAlteracaoMobile', 'enviaEmail']
/** Left out too: taxes that the server couldn't give at one upload come at the next, and are in `valorTotal`. */
const TRIBUTOS = /Icms|Ipi|Tributacao$|DiferimentoParcial$|CombatePobreza$|^valorTotal$/

export const EnvioSemResposta = {
  /** The notes by `idPedido`. */
  async busca(): Promise<Map<number, Envio>> {
    const envios = await BaseDados.execute<Envio>('SELECT * FROM EnvioSemResposta')
    return new Map(envios.map((envio) => [envio.idPedido, envio]))
  },

  /**
   * Keeps an earlier note of the order, but empties its `resumo` if this version differs: the company may hold either.
   */
  async grava(corpo: CorpoPedido): Promise<void> {
    const saldoFlexivel = CalculadorDescontoAcrescimoFlexivel.getDescontoAcrescimoFlexivelPedido(corpo)
    const valores = [corpo.idPedido as number, resume(corpo), saldoFlexivel]
    await BaseDados.execute(
      'INSERT INTO EnvioSemResposta VALUES (?, ?, ?) ' +
        "ON CONFLICT (idPedido) DO UPDATE SET resumo = '' WHERE resumo <> excluded.resumo",
      valores,
    )
  },

  /** The discounts that both shares of the flexible balance may count: those of all noted orders that still wait. */
  async somaSaldos(): Promise<number> {
    const [linha] = await BaseDados.execute<{ saldo: number }>(
      'SELECT TOTAL(MIN(saldoFlexivel, 0)) AS saldo FROM EnvioSemResposta JOIN Pedido ON id_Pedido = idPedido ' +
        'WHERE Posicao = ?',
      [PedidoPosicao.PENDENTE],
    )
    return linha?.saldo ?? 0
  },

  isAlterado: (envio: Envio, corpo: CorpoPedido): boolean => envio.resumo !== resume(corpo),

  async exclui(idPedido: number, conexao?: Conexao): Promise<void> {
    await BaseDados.execute('DELETE FROM EnvioSemResposta WHERE idPedido = ?', [idPedido], conexao)
  },

  /**
   * Returns and deletes the notes of orders that are now sent or deleted. The company may hold another version of a
   * sent one, and may have received a deleted one.
   */
  async retiraDivergentes(): Promise<{ idPedido: number; isExcluido: boolean }[]> {
    const { SINCRONIZADO } = PedidoPosicao
    const divergentes = await BaseDados.execute<{ idPedido: number; posicao: number | null }>(
      'SELECT idPedido, Posicao AS posicao FROM EnvioSemResposta LEFT JOIN Pedido ON id_Pedido = idPedido ' +
        'WHERE Posicao = ? OR id_Pedido IS NULL',
      [SINCRONIZADO],
    )
    await BaseDados.execute(
      'DELETE FROM EnvioSemResposta WHERE idPedido NOT IN (SELECT id_Pedido FROM Pedido WHERE Posicao <> ?)',
      [SINCRONIZADO],
    )
    return divergentes.map(({ idPedido, posicao }) => ({ idPedido, isExcluido: !posicao }))
  },
}

function resume(corpo: CorpoPedido): string {
  const isIndiferente = (campo: string) => INDIFERENTES.includes(campo) || TRIBUTOS.test(campo)
  // Taxes also write zeros where nothing was.
  return md5(JSON.stringify(corpo, (campo, valor) => (isIndiferente(campo) ? undefined : valor || undefined)))
}
