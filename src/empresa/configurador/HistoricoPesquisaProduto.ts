import { guarda, leGuardado } from '@/base/utils/registroGuardado'
import type { Pesquisa } from './NavegacaoRapida'

const LIMITE = 5

/** The last searches for products, newest first, kept on the device under "PesquisaRapida-" and the company's context. */
export const HistoricoPesquisaProduto = {
  getHistoricoPesquisa(chave: string): Pesquisa[] {
    const historico = leGuardado<Pesquisa[]>(chave)
    if (!historico) guarda(chave, [])
    return historico ?? []
  },

  /** `listaPesquisa` is the history as the caller read it last. A text searched again moves to the front. */
  saveHistoricoPesquisa(pesquisa: Pesquisa, chave: string, listaPesquisa: Pesquisa[]): void {
    if (!pesquisa.filtro) return
    const outras = listaPesquisa.filter(({ filtro }) => filtro !== pesquisa.filtro)
    guarda(chave, [pesquisa, ...outras].slice(0, LIMITE))
  },
}
