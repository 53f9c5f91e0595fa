/** Entering a quantity box by box: the units of each size follow from the number of boxes. */
import { Mensagem } from '@/base/mensagem/Mensagem'
import { Falha } from '@/base/utils/Falha'
import { BaseDados } from '@/dados/db/BaseDados'
import { buscaVarios } from '@/dados/db/buscaVarios'
import type { TamanhoGradeFechada } from './GradeFechadaItem'
import type { LinhaTamanho } from './GradeNormalAceitacao'
import { type EntradaGrade, type ProdutoGrade, semRuido, somaQuantidades } from './rateio'

export interface LinhaCaixa extends LinhaTamanho {
  idGradeFechada: number
  /** The grid's name: grids of one name are entered together. */
  gradeFechada: string
  quantidadeTamanho: number
}

export const GradeFechadaAceitacao = {
  /** Whether the product can be entered in boxes; if not, an alert says why. */
  async isAceita(aceitaGradeFechada: string, idProduto: number): Promise<boolean> {
    if (aceitaGradeFechada === 'false') {
      await Mensagem.alerta('O Kandoro não está configurado para aceitar grade fechada!')
      return false
    }
    if (await isPossuiGradeFechada(idProduto)) return true
    await Mensagem.alerta('Não foi informada grade fechada para este produto!')
    return false
  },

  /**
   * One line a size, with its quantity from `itensGrade`. An entry without `idGradeFechada` matches any closed grid.
   */
  async getTamanhos(
    tamanhos: readonly TamanhoGradeFechada[],
    itensGrade: readonly EntradaGrade[] = [],
  ): Promise<LinhaCaixa[]> {
    const posicoes = await buscaVarios('GradeItem', { idgrade: tamanhos.map(({ idGrade }) => idGrade) })
    return tamanhos.map(({ idGradeFechada, idGrade, gradeFechada = '', sequencia, quantidade = 0 }) => {
      const posicao = posicoes.find((lida) => lida.idgrade === idGrade && lida.sequencia === sequencia)
      if (!posicao) throw new Falha(`A grade ${idGrade} não possui o tamanho ${sequencia}.`)
      const entrada = itensGrade.find(
        (outra) => outra.itemGrade === sequencia && (outra.idGradeFechada || idGradeFechada) === idGradeFechada,
      )
      return {
        idGradeFechada,
        gradeFechada,
        tamanho: posicao.codigo,
        itemGrade: sequencia,
        quantidadeTamanho: quantidade,
        quantidade: entrada?.quantidade || undefined,
      }
    })
  },

  getRateio(linhas: readonly LinhaCaixa[]): EntradaGrade[] {
    return linhas.filter((linha) => linha.quantidade).map(({ tamanho: _, ...entrada }) => entrada)
  },
}

function isPossuiGradeFechada(idProduto: number): Promise<boolean> {
  return BaseDados.isPossuiRegistro('GradeFechada', { idProduto })
}

/** In what a product's quantity is split, if at all. Boxes come first, and a boxed item never takes sizes. */
export async function divisaoDe(
  { isAceitaGrade, isAceitaGradeFechada }: { isAceitaGrade: boolean; isAceitaGradeFechada: boolean },
  { idProduto, idGrade }: ProdutoGrade,
  idGradeFechada?: number,
): Promise<'caixas' | 'tamanhos' | undefined> {
  if (isAceitaGradeFechada && (idGradeFechada || (await isPossuiGradeFechada(idProduto)))) return 'caixas'
  return isAceitaGrade && idGrade ? 'tamanhos' : undefined
}

/** For one closed grid: the units entered, the units in one box, and the number of boxes. */
export function calculaTotalGradeFechada(linhas: readonly EntradaGrade[]) {
  const totalGrade = somaQuantidades(linhas)
  const totalParesGrade = somaQuantidades(linhas.map(({ quantidadeTamanho }) => ({ quantidade: quantidadeTamanho })))
  return { totalGrade, totalParesGrade, caixasGrade: totalParesGrade ? totalGrade / totalParesGrade : 0 }
}

export function adicionaQuantidadeGradeFechada(linhas: readonly LinhaCaixa[]): void {
  for (const linha of linhas) linha.quantidade = semRuido((linha.quantidade ?? 0) + linha.quantidadeTamanho)
}

/** Takes one box away. Where less than a box was entered, every size goes to 0. */
export function diminuiQuantidadeGradeFechada(linhas: readonly LinhaCaixa[]): void {
  for (const linha of linhas) {
    linha.quantidade = Math.max(semRuido((linha.quantidade ?? 0) - linha.quantidadeTamanho), 0)
  }
}

export function calculaTotalConformeCaixas(linhas: readonly LinhaCaixa[], caixas = 0): void {
  for (const linha of linhas) linha.quantidade = semRuido(caixas * linha.quantidadeTamanho)
}
