import { Log } from '@/base/log/Log'
import { Mensagem } from './Mensagem'

/** Tells the user why something failed: a plain text, or the `mensagem` of what was thrown. */
export async function mostraFalha(falha: unknown): Promise<void> {
  if (typeof falha === 'string') return Mensagem.alerta(falha)
  Log.error(falha)
  const { mensagem } = (falha ?? {}) as { mensagem?: string }
  await Mensagem.alerta(mensagem || 'Não foi possível concluir a operação.')
}
