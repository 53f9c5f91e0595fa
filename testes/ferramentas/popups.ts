import { vi } from 'vitest'
import { dialogos } from '@/base/mensagem/dialogos'
import type { OpcoesPopup } from '@/componentes/formulario/VornPopup.vue'

/**
 * Waits for the dialog of this title, to work it in the user's place: `pagina` holds what `abrePopup` gave its page,
 * and `fecha(true)` is "Ok" or "Sim", without the check `aceita` that the button makes first.
 */
export function aguardaDialogo<P = never>(titulo: string) {
  return vi.waitFor(
    () => {
      const dialogo = dialogos.abertos.findLast((aberto) => aberto.titulo === titulo)
      if (!dialogo) throw new Error(`No dialog "${titulo}" among: ${dialogos.abertos.map((aberto) => aberto.corpo)}`)
      const { propriedades, aceita } = (dialogo.propriedades ?? {}) as OpcoesPopup & { propriedades: P }
      return { pagina: propriedades, aceita, texto: dialogo.corpo, fecha: dialogo.fecha }
    },
    { interval: 2, timeout: 10_000 },
  )
}
