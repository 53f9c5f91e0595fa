import { Screenshot } from '@/base/aparelho/Screenshot'
import { Log } from '@/base/log/Log'
import { Sessao } from '@/base/sessao/Sessao'
import { CONFIG } from '@/config'
import { email } from '@/plataforma/email'

/** Opens the phone's e-mail with the profile's logs and the screenshots, addressed to support. */
export const HomeMenuInformacoes = {
  async enviaLog(): Promise<void> {
    const semLista = () => []
    const [logs, telas] = await Promise.all([Log.getLogs().catch(semLista), Screenshot.getScreenshot().catch(semLista)])
    const mensagem = {
      para: [CONFIG.suporteEmail].filter(Boolean),
      copia: CONFIG.suporteCopias,
      anexos: [...logs, ...telas].map(({ file }) => file),
      assunto: 'Logs de inconsistências Mobile',
      corpo: `Contexto: ${Sessao.perfil?.contexto ?? ''}<br/>Perfil:${Sessao.perfil?.usuario ?? ''}`,
    }
    await email.escreve(mensagem).catch(Log.error)
  },
}
