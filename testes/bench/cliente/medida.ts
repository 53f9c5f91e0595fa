/** How much longer a slow phone takes to show the first customers with their markers when there are 5,000, not 50. */
import type { Page } from 'playwright-core'
import { constroiApp, desacelera, melhoresTempos } from '../../ferramentas/medidas.ts'
import { abreApp, abreModulo, entra, tela, voltar } from '../../jornadas/app.ts'

export default async function mede(): Promise<Record<string, number>> {
  await constroiApp('cliente')
  const apps = [await abreApp({ clientes: 5000, produtos: 60 }), await abreApp({ clientes: 50, produtos: 60 })]
  for (const app of apps) {
    app.page.setDefaultTimeout(120_000)
    await entra(app.page)
    await desacelera(app)
  }
  const [grande, pequena] = await melhoresTempos(apps, abreLista)
  return { 'cliente.lista': grande / pequena, 'cliente.lista.ms': grande, 'cliente.pequena.ms': pequena }
}

/** Milliseconds from the tap on the home screen until a row with a marker has been painted. */
async function abreLista(page: Page): Promise<number> {
  await abreModulo(page, 'Clientes')
  const tempo = await tela(page)
    .getByText('Listagem Clientes')
    .evaluate(async (botao: HTMLElement) => {
      const inicio = performance.now()
      botao.click()
      do await new Promise(requestAnimationFrame)
      while (!document.querySelector('.vorn-list-linha .vorn-marcador')?.checkVisibility({ visibilityProperty: true }))
      await new Promise((resolve) => setTimeout(resolve))
      return performance.now() - inicio
    })
  // The rest of the list is still being read, and would slow the next turn.
  await page.waitForFunction(() => (document.querySelector('.vorn-list-linhas')?.clientHeight ?? 0) > 40 * 100)
  await voltar(page)
  await page.locator('.vorn-list-linhas').waitFor({ state: 'detached' })
  return tempo
}
