/** The phone's back button: what lies on top answers first, then the screen. */
import { dialogos } from '@/base/mensagem/dialogos'
import { Loading } from '@/base/mensagem/Loading'
import { navegacao } from '@/base/navegacao/navegacao'
import { fechaMenu } from './fechaMenu'

export async function respondeVoltar(): Promise<void> {
  if (Loading.visivel) return
  const dialogo = dialogos.abertos.at(-1)
  if (dialogo) dialogo.fecha()
  else if (!(await fechaMenu())) navegacao.botaoVoltar()
}
