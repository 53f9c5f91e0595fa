/** The phone's back button: what lies on top answers first, then the screen. */
import { dialogos } from '@/modulos/mensagem/dialogos'
import { Loading } from '@/modulos/mensagem/Loading'
import { navegacao } from '@/modulos/navegacao/navegacao'

export async function respondeVoltar(): Promise<void> {
  if (Loading.visivel) return
  const dialogo = dialogos.abertos.at(-1)
  if (dialogo) dialogo.fecha()
  else if (!(await fechaMenu())) navegacao.botaoVoltar()
}

async function fechaMenu(): Promise<boolean> {
  const menu = document.querySelector('ion-menu')
  return !!(await menu?.isOpen()) && !!(await menu?.close())
}
