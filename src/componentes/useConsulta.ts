import { inject } from 'vue'
import { CHAVE_TELA } from './useTela'

/** Whether the screen, or the frame that it belongs to, was opened to be read only. */
export function useConsulta(): boolean {
  const { parametros, moldura } = inject(CHAVE_TELA, undefined)?.tela.value ?? {}
  return (parametros?.action ?? moldura?.parametros.action) === 'consultar'
}
