const ESPERA = 500
/** Up to here a finger that moves is still held still. */
const FOLGA = 10
/** A list that has moved twice within so many milliseconds is on its way: code that puts it in its place moves it once. */
const PARADA = 150

let penultimo = Number.NEGATIVE_INFINITY
let ultimo = Number.NEGATIVE_INFINITY
export function avisaMovimento(): void {
  penultimo = ultimo
  ultimo = performance.now()
}
/** A finger that comes down on a moving list stops it, and means none of its rows. */
export function paraLista(toque: Event): boolean {
  return toque.timeStamp - penultimo < PARADA
}

export const CONTROLES =
  'a[href], button, input, label, select, textarea, ion-button, ion-checkbox, ion-radio, ion-toggle'

/**
 * A touch on a control is meant for it, however long it is, and not for the row or bar that it stands in. What listens
 * may be a control itself.
 */
export function noControle(evento: Event): boolean {
  // By the path: the control's own handler may have had what was touched drawn anew.
  const caminho = evento.composedPath()
  const dentro = caminho.slice(0, caminho.indexOf(evento.currentTarget as EventTarget))
  return dentro.some((alvo) => alvo instanceof Element && alvo.matches(CONTROLES))
}

/** Listeners that tell a long press from a tap: the tap that would follow it is swallowed. */
export function toqueLongo(aoSegurar: (evento: PointerEvent) => void) {
  let espera: ReturnType<typeof setTimeout> | undefined
  let inicio: PointerEvent | undefined
  let segurado = false
  const solta = () => clearTimeout(espera)

  return {
    pointerdown(evento: PointerEvent) {
      solta()
      segurado = false
      if (noControle(evento)) return
      inicio = evento
      const parou = evento.pointerType === 'touch' && paraLista(evento)
      espera = setTimeout(() => {
        segurado = true
        if (!parou) aoSegurar(evento)
      }, ESPERA)
    },
    pointermove(evento: PointerEvent) {
      if (inicio && Math.hypot(evento.clientX - inicio.clientX, evento.clientY - inicio.clientY) > FOLGA) solta()
    },
    pointerup: solta,
    pointercancel: solta,
    clickCapture(evento: MouseEvent) {
      if (segurado) evento.stopPropagation()
      segurado = false
    },
  }
}
