/** The pop-ups in which a quantity is split over sizes or entered in boxes, for an item or a row of the browser. */
import { reactive } from 'vue'
import { Log } from '@/base/log/Log'
import { Mensagem } from '@/base/mensagem/Mensagem'
import { umaPorVez } from '@/base/utils/umaPorVez'
import { abrePopup } from '@/componentes/formulario/abrePopup'
import type { Combinacao } from '@/dados/model/produtos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { divisaoDe, GradeFechadaAceitacao } from '@/modulos/grade/GradeFechadaAceitacao'
import { GradeFechadaItem } from '@/modulos/grade/GradeFechadaItem'
import { GradeNormalAceitacao } from '@/modulos/grade/GradeNormalAceitacao'
import { GradeNormalItem } from '@/modulos/grade/GradeNormalItem'
import { conciliaQuantidade, type EntradaGrade, type ProdutoGrade, somaQuantidades } from '@/modulos/grade/rateio'
import GradeFechada from './grade-fechada-pedido-item-template.vue'
import GradeNormal from './grade-normal-pedido-item-template.vue'

/** It is only read: the caller writes what comes back. */
export interface RegistroGrade {
  produto: ProdutoGrade
  combinacao?: Pick<Combinacao, 'descricao'>
  itensGrade?: readonly EntradaGrade[]
  /** What the split must add up to. */
  quantidade?: number
  /** The name of the quantity's transaction type, if that isn't the order's. */
  outroTipo?: string
  /** Set for an order item, whose pop-up shows only its own closed grid; a browser row gets all the product's. */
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
 * Opens the closed-grid pop-up where the company accepts those, else the size grid's, and this also for a product in
 * sizes without a box; if the total differs from `quantidade`, asks which to keep. Never fails: undefined when the user
 * cancels, when the pop-up can't open, and for a second tap while the first is still running.
 */
export const aceitaGrade = umaPorVez(async (registro: RegistroGrade): Promise<GradeAceita | undefined> => {
  try {
    const lidas = await Configuracoes.busca(
      'getAceitaGrade',
      'getAceitaGradeFechada',
      'isAceitaGrade',
      'isAceitaGradeFechada',
    )
    const divisao = await divisaoDe(lidas, registro.produto, registro.item?.idGradeFechada)
    const isPorTamanho = divisao === 'tamanhos' || !lidas.isAceitaGradeFechada
    const itensGrade = await (isPorTamanho
      ? aceitaGradeNormal(lidas.getAceitaGrade, registro)
      : aceitaGradeFechada(lidas.getAceitaGradeFechada, registro))
    if (!itensGrade) return undefined
    return { itensGrade, quantidade: await conciliaQuantidade(somaQuantidades(itensGrade), registro.quantidade || 0) }
  } catch (erro) {
    Log.error(erro)
    return undefined
  }
})

async function aceitaGradeNormal(configuracao: string, registro: RegistroGrade) {
  const { produto, itensGrade, outroTipo } = registro
  if (!(await GradeNormalAceitacao.isAceita(configuracao, produto))) return undefined
  const posicoes = await GradeNormalItem.busca(produto.idGrade)
  const linhas = reactive(GradeNormalAceitacao.getTamanhos(posicoes, produto, itensGrade))
  const titulo = outroTipo ? `Grade - ${outroTipo}` : 'Grade'
  const propriedades = { ...nomes(registro), linhas }
  const confirmou = await abrePopup({ classe: CLASSE, titulo, pagina: GradeNormal, propriedades })
  return confirmou ? GradeNormalAceitacao.getRateio(linhas) : undefined
}

async function aceitaGradeFechada(configuracao: string, registro: RegistroGrade) {
  const { produto, itensGrade, item } = registro
  if (!(await GradeFechadaAceitacao.isAceita(configuracao, produto.idProduto))) return undefined
  if (item && !item.idGradeFechada) return void (await Mensagem.alerta(SEM_GRADE_FECHADA))
  const tamanhos = await GradeFechadaItem.busca(item?.idGradeFechada, produto.idProduto)
  const linhas = reactive(await GradeFechadaAceitacao.getTamanhos(tamanhos, itensGrade))
  const propriedades = { ...nomes(registro), linhas, isSempreAberta: !!item }
  const confirmou = await abrePopup({ classe: CLASSE, titulo: 'Grade Fechada', pagina: GradeFechada, propriedades })
  return confirmou ? GradeFechadaAceitacao.getRateio(linhas) : undefined
}

const nomes = ({ produto, combinacao }: RegistroGrade) => ({
  produto: produto.descricao,
  combinacao: combinacao?.descricao,
})
