/** A stored order in the form in which it travels, for its upload and for its preview. */
import type { PerfilLogado } from '@/base/sessao/Sessao'
import { ModelFactory } from '@/dados/db/ModelFactory'
import { CodigoClienteBlv } from '@/empresa/integracao/CodigoClienteBlv'
import type { ObjetoPedido } from '../ObjetoPedido'

export type CorpoPedido = Awaited<ReturnType<typeof montaCorpoPedido>>

/** All of it is read from the database. `idCliente` is the server's, 0 for a customer whom it doesn't know yet. */
export async function montaCorpoPedido(perfil: PerfilLogado, idPedido: number | undefined) {
  const gravado = ModelFactory.create('Pedido')
  await gravado.carregar({ idPedido })
  return {
    ...gravado,
    idCliente: await CodigoClienteBlv.buscarCodigoBlv(gravado.idCliente ?? 0),
    usuario: perfil.usuario,
    idRepresentante: gravado.idRepresentante || perfil.idRepresentante,
    itens: gravado.itens.map((item) => ({
      ...item,
      valor: item.valorTotalLiquido,
      itensDesconto: item.itensDesconto.filter(({ percentual }) => percentual),
    })),
  }
}

/** The body with what `preparaEnvio` has changed in `pedido` alone, not in its stored row. */
export function comPreparo(corpo: CorpoPedido, pedido: ObjetoPedido): CorpoPedido {
  const { dataEntrega, idLocalCobranca, idEspecieSaida } = pedido
  const itens = corpo.itens.map((item, i) => ({ ...item, dataEntrega: pedido.itens[i]?.dataEntrega }))
  return { ...corpo, dataEntrega, idLocalCobranca, idEspecieSaida, itens }
}
