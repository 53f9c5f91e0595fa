/**
 * The second tap of a double tap acts only on what the first one touched. What the first one has opened or moved under
 * the finger hasn't been read yet: it might be a payment term, "Excluir" of the next row, or "Sim" of a new question.
 * Nor does the end of a long press act on what that press has opened.
 */
import { CONTROLES } from '@/componentes/toqueLongo'

/** Between two taps that are meant as one, in milliseconds. */
const PRAZO = 400
/** The same for "Voltar" on one screen after another, which is how one goes back several of them. */
const PRAZO_VOLTAR = 250
/** How far apart they may be, in pixels. */
const ALCANCE = 30

let anterior: { evento: MouseEvent; instante: number; camada?: Element | null; controle?: Element | null } | undefined

/** On a screen or dialog, the control or row at this place. */
function leAlvo(elemento: Element | null) {
  const controle = elemento?.closest(`${CONTROLES}, [role=button]`)
  return {
    camada: elemento?.closest('.dialogo:not(.dialogo-leave-active), .tela, ion-menu'),
    // A tap on a label works its field.
    controle: controle instanceof HTMLLabelElement ? (controle.control ?? controle) : controle,
  }
}

export const acompanhaToqueDuplo = {
  clickCapture(evento: MouseEvent) {
    // A key or the app itself makes clicks too, and those have no place.
    if (!evento.detail) return
    const alvo = leAlvo(evento.target as Element)
    // What the busy overlay or a dialog on its way out has taken worked nothing: the user may repeat it at once.
    if (alvo.camada) anterior = { evento, instante: evento.timeStamp, ...alvo }
  },
  // Passive: otherwise every touch waits for a busy page before it scrolls.
  touchstartPassiveCapture({ target }: TouchEvent) {
    // What the finger came down on may be gone before it comes up: only that element hears of it then, but the click
    // still reaches what lies there by now.
    const soltaRetirado = (evento: TouchEvent) => {
      if (!(target as Element).isConnected) acompanhaToqueDuplo.touchendCapture(evento)
    }
    target?.addEventListener('touchend', soltaRetirado as EventListener, { once: true })
  },
  touchendCapture(evento: TouchEvent) {
    const [toque] = evento.changedTouches
    if (!toque || !evento.cancelable) return
    // By the place and not by the touch's target, which is what stood there when the finger came down.
    const { camada, controle } = leAlvo(document.elementFromPoint(toque.clientX, toque.clientY))
    // A long press may have laid a question or a screen between the finger and what it came down on.
    const inicio = leAlvo(evento.target as Element).camada
    if (inicio?.isConnected && inicio !== camada) return evento.preventDefault()

    if (!anterior) return
    const { clientX, clientY } = anterior.evento
    // Not after a dialog's "Voltar": the next one would leave the form that the dialog was opened from.
    const voltando = [anterior, { camada, controle }].every(
      (alvo) => alvo.camada?.matches('.tela:not(.dialogo)') && alvo.controle?.matches('.vorn-voltar'),
    )
    if (evento.timeStamp - anterior.instante > (voltando ? PRAZO_VOLTAR : PRAZO)) return
    if (Math.hypot(toque.clientX - clientX, toque.clientY - clientY) > ALCANCE) return
    // Who has missed a button tries again at once: a first tap on no control allows any on the same screen.
    if (camada !== anterior.camada || (anterior.controle && controle !== anterior.controle)) evento.preventDefault()
    // Nor is a third tap or a fourth meant for a new question, which may delete what he can't get back.
    if (camada !== anterior.camada && camada?.matches('.dialogo')) anterior.instante = evento.timeStamp
  },
}
