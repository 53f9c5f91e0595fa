/**
 * Ionic's elements for templates, drawn without a component of their own in between: a third of a screen's set-up time
 * on a slow phone went into the package's wrappers, and the start had to load all of them.
 */
import { camelize, type FunctionalComponent, h, normalizeClass, type VNode } from 'vue'

/** `v-model` would do nothing here: give `:checked` or `:value` and listen to `@ion-change`. */
type Propriedades = Record<string, unknown> & { class?: unknown; modelValue?: never }

const classesDadas = new WeakMap<Element, string[]>()

export function elemento(tag: string, define: () => void): FunctionalComponent<Propriedades> {
  define()
  const componente: FunctionalComponent<Propriedades> = ({ class: classe, ...propriedades }, { slots }) => {
    const aplica = ({ el }: VNode) => aplicaClasses(el as Element, normalizeClass(classe))
    const ganchos = { onVnodeBeforeMount: aplica, onVnodeUpdated: aplica }
    return h(tag, { ...Object.fromEntries(Object.entries(propriedades).map(traduz)), ...ganchos }, slots.default?.())
  }
  componente.inheritAttrs = false
  return componente
}

/** `@ion-change` listens to "ionChange"; `label-placement` sets the property, as `:label-placement` does. */
function traduz([nome, valor]: [string, unknown]): [string, unknown] {
  if (/^onIon[A-Z]/.test(nome)) return [`on:i${nome.slice(3)}`, valor]
  return [/^(aria|data)-/.test(nome) ? nome : camelize(nome), valor]
}

/** The element puts classes of its own on itself: only those that the template gave may go. */
function aplicaClasses(elemento: Element, classes: string): void {
  const novas = classes.split(' ').filter(Boolean)
  elemento.classList.remove(...(classesDadas.get(elemento) ?? []).filter((classe) => !novas.includes(classe)))
  elemento.classList.add(...novas)
  classesDadas.set(elemento, novas)
}
