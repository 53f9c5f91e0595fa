/** Holds a customer's credit limit against what he owes and has on order. */
import { ficaAbaixo } from '@/base/utils/limites'
import { BaseDados } from '@/dados/db/BaseDados'
import { buscaVarios } from '@/dados/db/buscaVarios'
import type { ClienteLimiteCredito } from '@/dados/model/clientes'
import { TIPO_VENCIMENTO } from '@/dados/model/condicoes'
import { type Pedido, PedidoPosicao } from '@/dados/model/pedidos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'

/** The order at hand, with its customer as loaded. */
export interface PedidoCredito {
  /** That of a stored order that was opened. */
  idPedido?: number
  /** That of a new order, from its first save on. */
  idGravado?: number
  valorTotal?: number
  cliente?: { idCliente?: number; limiteCredito?: Partial<ClienteLimiteCredito> }
}

/** The limit, all that is taken from it, and what is left. */
export interface ContaCredito {
  limiteCredito: number
  /** Open titles in the ERP. */
  valorDividaErp: number
  /** Orders open in the ERP. */
  valorPedidosPendente: number
  /** Orders on the server that the ERP hasn't taken yet. */
  valorDivida: number
  /** The other orders on this phone that haven't been sent. */
  valorPedidosPendentesKnd: number
  /** The order at hand. */
  valorTotal: number
  saldoLimiteCredito: number
}

export const LimiteCredito = {
  /**
   * The account to warn with, when the order leaves its customer beyond his limit. None when the limit holds, when he has
   * no limit, or when the company doesn't watch limits. Fails when a read does.
   */
  async buscaExcesso(pedido: PedidoCredito): Promise<ContaCredito | undefined> {
    const credito = pedido.cliente?.limiteCredito
    if (!credito || !valor(credito.limiteCredito) || !(await Configuracoes.isAlertaLimiteCredito())) return undefined
    const conta = calculaDivida(credito, await buscaPendentes(pedido), pedido)
    return ficaAbaixo(conta.saldoLimiteCredito, 0) ? conta : undefined
  },
}

/** The stored copy of the order at hand is left out: the order counts once, as it is now. */
async function buscaPendentes({ idPedido, idGravado, cliente }: PedidoCredito): Promise<Pedido[]> {
  const gravados = await BaseDados.buscar('Pedido', { posicao: PedidoPosicao.PENDENTE, idCliente: cliente?.idCliente })
  const outros = gravados.filter((gravado) => gravado.idPedido !== (idPedido ?? idGravado))
  if (!(await Configuracoes.isConsideraVendasAVista())) return outros
  const aVista = await buscaVarios('CondicaoPagamento', {
    idCondicaoPagamento: outros.map((outro) => outro.idCondicaoPagamento),
    tipoVencimento: [TIPO_VENCIMENTO.A_VISTA],
  })
  return outros.filter((outro) => aVista.some((condicao) => condicao.idCondicaoPagamento === outro.idCondicaoPagamento))
}

function calculaDivida(
  credito: Partial<ClienteLimiteCredito>,
  pendentes: Pedido[],
  pedido: PedidoCredito,
): ContaCredito {
  const limiteCredito = valor(credito.limiteCredito)
  const debitos = {
    valorDividaErp: valor(credito.valorDividaErp),
    valorPedidosPendente: valor(credito.valorPedidosPendente),
    valorDivida: valor(credito.valorDivida),
    valorPedidosPendentesKnd: pendentes.reduce((soma, pendente) => soma + valor(pendente.valorTotal), 0),
    valorTotal: valor(pedido.valorTotal),
  }
  const saldoLimiteCredito = Object.values(debitos).reduce((saldo, debito) => saldo - debito, limiteCredito)
  return { limiteCredito, ...debitos, saldoLimiteCredito }
}

function valor(quantia?: number): number {
  return Number(quantia ?? 0)
}
