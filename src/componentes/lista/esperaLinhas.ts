import { onScopeDispose, type Ref, ref, watch } from 'vue'

/** `lenta`: time to show a sign of life. `encerrada`: the rows are there, or nobody waits for them any longer. */
export type Espera = 'recente' | 'lenta' | 'encerrada'

const LENTA = 500
const DESISTE = 20_000

/**
 * The wait for a list's rows, anew whenever they are missing: a quick answer comes without a spinner, a missing one isn't
 * awaited for ever.
 */
export function esperaLinhas(linhas: () => unknown): Ref<Espera> {
  const espera = ref<Espera>('encerrada')
  let tempos: ReturnType<typeof setTimeout>[] = []

  function encerra() {
    espera.value = 'encerrada'
    for (const tempo of tempos) clearTimeout(tempo)
  }
  function comeca() {
    espera.value = 'recente'
    tempos = [
      setTimeout(() => {
        espera.value = 'lenta'
      }, LENTA),
      setTimeout(encerra, DESISTE),
    ]
  }
  watch(
    () => linhas() === undefined,
    (faltam) => (faltam ? comeca() : encerra()),
    { flush: 'sync', immediate: true },
  )
  onScopeDispose(encerra)
  return espera
}
