/** A browser that keeps its data on disk, so that it can be killed and opened again. */
import { type BrowserContext, chromium } from 'playwright-core'
import { chromium as caminhoChromium } from '../../scripts/chromium.mjs'
import { TELA_TELEFONE } from './app'

export const abreNavegadorGuardado = (pasta: string): Promise<BrowserContext> =>
  chromium.launchPersistentContext(pasta, {
    ...TELA_TELEFONE,
    reducedMotion: 'reduce',
    executablePath: caminhoChromium(),
    // Profiles stand in the local storage, which a browser writes up to a minute late. A phone writes them at once.
    args: ['--enable-aggressive-domstorage-flushing'],
  })

/** Ends every process of the browser without a word to it, as a flat battery would. */
export async function mata(contexto: BrowserContext): Promise<void> {
  const sessao = await contexto.browser()?.newBrowserCDPSession()
  if (!sessao) throw new Error('O navegador não responde')
  const { processInfo } = await sessao.send('SystemInfo.getProcessInfo')
  const fim = contexto.waitForEvent('close')
  for (const { id } of processInfo) {
    try {
      process.kill(id, 'SIGKILL')
    } catch {
      // It has gone with its parent.
    }
  }
  await fim
}
