/** The code of the pages: the login comes with the app itself, every other one when its screen is first opened. */
import { type Component, markRaw } from 'vue'
import type { NomeEstado } from '@/base/navegacao/navegacao'
import login from '@/telas/login/login.vue'
import { estados } from './estados'

const prontas = new Map<string, Component>([['home-menu-lateral.login-login', markRaw(login)]])

export const paginaPronta = (estado: NomeEstado): Component | undefined => prontas.get(estado)

export async function carregaPagina(estado: NomeEstado): Promise<void> {
  const { pagina } = estados[estado]
  if (!pagina) throw new Error(`O estado ${estado} não tem página`)
  prontas.set(estado, markRaw((await pagina()).default))
}
