/** The code of the pages, loaded when a screen is first opened. */
import { type Component, markRaw } from 'vue'
import EmConstrucao from './EmConstrucao.vue'
import { estados } from './estados'

const prontas = new Map<string, Component>()

export const paginaPronta = (estado: string): Component | undefined => prontas.get(estado)

export async function carregaPagina(estado: string): Promise<void> {
  const modulo = await estados[estado]?.pagina?.()
  prontas.set(estado, markRaw(modulo?.default ?? EmConstrucao))
}
