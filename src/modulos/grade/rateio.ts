/** What both kinds of grid share: a quantity split over sizes, and how the split's total becomes the quantity. */
import { justificado, Mensagem } from '@/base/mensagem/Mensagem'
import { equivale } from '@/base/utils/limites'
import { Parse } from '@/base/utils/Parse'

/** One size of a split. Only what the closed-grid pop-up has just written tells its box. */
export interface EntradaGrade {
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
  idGrade?: number
  gradeInicial?: number
  gradeFinal?: number
}

/** Takes off what only doubles add: 1.1 - 1 is 0.1. Nobody types as many decimals as stay. */
export const semRuido = (valor: number): number => Parse.Quantidade(valor, 10)

export function somaQuantidades(entradas: readonly { quantidade?: number }[]): number {
  return semRuido(entradas.reduce((total, { quantidade }) => total + (quantidade || 0), 0))
}

/** The quantity that holds once a split is accepted: its total where there was none, or where the user agrees. */
export async function conciliaQuantidade(total: number, quantidade: number): Promise<number> {
  if (equivale(total, quantidade)) return quantidade
  if (!quantidade) return total
  const diferenca = `Quantidade digitada (${total}) não é igual a quantidade informada para o item (${quantidade})!`
  const pergunta = 'Deseja utilizar a quantidade digitada como quantidade do item?'
  return (await Mensagem.confirmacao(justificado(`${diferenca}<br/><br/>${pergunta}`))) ? total : quantidade
}
