/** Runs in the browser: how long the rows of a query take from its answer until they stand on the screen. */
import { createApp, h } from 'vue'
import { IonApp, IonContent } from '@/componentes/ionic/basicos'
import { iniciaIonic } from '@/componentes/ionic/inicia'
import { criaLista } from '@/componentes/lista/Lista'
import VornList from '@/componentes/lista/VornList.vue'
import '@/app/estilo.css'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'

/**
 * Shows the product list in a real Ionic page and times it from the moment the query has answered
 * until a row's title is visible. The list is mounted at the first call and kept, so later calls
 * measure new rows in a standing page.
 */
let lista: ReturnType<typeof criaLista> | undefined

export async function medePintura(): Promise<number> {
  lista ??= monta()
  // Without emptying the list and letting that be painted, the loop below could find a title from
  // the previous call and stop too early.
  lista.linhas = []
  const linhas = await VisaoDinamica.buscar('Produto')
  await quadroPintado()
  const inicio = performance.now()
  lista.linhas = linhas
  do await quadroPintado()
  while (!document.querySelector<HTMLElement>('.vorn-list-linha h2')?.checkVisibility({ visibilityProperty: true }))
  return performance.now() - inicio
}

function monta() {
  iniciaIonic()
  const nova = criaLista({ entidade: 'Produto' })
  const raiz = document.body.appendChild(document.createElement('div'))
  const pagina = () => h(IonApp, () => h(IonContent, () => h(VornList<object>, { lista: nova, onToque: () => {} })))
  createApp({ render: pagina }).mount(raiz)
  return nova
}

/** The first task after a frame's drawing. */
async function quadroPintado(): Promise<void> {
  await new Promise(requestAnimationFrame)
  // Animation frame callbacks run before the browser paints, so a message posted from there
  // arrives as a later task.
  await new Promise((resolve) => {
    const { port1, port2 } = new MessageChannel()
    port1.onmessage = resolve
    port2.postMessage(undefined)
  })
}
