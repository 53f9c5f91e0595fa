/*
 * Holds a back-button registration while a flag is true and its screen is active, and gives it up
 * otherwise.
 */
import { inject, onBeforeUnmount, type Ref, watch } from 'vue'
import { dialogos } from '@/base/mensagem/dialogos'
import { sistema } from '@/plataforma/sistema'
import { CHAVE_TELA } from './useTela'

/** What lies open over its screen is what the phone's back button closes. */
export function fechaAoVoltar(aberto: Ref<boolean | undefined>): void {
  const tela = inject(CHAVE_TELA, undefined)
  let devolveVoltar = () => {}
  watch([aberto, () => tela?.ativa.value ?? true], ([sim, vista]) => {
    // Each change ends the former registration before another begins, so one at most is held.
    devolveVoltar()
    devolveVoltar = sim && vista ? sistema.aoVoltar(volta) : () => {}
  })
  onBeforeUnmount(() => devolveVoltar())

  function volta() {
    const dialogo = dialogos.abertos.at(-1)
    if (dialogo) dialogo.fecha()
    else aberto.value = false
  }
}
