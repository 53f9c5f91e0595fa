/** Hands a number to the phone's dialler. */
import { Mensagem } from '@/base/mensagem/Mensagem'
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { aplicativos } from '@/plataforma/aplicativos'

export const Telefone = {
  /** Digits and a leading "+" only: a dialler takes "*", "#" and ";" as commands. No value without a number. */
  montaLink(telefone?: number | string): string | undefined {
    const texto = String(telefone || '').trim()
    const digitos = texto.replace(/\D/g, '')
    return digitos ? `tel:${texto.startsWith('+') ? '+' : ''}${digitos}` : undefined
  },

  async chamarTelefone(telefone?: number | string): Promise<void> {
    const link = Telefone.montaLink(telefone)
    if (!link) return Mensagem.alerta('Não há telefone cadastrado.')
    await aplicativos.abreLink(link).catch((erro) => mostraFalha(erro, 'Não foi possível iniciar a ligação.'))
  },
}
