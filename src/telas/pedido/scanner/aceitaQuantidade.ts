/** The pop-up in which the quantity of a trade fair's labels is chosen. */
import { reactive } from 'vue'
import { Log } from '@/base/log/Log'
import { Loading } from '@/base/mensagem/Loading'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { Parse } from '@/base/utils/Parse'
import { abrePopup } from '@/componentes/formulario/abrePopup'
import type { EntradaGrade, ProdutoGrade } from '@/modulos/grade/rateio'
import { Scanner } from '@/modulos/pedido/scanner/Scanner'
import pagina from './scanner-quantidade-template.vue'

export interface DadosQuantidade {
  arrQuantidades: number[]
  quantidadeSelecionada?: number
  quantidadeDigitada?: number
}

/** No value where the user gave up, or the quantities on offer can't be read. */
export async function aceitaQuantidade(quantidadeInicial?: number): Promise<number | undefined> {
  const arrQuantidades = await Loading.durante('Buscando Quantidades Disponíveis....', () =>
    Scanner.busca().catch(Log.error),
  )
  if (!arrQuantidades) return undefined
  const dados = reactive<DadosQuantidade>({ arrQuantidades, quantidadeDigitada: quantidadeInicial || undefined })
  const escolhida = () => Parse.Float(dados.quantidadeDigitada || dados.quantidadeSelecionada || 0, 2)
  const confirmou = await abrePopup({
    titulo: 'Quantidade Scanner',
    pagina,
    propriedades: { dados },
    classe: 'sem-foco',
    fechaFora: true,
    aceita: () => escolhida() > 0,
  })
  return confirmou ? escolhida() : undefined
}

/**
 * A new trade-fair quantity for an item or a combination, with its split over the sizes; the caller writes both.
 * Undefined when the user cancels or the quantity is refused.
 */
export async function aceitaQuantidadeFeira(
  produto: ProdutoGrade,
  quantidadeAtual?: number,
): Promise<{ quantidade: number; itensGrade: EntradaGrade[] } | undefined> {
  const quantidade = await aceitaQuantidade(quantidadeAtual)
  if (!quantidade) return undefined
  try {
    await Scanner.isQuantidadeGradeNaoInteira(produto.idGrade, quantidade)
    return { quantidade, itensGrade: await Scanner.geraGradeItemScanner(produto, quantidade) }
  } catch (erro) {
    await mostraFalha(erro)
    return undefined
  }
}
