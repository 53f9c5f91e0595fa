import { vi } from 'vitest'
import { dialogos } from '@/base/mensagem/dialogos'

/**
 * Waits for the dialog of this title, to work it in the user's place: `pagina` holds what `abrePopup` gave its page,
 * and `fecha(true)` is "Ok" or "Sim".
 */
export function aguardaDialogo<P = never>(titulo: string) {
  return vi.waitFor(
    () => {
      const dialogo = dialogos.abertos.findLast((aberto) => aberto.titulo === titulo)
      if (!dialogo) throw new Error(`No dialog "${titulo}" among: ${dialogos.abertos.map((aberto) => aberto.corpo)}`)
      const { propriedades } = (dialogo.propriedades ?? {}) as { propriedades: P }
      return { pagina: propriedades, texto: dialogo.corpo, fecha: dialogo.fecha }
    },
    { interval: 2, timeout: 10_000 },
  )
}
