import { watchEffect } from 'vue'
import type { Lista } from './Lista'

/** Tells of each movement of a list, and when its rows have changed. */
export function useRolagem(lista: Pick<Lista, 'rolagem' | 'visiveis'>, aoRolar: (area: HTMLElement) => void): void {
  watchEffect((aoLimpar) => {
    const area = lista.visiveis.length ? lista.rolagem?.area : undefined
    if (!area) return
    const avisa = () => aoRolar(area)
    const quadro = requestAnimationFrame(avisa)
    area.addEventListener('scroll', avisa, { passive: true })
    aoLimpar(() => {
      cancelAnimationFrame(quadro)
      area.removeEventListener('scroll', avisa)
    })
  })
}
