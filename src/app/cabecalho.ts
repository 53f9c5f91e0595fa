/** Gestures on the header bar of any screen: a long press takes a screenshot, a double tap shows the profile. */

import { Log } from '@/base/log/Log'
import { toqueLongo } from '@/componentes/toqueLongo'

const TOQUE_DUPLO = 300
const CONTROLES = 'button, input, label, ion-button, ion-checkbox'
let anterior = 0

/** Taps on a button of the bar are meant for the button, however long or fast they are. */
function naBarra({ target }: Event): boolean {
  return !!(target as Element).closest('ion-header') && !(target as Element).closest(CONTROLES)
}

export function fotografa(): void {
  import('@/empresa/Compartilhamento').then(({ Compartilhamento }) => Compartilhamento.Tela()).catch(Log.error)
}

function exibeInformacoes(): void {
  import('@/telas/informacoes/Informacoes')
    .then(({ Informacoes }) => Informacoes.exibeModalInformacoes())
    .catch(Log.error)
}

const { pointerdown, pointermove, pointerup, pointercancel } = toqueLongo(fotografa)

export const acompanhaCabecalho = {
  pointerdown: (evento: PointerEvent) => naBarra(evento) && pointerdown(evento),
  pointermove,
  pointerup,
  pointercancel,
  click(evento: MouseEvent) {
    const duplo = evento.timeStamp - anterior < TOQUE_DUPLO
    anterior = naBarra(evento) && !duplo ? evento.timeStamp : 0
    if (duplo && naBarra(evento)) exibeInformacoes()
  },
}
