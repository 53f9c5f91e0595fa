import { onMounted, onUnmounted, type Ref } from 'vue'

/**
 * Among fields that can be typed into, a locked one must be known before it is tapped: it gets `data-travado`, and by
 * that a grey ground. A style sheet would need `:has()` for it, which Chrome 102 lacks.
 */
export function useCamposTravados(formulario: Readonly<Ref<HTMLFormElement | null>>): void {
  function marca() {
    const temDigitavel = !!formulario.value?.querySelector('.vorn-campo input')
    for (const campo of formulario.value?.querySelectorAll('.vorn-campo') ?? []) {
      const travado = campo.matches(':disabled') || !!campo.querySelector('output')
      campo.toggleAttribute('data-travado', temDigitavel && travado)
    }
  }

  // Fields come, go and are locked without the form itself being drawn again.
  const observador = new MutationObserver(marca)
  onMounted(() => {
    marca()
    observador.observe(formulario.value as Node, { childList: true, subtree: true, attributeFilter: ['disabled'] })
  })
  onUnmounted(() => observador.disconnect())
}
