import { HistoryBack } from '@/base/navegacao/HistoryBack'

/**
 * Returns to the header by name. `navegacao.volta` would be wrong: if the user has already gone back while the screen
 * was working, a second step would close the order without a question.
 */
export const voltaCapa = (): void => HistoryBack.goBack('home-menu-lateral.pedido-manutencao.capa')
