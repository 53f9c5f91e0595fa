/** The representative's own orders, which come back to a phone without any, and what the ERP knows of orders. */

import { Log } from '@/base/log/Log'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { Conexao } from '@/dados/db/Conexao'
import { PedidoPosicao } from '@/dados/model/pedidos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { CodigoClienteBlv } from '@/empresa/integracao/CodigoClienteBlv'
import { CodigoPedidoBlv } from '@/empresa/integracao/CodigoPedidoBlv'
import type { Processador, RegistroBaixado } from '../Processador'
import { trocaIdsCliente } from './idsCliente'
import { mantemMeses } from './retencao'

/** An order has a link for each item: the newest with a number decides. */
const NUMERO_ERP =
  '(SELECT Pedido_Dravik FROM ViewVinculacaoPedidoBlv WHERE Pedido_Blv = Pedido.id_Pedido_Blv ' +
  'ORDER BY ifnull(Pedido_Dravik, 0) <> 0 DESC, rowid DESC LIMIT 1)'

export const PedidoImport: Processador = {
  entidadesFilhas: ['ItemPedido', 'PedidoDescontoAcrescimo', 'PedidoCondicaoPagamento'],
  chaveFilhas: ['idPedido'],

  async antesGravar(registros, conexao) {
    const clientes = await CodigoClienteBlv.buscar(
      registros.map(({ idCliente }) => idCliente),
      conexao,
    )
    const conhecidos = await CodigoPedidoBlv.buscar(
      registros.map(({ idPedido }) => idPedido),
      conexao,
    )
    return registros.map((registro) => {
      const { ItemPedido = [], PedidoDescontoAcrescimo = [], PedidoCondicaoPagamento = [] } = registro
      return {
        ...registro,
        // One that an earlier page has brought already.
        idPedido: conhecidos.get(registro.idPedido),
        idPedidoBlv: registro.idPedido,
        idCliente: clientes.get(registro.idCliente) ?? 0,
        posicao: PedidoPosicao.SINCRONIZADO,
        dataInclusao: registro.dataCriacao,
        possuiDadosTributacao: ItemPedido.every((item: RegistroBaixado) => item.possuiDadosTributacao),
        ItemPedido: ItemPedido.map((item: RegistroBaixado) => ({
          ...item,
          valorTotalBruto: item.valor,
          valorTotalLiquido: item.valor,
          valorUnitarioLiquido: item.valorUnitario,
        })),
        PedidoDescontoAcrescimo: numera(PedidoDescontoAcrescimo, 'percentual'),
        PedidoCondicaoPagamento: numera(PedidoCondicaoPagamento, 'valor'),
      }
    })
  },

  async depoisGravar(conexao) {
    if (!BaseDadosEntidade.isPossuiEntidade('ViewVinculacaoPedidoBlv', conexao)) return
    await BaseDados.execute(`UPDATE Pedido SET id_Pedido_Erp = ${NUMERO_ERP}`, [], conexao)
  },

  getFiltroExcluir: trocaIdsPedido,
}

/** Sizes and discounts of the orders' items. */
export const ItemPedidoGradeImport: Processador = {
  antesGravar: trocaIdsPedido,
  getFiltroExcluir: trocaIdsPedido,
}
export const ItemPedidoDescontoImport = ItemPedidoGradeImport

export const PedidoDravikImport: Processador = {
  entidadesFilhas: ['ItemPedidoDravik'],
  chaveFilhas: ['numero'],
  antesGravar: trocaIdsCliente,
}

export const PedidosDiretosImport: Processador = {
  antesGravar(registros, conexao) {
    // Unread until the user opens it.
    for (const registro of registros) registro.lido ||= 0
    return trocaIdsCliente(registros, conexao)
  },

  async depoisGravar(conexao) {
    const meses = await Configuracoes.getMesesIntegracaoPedidosDiretos()
    await mantemMeses('ViewPedidosDiretos', 'Data_Entrada', meses, conexao)
  },
}

export const VinculacaoPedidoImport: Processador = {
  depoisGravar: (conexao) =>
    BaseDados.execute(
      `UPDATE Pedido SET id_Pedido_Erp = ${NUMERO_ERP} ` +
        'WHERE id_Pedido_Blv IN (SELECT Pedido_Blv FROM ViewVinculacaoPedidoBlv WHERE Pedido_Dravik <> 0)',
      [],
      conexao,
    ),
}

/** Leaves out what belongs to orders that the phone doesn't have: the next run would meet it again. */
async function trocaIdsPedido(registros: RegistroBaixado[], conexao: Conexao): Promise<RegistroBaixado[]> {
  const idsBlv = registros.map(({ idPedido }) => idPedido)
  const locais = await CodigoPedidoBlv.buscar(idsBlv, conexao)
  for (const id of new Set(idsBlv)) if (!locais.has(id)) Log.error(`Código do BLV (${id}) não encontrado!`)
  registros.forEach((registro, i) => {
    registro.idPedido = locais.get(idsBlv[i])
  })
  return registros.filter(({ idPedido }) => idPedido)
}

/** The entries with a value, in the order sent. */
function numera(entradas: RegistroBaixado[], campo: string): RegistroBaixado[] {
  return entradas
    .filter((entrada) => entrada[campo])
    .map((entrada, i) => ({ sequencia: i + 1, [campo]: entrada[campo] }))
}
