/** Gestures on the header bar of any screen: a long press takes a screenshot, a double tap shows the profile. */
import { Screenshot } from '@/modulos/aparelho/Screenshot'
import { Informacoes } from '@/modulos/informacoes/Informacoes'

const TOQUE_LONGO = 500
let espera: ReturnType<typeof setTimeout> | undefined

const noCabecalho = (evento: Event) => !!(evento.target as Element).closest?.('ion-header')
const solta = () => clearTimeout(espera)

export const acompanhaCabecalho = {
  pointerdown(evento: PointerEvent) {
    solta()
    if (noCabecalho(evento)) espera = setTimeout(() => void Screenshot.captura(), TOQUE_LONGO)
  },
  pointerup: solta,
  pointercancel: solta,
  pointermove(evento: PointerEvent) {
    if (Math.abs(evento.movementX) + Math.abs(evento.movementY) > 8) solta()
  },
  dblclick(evento: MouseEvent) {
    if (!noCabecalho(evento)) return
    evento.stopPropagation()
    Informacoes.exibeModalInformacoes()
  },
}
