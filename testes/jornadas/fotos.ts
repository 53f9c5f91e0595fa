/** Pictures of the pages under test, in `testes/imagens/`. */
import { fileURLToPath } from 'node:url'
import type { Page } from 'playwright-core'

const abertas = new Set<Page>()

export function fotografaSeFalhar(page: Page): void {
  abertas.add(page)
  page.on('close', () => abertas.delete(page))
}

export function caminhoFoto(nome: string): string {
  const arquivo = `../imagens/${nome.replace(/\W+/g, '-').slice(0, 80)}.png`
  return fileURLToPath(new URL(arquivo, import.meta.url))
}

export async function fotografa(page: Page, nome: string): Promise<string> {
  const path = caminhoFoto(nome)
  await page.screenshot({ path, animations: 'disabled' })
  return path
}

/** Called when a journey has failed. */
export async function fotografaAbertas(nome: string): Promise<void> {
  for (const [indice, page] of [...abertas].entries()) {
    console.log(`Picture of the failure: ${await fotografa(page, `falha ${indice} ${nome}`).catch(String)}`)
  }
}
