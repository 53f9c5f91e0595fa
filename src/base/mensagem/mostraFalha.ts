import { Log } from '@/base/log/Log'
import { Desistencia, SemInternet, textoDaFalha } from '@/base/utils/Falha'
import { ValidaException } from '@/base/utils/ValidaException'
import { Mensagem } from './Mensagem'

/** Tells the user why something failed. Refused input and a missing network are no matter for the log. */
export async function mostraFalha(falha: unknown, padrao?: string): Promise<void> {
  if (falha instanceof Desistencia) return
  if (!(falha instanceof ValidaException || falha instanceof SemInternet)) Log.error(falha)
  await Mensagem.alerta(textoDaFalha(falha, padrao))
}
