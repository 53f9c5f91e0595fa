/** The pop-ups in which a quantity is split over sizes or entered in boxes, for an item or a row of the browser. */
import { reactive } from 'vue'
import { Log } from '@/base/log/Log'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { umaPorVez } from '@/base/utils/umaPorVez'
import { abrePopup } from '@/componentes/formulario/abrePopup'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { GradeFechadaAceitacao } from '@/modulos/grade/GradeFechadaAceitacao'
import { GradeFechadaItem } from '@/modulos/grade/GradeFechadaItem'
import { GradeNormalAceitacao } from '@/modulos/grade/GradeNormalAceitacao'
import { GradeNormalItem } from '@/modulos/grade/GradeNormalItem'
import { conciliaQuantidade, type EntradaGrade, type ProdutoGrade, somaQuantidades } from '@/modulos/grade/rateio'
import GradeFechada from './grade-fechada-pedido-item-template.vue'
import GradeNormal from './grade-normal-pedido-item-template.vue'

/** It is only read: the caller writes what comes back. */
export interface RegistroGrade {
  produto: ProdutoGrade
  itensGrade?: readonly EntradaGrade[]
  /** What the split must add up to. Of a browser's row: its type's quantity, but the sale's for closed grids. */
  quantidade?: number
  /** An order item is shown its own closed grid only; a row of the browser all those of the product. */
  item?: { idGradeFechada?: number }
}

export interface GradeAceita {
  itensGrade: EntradaGrade[]
  /** The split's total; the record's former quantity where the user wanted to keep that. */
  quantidade: number
}

const CLASSE = 'popup-vorn-grade sem-foco'
const SEM_GRADE_FECHADA = 'Não foi informada a grade fecheda para este produto na seleção de produtos!'

/**
 * Closed grids where the company accepts them, else the size grid. Settles once the question on a differing total is
 * answered; without a value where the user gave up or the pop-up could not open, and for a second tap while the sizes
 * are still being read. Never fails.
 */
export const aceitaGrade = umaPorVez(async (registro: RegistroGrade): Promise<GradeAceita | undefined> => {
  try {
    const lidas = await Configuracoes.busca('getAceitaGrade', 'getAceitaGradeFechada')
    const itensGrade = await (lidas.getAceitaGradeFechada === 'true'
      ? aceitaGradeFechada(lidas.getAceitaGradeFechada, registro)
      : aceitaGradeNormal(lidas.getAceitaGrade, registro))
    if (!itensGrade) return undefined
    return { itensGrade, quantidade: await conciliaQuantidade(somaQuantidades(itensGrade), registro.quantidade || 0) }
  } catch (erro) {
    Log.error(erro)
    return undefined
  }
})

async function aceitaGradeNormal(configuracao: string, { produto, itensGrade }: RegistroGrade) {
  if (!(await GradeNormalAceitacao.isAceita(configuracao, produto))) return undefined
  const posicoes = await GradeNormalItem.busca(produto.idGrade)
  const linhas = reactive(GradeNormalAceitacao.getTamanhos(posicoes, produto, itensGrade))
  const confirmou = await abrePopup({ classe: CLASSE, titulo: 'Grade', pagina: GradeNormal, propriedades: { linhas } })
  return confirmou ? GradeNormalAceitacao.getRateio(linhas) : undefined
}

async function aceitaGradeFechada(configuracao: string, { produto, itensGrade, item }: RegistroGrade) {
  if (!(await GradeFechadaAceitacao.isAceita(configuracao, produto.idProduto))) return undefined
  if (item && !item.idGradeFechada) return void (await Mensagem.alerta(SEM_GRADE_FECHADA))
  const tamanhos = await GradeFechadaItem.busca(item?.idGradeFechada, produto.idProduto)
  const linhas = reactive(await GradeFechadaAceitacao.getTamanhos(tamanhos, itensGrade))
  const propriedades = { linhas, isSempreAberta: !!item }
  const confirmou = await abrePopup({ classe: CLASSE, titulo: 'Grade Fechada', pagina: GradeFechada, propriedades })
  return confirmou ? GradeFechadaAceitacao.getRateio(linhas) : undefined
}
