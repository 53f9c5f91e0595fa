/** Gestures on the header bar of any screen: a long press takes a screenshot, a double tap shows the profile. */

import { Log } from '@/base/log/Log'
import { noControle, toqueLongo } from '@/componentes/toqueLongo'

const TOQUE_DUPLO = 300
let anterior = 0

const naBarra = (evento: Event) => !!(evento.target as Element).closest('ion-header') && !noControle(evento)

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
