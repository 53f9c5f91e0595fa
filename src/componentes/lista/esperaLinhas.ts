import { onScopeDispose, type Ref, ref, watch } from 'vue'

/** `lenta`: time to show a sign of life. `encerrada`: the rows are there, or nobody waits for them any longer. */
export type Espera = 'recente' | 'lenta' | 'encerrada'

const LENTA = 500
const DESISTE = 20_000

/** The wait for a list's first rows: a quick answer comes without a spinner, a missing one isn't awaited for ever. */
export function esperaLinhas(linhas: () => unknown): Ref<Espera> {
  const espera = ref<Espera>(linhas() === undefined ? 'recente' : 'encerrada')
  if (espera.value === 'encerrada') return espera

  const tempos = [
    setTimeout(() => {
      espera.value = 'lenta'
    }, LENTA),
    setTimeout(encerra, DESISTE),
  ]
  const deixaDeOlhar = watch(linhas, (valor) => valor !== undefined && encerra(), { flush: 'sync' })
  onScopeDispose(encerra)

  function encerra() {
    espera.value = 'encerrada'
    for (const tempo of tempos) clearTimeout(tempo)
    deixaDeOlhar()
  }
  return espera
}
