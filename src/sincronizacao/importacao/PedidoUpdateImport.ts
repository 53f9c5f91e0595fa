import { Log } from '@/base/log/Log'
import { Loading } from '@/base/mensagem/Loading'
import type { PerfilLogado } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { Conexao } from '@/dados/db/Conexao'
import { CodigoPedidoBlv } from '@/empresa/integracao/CodigoPedidoBlv'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'
import type { RegistroBaixado } from './Processador'
import { recebeRegistros } from './recebeRegistros'

/** How far the ERP is with the orders already sent. Their own position on the phone isn't touched. */
export const PedidoUpdateImport = {
  /** Without a date, those of all orders: a run that broke off after its download may have brought some. */
  async update(perfil: PerfilLogado, conexao: Conexao): Promise<void> {
    Loading.exibeLoading('Sincronizando...<br/><br/>Pedidos')
    // In lower case: `Pedido` answers with the orders themselves.
    const { data } = await WebServiceBelvani.getDados(perfil, 'pedido', perfil.dataUltimaSincronizacao)
    // Where no order has moved, a server may have nothing to say.
    const pedidos = recebeRegistros('Pedido', data?.data ?? (data || []), conexao, ['ItemPedido'])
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
    await gravaPosicoes('Pedido', doPedido, dosPedidos, conexao)
    await gravaPosicoes('ItemPedido', `${doPedido} AND Sequencia = novo.value->>1`, dosItens, conexao)
  },
}

/** Where each position stands in a row of order, item and both positions. */
const POSICOES = { id_Posicao_Pedido: 2, id_Posicao_Bloqueio: 3 }

/** A column that the company's dictionary lacks is only logged: a failed statement would cost the whole download. */
async function gravaPosicoes(tabela: string, condicao: string, linhas: unknown[][], conexao: Conexao): Promise<void> {
  if (!linhas.length) return
  const info = BaseDadosEntidade.get(tabela, conexao)
  const novas: string[] = []
  for (const [coluna, lugar] of Object.entries(POSICOES)) {
    if (info.isPossuiColuna(coluna)) novas.push(`${coluna} = novo.value->>${lugar}`)
    else Log.error(`A entidade ${tabela} não possui a coluna ${coluna}`)
  }
  if (!novas.length) return
  const sql = `UPDATE ${tabela} SET ${novas.join(', ')} FROM json_each(?) novo WHERE ${condicao}`
  await BaseDados.execute(sql, [JSON.stringify(linhas)], conexao)
}

function posicoes({ idPosicaoPedido, idPosicaoBloqueio }: RegistroBaixado): unknown[] {
  return [idPosicaoPedido, idPosicaoBloqueio]
}
