/** The app's standard dialogs. None of them fails. */
import { SEM_INTERNET } from '@/base/utils/Falha'
import { Texto } from '@/base/utils/Texto'
import { dialogos } from './dialogos'

const WIFI =
  'Verificamos que sua conexão não é via rede Wi-fi. É recomendável utilizar a conexão Wi-Fi em virtude da grande quantidade de informação à ser atualizada na sincronização inicial.'

export const Mensagem = {
  async alerta(mensagem: string): Promise<void> {
    const corpo = Texto.convertQuebraLinhaToHtml(mensagem)
    await dialogos.abre({ titulo: 'Atenção', corpo, botoes: [{ texto: 'OK' }] })
  },

  async informacao(mensagem: string): Promise<void> {
    await dialogos.abre({ titulo: 'Informação', corpo: mensagem, botoes: [{ texto: 'OK' }] })
  },

  alertaSemInternet(): Promise<void> {
    return Mensagem.alerta(SEM_INTERNET)
  },

  /** True for "Sim", false for "Não", no value when closed without an answer: callers take that as "Não". */
  async confirmacao(mensagem: string): Promise<boolean | undefined> {
    const botoes = [
      { texto: 'Não', valor: false },
      { texto: 'Sim', valor: true },
    ]
    return (await dialogos.abre({ titulo: 'Confirmação', corpo: mensagem, botoes })) as boolean | undefined
  },

  confirmacaoWifi(): Promise<boolean | undefined> {
    return Mensagem.confirmacao(paragrafos(WIFI, 'Deseja sincronizar agora?'))
  },
}

/** A justified paragraph, an empty line and the question on its own. */
export function paragrafos(texto: string, pergunta: string): string {
  return `${justificado(texto)}<br/><p>${pergunta}</p>`
}

export function justificado(texto: string): string {
  return `<p style="text-align: justify">${texto}</p>`
}
