/** The form in which a feature declares its screens, in `telas/<feature>/estados.ts`. */
import type { Component } from 'vue'
import { type Estado, navegacao } from '@/base/navegacao/navegacao'

export interface EstadoTela<P = object> extends Estado<P> {
  /** A frame has none, and the login page comes with the app. */
  pagina?: () => Promise<{ default: Component }>
}

/** `E` gives each state's name the type of its parameters. */
export type TabelaEstados<E> = { [N in keyof E]: EstadoTela<E[N]> }

/** The back button's answer on screens that have nothing before them. */
export const vaiInicio = (): void => navegacao.vai('home-menu-lateral.home-menu-botoes')
