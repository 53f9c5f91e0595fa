/** Where the company blocks repeats, a product that the order holds already gets no further quantity. */
import { numero } from '../calculo/numeros'
import { TRANSACOES } from '../transacoes'
import { ValidaItensRepetidos } from '../validacao/ValidaItensRepetidos'
import type { Contexto } from './configuracoesBrowser'
import type { Escolha, Quantidades } from './Escolha'

/** Fails with a `ValidaException`, but only for an increase: a quantity taken from a past sale can still be lowered. */
export function validaAumento(
  escolha: Escolha,
  novas: Partial<Quantidades>,
  { pedido, configuracoes }: Contexto,
): void {
  if (!configuracoes.isItensRepetidosPedidoBloqueia) return
  const { idProduto, idCombinacao } = escolha
  for (const { tipo, quantidade } of TRANSACOES) {
    if (numero(novas[quantidade]) <= escolha[quantidade]) continue
    const item = { idProduto, idCombinacao, tipoTransacao: tipo }
    ValidaItensRepetidos.executaValidacaoItensRepetidos(
      pedido,
      item,
      configuracoes.isConsideraOperacaoItensRepetidosPedido,
    )
  }
}
