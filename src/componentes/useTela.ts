/** What a page knows of its own screen: parameters, whether it is seen, and the hooks of each showing. */
import { type ComputedRef, computed, type InjectionKey, inject, nextTick, onBeforeUnmount, watch } from 'vue'
import { type Estados, type NomeEstado, navegacao, type Tela } from '@/base/navegacao/navegacao'

export interface ContextoTela {
  tela: ComputedRef<Tela>
  ativa: ComputedRef<boolean>
  /** Settles when the screen has come to rest. */
  emRepouso(): Promise<void>
}

export const CHAVE_TELA: InjectionKey<ContextoTela> = Symbol('tela')

export interface Ganchos {
  /** Before each showing, also the first one. */
  aoEntrar?: () => void
  /** After each showing, once the transition is over. */
  aoMostrar?: () => void
  /** Before each leaving. */
  aoSair?: () => void
  /** The phone's back button, where its meaning depends on what the screen holds. */
  aoVoltar?: () => void
}

/** A page that reads parameters names its state: `useTela<'home-menu-lateral.produto-detalhe'>()`. */
export function useTela<N extends NomeEstado = never>(
  ganchos: Ganchos = {},
): { parametros: Estados[N]; ativa: ComputedRef<boolean> } {
  const contexto = inject(CHAVE_TELA)
  if (!contexto) throw new Error('useTela is for pages drawn by the navigation')
  const { tela, ativa, emRepouso } = contexto
  const showing = computed(() => (ativa.value ? tela.value.entrada : 0))
  watch(
    showing,
    async (entrada, anterior) => {
      if (anterior && !entrada) ganchos.aoSair?.()
      if (!entrada) return
      ganchos.aoEntrar?.()
      if (!ganchos.aoMostrar) return
      await nextTick()
      await emRepouso()
      if (showing.value === entrada) ganchos.aoMostrar()
    },
    { immediate: true, flush: 'sync' },
  )
  const deixaVoltar = ganchos.aoVoltar && navegacao.respondeVoltar(tela.value, ganchos.aoVoltar)
  onBeforeUnmount(() => {
    deixaVoltar?.()
    if (showing.value) ganchos.aoSair?.()
  })
  return { parametros: tela.value.parametros as Estados[N], ativa }
}
