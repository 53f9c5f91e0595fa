import { Log } from '@/base/log/Log'
import { Desistencia, Falha, SemInternet, textoDaFalha } from '@/base/utils/Falha'
import { protegeTexto } from '@/base/utils/textoSimples'
import { ValidaException } from '@/base/utils/ValidaException'
import { Mensagem } from './Mensagem'

/** Tells the user why something failed. Refused input and a missing network are no matter for the log. */
export async function mostraFalha(falha: unknown, padrao?: string): Promise<void> {
  if (falha instanceof Desistencia) return
  if (!(falha instanceof ValidaException || falha instanceof SemInternet)) Log.error(falha)
  await Mensagem.alerta(textoDaFalha(falha, padrao))
}

/** For work on the database, whose reasons are English and don't say what was left undone. A refusal speaks for itself. */
export function mostraFalhaAo(tarefa: string, falha: unknown): Promise<void> {
  if (falha instanceof ValidaException) return mostraFalha(falha)
  const motivo = falha instanceof Falha ? falha.mensagem : protegeTexto(textoDaFalha(falha, ''))
  return mostraFalha(new Falha(`Não foi possível ${tarefa}!${motivo && `<br>${motivo}`}`, falha))
}
