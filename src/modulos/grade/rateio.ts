/** What both kinds of grid share: a quantity split over sizes, and how the split's total becomes the quantity. */
import { justificado, Mensagem } from '@/base/mensagem/Mensagem'
import { equivale } from '@/base/utils/limites'
import { Parse } from '@/base/utils/Parse'

/** One size of a split. The three closed-grid fields are set only on entries fresh from the closed-grid pop-up. */
export interface EntradaGrade {
  /** The transaction type whose quantity is split; the order's, if absent. */
  tipoTransacao?: number
  /** The size's `sequencia` in the product's grid. */
  itemGrade?: number
  quantidade?: number
  idGradeFechada?: number
  gradeFechada?: string
  /** Units of the size in one box. */
  quantidadeTamanho?: number
}

export interface ProdutoGrade {
  idProduto: number
  descricao?: string
  idGrade?: number
  gradeInicial?: number
  gradeFinal?: number
}

/** Removes floating-point noise, so that 1.1 - 1 is 0.1. Ten decimals are more than anyone types. */
export const semRuido = (valor: number): number => Parse.Quantidade(valor, 10)

export function somaQuantidades(entradas: readonly { quantidade?: number }[]): number {
  return semRuido(entradas.reduce((total, { quantidade }) => total + (quantidade || 0), 0))
}

/** The item's quantity after a split: the split's `total` if it had none or the user agrees, else `quantidade`. */
export async function conciliaQuantidade(total: number, quantidade: number): Promise<number> {
  if (equivale(total, quantidade)) return quantidade
  if (!quantidade) return total
  const diferenca = `Quantidade digitada (${total}) não é igual a quantidade informada para o item (${quantidade})!`
  const pergunta = 'Deseja utilizar a quantidade digitada como quantidade do item?'
  return (await Mensagem.confirmacao(justificado(`${diferenca}<br/><br/>${pergunta}`))) ? total : quantidade
}
