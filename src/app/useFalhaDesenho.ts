/** Keeps what goes wrong in a page to that page. */
import { onErrorCaptured, type Ref, ref } from 'vue'
import { Log } from '@/base/log/Log'

/** How Vue says that set-up, drawing or an update has failed: in words while developing, by number in a build. */
const AO_DESENHAR = /^(setup function|render function|scheduler flush|component update)$|#runtime-(0|1|14|15)$/

/** Logs every failure of the components below. True once one of them could not be drawn. */
export function useFalhaDesenho(): Ref<boolean> {
  const falhou = ref(false)
  onErrorCaptured((erro, _componente, origem) => {
    Log.error(erro)
    if (AO_DESENHAR.test(origem)) falhou.value = true
    // Passed on, it would break off the drawing of everything else that is due.
    return false
  })
  return falhou
}
