/** The checks of an item's own fields, which need no read. */
import { protegeTexto } from '@/base/utils/textoSimples'
import { ValidaException } from '@/base/utils/ValidaException'
import { numero } from '../calculo/numeros'
import type { ObjetoItem } from '../ObjetoItem'

const PERCENTUAL_MAXIMO = 99.99999

/** The user is told of the first rule that is broken; `nome` names the item. */
const REGRAS: [quebra: (item: ObjetoItem) => boolean, recusa: (nome: string) => string][] = [
  [(item) => !item.tipoTransacao, (nome) => `O Tipo de transação do item (${nome}) não foi informada!`],
  [(item) => !item.valorUnitario, (nome) => `O valor unitário do item (${nome}) não foi informado!`],
  [(item) => !item.quantidade, (nome) => `A quantidade do item (${nome}) não foi informada!`],
  [(item) => !item.valorUnitarioLiquido, (nome) => `O valor unitário líquido do item (${nome}) está zerado!`],
  [(item) => !item.valorTotalLiquido, (nome) => `Valor total do item (${nome}) está zerado!`],
  [
    (item) => numero(item.percentualDesconto) > PERCENTUAL_MAXIMO,
    (nome) => `O percentual de desconto do item (${nome}) não pode ser igual ou superior a 100%!`,
  ],
  [
    (item) => numero(item.percentualAcrescimo) > PERCENTUAL_MAXIMO,
    (nome) => `O percentual de acréscimo do item (${nome}) não pode ser igual ou superior a 100%!`,
  ],
  [isDescontoAcimaDoTotal, (nome) => `O valor do desconto do item (${nome}) não pode ser superior ao seu valor total!`],
  [
    (item) => isOrdemCompraInvalida(item.ordemCompra),
    (nome) => `A ordem de compra do item(${nome}) não pode conter caractéres especiais`,
  ],
]

export function validaCamposItem(item: ObjetoItem): void {
  if (!item.sequencia) throw new ValidaException(`A sequência do produto: ${item.idProduto} não foi informada!`)
  if (!item.idProduto || item.produto?.inativo) {
    throw new ValidaException(`O produto do item ${item.sequencia} não foi informado ou está inativo!`)
  }
  const [, recusa] = REGRAS.find(([quebra]) => quebra(item)) ?? []
  if (recusa) throw new ValidaException(recusa(nomeItem(item)), item.indice)
}

/** Whether `valorDesconto` is what makes the total negative. A total that is negative without it is let through. */
function isDescontoAcimaDoTotal(item: ObjetoItem): boolean {
  const total = numero(item.valorTotalLiquido)
  return total < 0 && total + numero(item.valorDesconto) >= 0
}

/** The ERP takes printable ASCII only. */
export function isOrdemCompraInvalida(ordemCompra = ''): boolean {
  return /[^ -~]/.test(ordemCompra)
}

/** Escaped, for use in a message. */
export const nomeItem = (item: ObjetoItem) => protegeTexto(item.indentificadorValidacao)
export const descricaoProduto = (item: ObjetoItem) => protegeTexto(item.produto?.descricao ?? '')
