/** Ends the typing in a control exactly once, whether the user leaves it or the app goes on without that. */
import { onBeforeUnmount } from 'vue'
import { edicao } from '@/base/utils/edicao'

export function useEdicao(aoSair: () => void) {
  let terminou: (() => void) | undefined

  /** At the focus, and at each input: a picker or a password manager writes without one. */
  function comeca({ target }: Event) {
    terminou ??= edicao.comeca(() => {
      ;(target as HTMLElement).blur()
      // A page in the background reports no blur.
      termina()
    })
  }

  function termina() {
    if (!terminou) return
    terminou()
    terminou = undefined
    aoSair()
  }

  // A row of a long list is taken away when it is scrolled out of sight.
  onBeforeUnmount(termina)
  return { comeca, termina }
}
