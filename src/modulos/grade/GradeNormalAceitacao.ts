/** Entering a quantity size by size: which sizes a product offers, and what the buttons do to them. */
import { Mensagem } from '@/base/mensagem/Mensagem'
import type { GradeItem } from '@/dados/model/produtos'
import { type EntradaGrade, type ProdutoGrade, semRuido } from './rateio'

export interface LinhaTamanho {
  tamanho?: string
  itemGrade: number
  quantidade?: number
}

const SEM_TAMANHO = '.'

export const GradeNormalAceitacao = {
  /** Whether the product can be entered by size; if not, an alert says why. */
  async isAceita(aceitaGrade: string, { idGrade }: ProdutoGrade): Promise<boolean> {
    if (aceitaGrade === 'false') await Mensagem.alerta('O Kandoro não está configurado para aceitar grades!')
    else if (!idGrade) await Mensagem.alerta('Não foi informada a grade padrão para este produto!')
    else return true
    return false
  },

  /** The sizes in which the product is made, each with its quantity from `itensGrade`. */
  getTamanhos(
    posicoes: readonly GradeItem[],
    { gradeInicial = 0, gradeFinal = -1 }: ProdutoGrade,
    itensGrade: readonly EntradaGrade[] = [],
  ): LinhaTamanho[] {
    return posicoes
      .filter(({ codigo, sequencia }) => codigo !== SEM_TAMANHO && sequencia >= gradeInicial && sequencia <= gradeFinal)
      .map(({ codigo, sequencia }) => ({
        tamanho: codigo,
        itemGrade: sequencia,
        quantidade: itensGrade.find(({ itemGrade }) => itemGrade === sequencia)?.quantidade || undefined,
      }))
  },

  getRateio(linhas: readonly LinhaTamanho[]): EntradaGrade[] {
    return linhas.filter((linha) => linha.quantidade).map(({ itemGrade, quantidade }) => ({ itemGrade, quantidade }))
  },
}

export function adicionaQuantidadeGrade(linha: LinhaTamanho): void {
  linha.quantidade = semRuido((linha.quantidade ?? 0) + 1)
}

/** Takes one away; a quantity below 1 is left as it is. */
export function diminuiQuantidadeGrade(linha: LinhaTamanho): void {
  const { quantidade = 0 } = linha
  if (quantidade >= 1) linha.quantidade = semRuido(quantidade - 1) || undefined
}

export function excluirGrade(linhas: readonly LinhaTamanho[]): void {
  for (const linha of linhas) linha.quantidade = undefined
}
