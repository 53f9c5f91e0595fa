/** The screens that only show: invoices, open titles, telemarketing and the reports. */
import type { Page } from 'playwright-core'
import { abreModulo, responde, tela } from '../app'

/** From the home screen, whether its group of reports is open or not. */
export async function abreRelatorio(page: Page, nome: string) {
  await tela(page).getByText('Relatórios', { exact: true }).waitFor()
  if (!(await tela(page).getByText(nome, { exact: true }).isVisible())) await abreModulo(page, 'Relatórios')
  await abreModulo(page, nome)
}

export function consulta(page: Page) {
  const linhas = tela(page).locator('.vorn-list-linha')
  return {
    linhas,
    aguarda: (titulo: string) => tela(page).getByRole('heading', { name: titulo, exact: true }).first().waitFor(),
    aguardaVazia: () => tela(page).getByText('Nenhum Registro Processado').waitFor(),
    /** The first row, or the first with this text. */
    abre: (texto?: string | RegExp) => linhas.filter({ hasText: texto }).first().click(),
    abreItensDaNota: () => tela(page).getByLabel('Itens da nota').click(),
    mesAnterior: () => tela(page).getByLabel('Mês anterior').click(),

    /** The figures under a heading, by their labels: `(await valores('Saldo Flexível'))['Saldo Atual']`. */
    async valores(titulo: string | RegExp): Promise<Record<string, number>> {
      const bloco = tela(page).locator('.vorn-bloco', { hasText: titulo }).first()
      await bloco.waitFor()
      const rotulos = await bloco.locator('dt').allInnerTexts()
      const textos = await bloco.locator('dd').allInnerTexts()
      const numeros = textos.map((texto) => Number(texto.replace(/[^\d,-]/g, '').replace(',', '.')))
      return Object.fromEntries(rotulos.map((rotulo, posicao) => [rotulo, numeros[posicao] as number]))
    },

    async pesquisa(texto: string) {
      await tela(page).getByLabel('Mostrar pesquisa').click()
      await tela(page).getByPlaceholder('Pesquisar').fill(texto)
    },
  }
}

export function painelPeriodo(page: Page) {
  const painel = tela(page).locator('.vorn-list-filtro-multiplo')
  return {
    periodo: () => painel.locator('strong').first().innerText(),
    async escolhe(periodo: string) {
      await painel.getByText('Período', { exact: true }).click()
      await page.locator('.dialogo .vorn-list-linha', { hasText: periodo }).click()
    },
    async escolheHoje(campo: 'Data Inicial' | 'Data Final') {
      await painel.getByText(campo).click()
      await responde(page, 'Ok')
    },
    aplica: () => painel.getByText('Aplicar').click(),
  }
}
