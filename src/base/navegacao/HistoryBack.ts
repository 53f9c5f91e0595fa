import { type NomeEstado, navegacao } from './navegacao'

/** Returns from a deep screen straight to the newest earlier screen of a state. */
export const HistoryBack = {
  goBack(estado: NomeEstado): void {
    const { telas } = navegacao.historia
    const posicao = telas.findLastIndex((tela, indice) => indice < telas.length - 1 && tela.estado === estado)
    if (posicao >= 0) navegacao.volta(telas.length - 1 - posicao)
  },
}
