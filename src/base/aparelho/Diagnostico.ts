/** Checks of the phone's own switches before work that needs them. */
import { justificado, Mensagem } from '@/base/mensagem/Mensagem'
import { aparelho } from '@/plataforma/aparelho'
import { posicao } from '@/plataforma/posicao'

const GPS_DESLIGADO =
  'Detectamos que o seu GPS não está acessível! Para utilizar esta rotina é necessário que o aparelho possua GPS e que este esteja ligado para que possamos detectar a sua posição e a dos clientes!'
const COMO_LIGAR = 'Acesse as configurações de localização do aparelho e efetue os ajustes necessários.'

export const Diagnostico = {
  /** When it is off, the user has been told how to switch it on. */
  async isGpsLocationEnabled(): Promise<boolean> {
    if (aparelho.plataforma !== 'android' || (await posicao.ligada())) return true
    await Mensagem.alerta(`${justificado(GPS_DESLIGADO)}<br/>${justificado(COMO_LIGAR)}`)
    return false
  },
}
