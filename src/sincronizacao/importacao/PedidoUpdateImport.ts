import { Log } from '@/base/log/Log'
import { Loading } from '@/base/mensagem/Loading'
import type { PerfilLogado } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import { CodigoPedidoBlv } from '@/empresa/integracao/CodigoPedidoBlv'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'
import { exigeLista } from './baixaEntidade'
import type { RegistroBaixado } from './Processador'

/** How far the ERP is with the orders already sent. Their own position on the phone isn't touched. */
export const PedidoUpdateImport = {
  async update(perfil: PerfilLogado, conexao: Conexao): Promise<void> {
    if (!perfil.dataUltimaSincronizacao) return
    Loading.exibeLoading('Sincronizando...<br/><br/>Pedidos')
    // In lower case: `Pedido` answers with the orders themselves.
    const { data } = await WebServiceBelvani.get(perfil, 'pedido', perfil.dataUltimaSincronizacao)
    const pedidos = exigeLista(data?.data ?? data)
    const locais = await CodigoPedidoBlv.buscar(
      pedidos.map(({ idPedido }) => idPedido),
      conexao,
    )
    const deOutros = pedidos.filter(({ idPedido }) => !locais.has(idPedido))
    if (deOutros.length)
      Log.error(`Pedidos que não estão neste dispositivo: ${deOutros.map(({ idPedido }) => idPedido)}`)

    const conhecidos = pedidos.filter(({ idPedido }) => locais.has(idPedido))
    const dosPedidos = conhecidos.map((pedido) => [locais.get(pedido.idPedido), null, ...posicoes(pedido)])
    const dosItens = conhecidos.flatMap(({ idPedido, ItemPedido = [] }) =>
      ItemPedido.map((item: RegistroBaixado) => [locais.get(idPedido), item.sequencia, ...posicoes(item)]),
    )
    const doPedido = 'id_Pedido = novo.value->>0'
    await BaseDados.execute(`UPDATE Pedido ${GRAVA_POSICOES} WHERE ${doPedido}`, [JSON.stringify(dosPedidos)], conexao)
    await BaseDados.execute(
      `UPDATE ItemPedido ${GRAVA_POSICOES} WHERE ${doPedido} AND Sequencia = novo.value->>1`,
      [JSON.stringify(dosItens)],
      conexao,
    )
  },
}

/** Rows of order, item and both positions, as one text. */
const GRAVA_POSICOES =
  'SET id_Posicao_Pedido = novo.value->>2, id_Posicao_Bloqueio = novo.value->>3 FROM json_each(?) novo'

function posicoes({ idPosicaoPedido, idPosicaoBloqueio }: RegistroBaixado): unknown[] {
  return [idPosicaoPedido, idPosicaoBloqueio]
}
