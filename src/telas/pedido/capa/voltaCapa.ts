import { HistoryBack } from '@/base/navegacao/HistoryBack'

/**
 * Ends a screen that was opened from the header. Not a step back: when the user has taken that step himself while the
 * screen was still working, another one would close the order without a question.
 */
export const voltaCapa = (): void => HistoryBack.goBack('home-menu-lateral.pedido-manutencao.capa')
