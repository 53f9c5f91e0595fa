/** An order's item list, the form of one item, and the pop-ups of grid and scanner. */
import type { Page } from 'playwright-core'
import { responde } from '../app'
import { naTela, semEspacoFixo } from './capa'

export function listaItens(page: Page) {
  const lista = naTela(page, 'item')
  const linhas = lista.locator('.vorn-list-linha')
  /** The first item, or the first with this text. */
  const linha = (texto?: string | RegExp) => linhas.filter({ hasText: texto }).first()
  return {
    linhas,
    linha,
    /** As the screen words it: "1 item comprado Total: R$ 540,00". */
    resumo: async () => semEspacoFixo(await lista.locator('.barra-totais').innerText()),
    adiciona: () => lista.getByLabel('Adicionar', { exact: true }).click(),
    abre: (texto?: string | RegExp) => linha(texto).locator('h2').click(),
    /** One of the entries behind the row. */
    async opcao(entrada: string, texto?: string | RegExp) {
      await linha(texto).getByLabel('Opções do item').click()
      await responde(page, entrada)
    },
    confirma: () => lista.getByLabel('Confirmar').click(),
  }
}

/** Fields go by their names in the layout. */
export function formularioItem(page: Page) {
  const formulario = naTela(page, 'item-detalhe')
  const campo = (nome: string) => formulario.locator(`[name="${nome}"]`)
  return {
    campo,
    valor: async (nome: string) => semEspacoFixo(await campo(nome).evaluate((lido: HTMLInputElement) => lido.value)),
    /** Key by key, over what the field holds; the field is not left. */
    async digita(nome: string, texto: string) {
      await campo(nome).selectText()
      await campo(nome).pressSequentially(texto)
    },
    /** The button beside a field. */
    acao: (nome: string) => campo(nome).locator('~ .vorn-acao').click(),
    confirma: () => formulario.getByLabel('Confirmar').click(),
  }
}

/** The size grid, or with "Caixas" for a size the open closed grid. */
export function popupGrade(page: Page) {
  const popup = page.locator('.popup-vorn-grade')
  return {
    abreCaixa: (nome: string | RegExp) => popup.getByRole('button', { name: nome }).first().click(),
    /** The first size, unless one is named. */
    adiciona: (tamanho = '') => popup.getByLabel(`Aumentar ${tamanho}`).first().click(),
    digita: (tamanho: string, quantidade: string) => popup.getByLabel(tamanho, { exact: true }).fill(quantidade),
    confirma: () => responde(page, 'Ok', 'Grade'),
  }
}

export async function escolheQuantidadeScanner(page: Page, quantidade: string) {
  await page.getByRole('radio', { name: quantidade, exact: true }).click()
  await responde(page, 'Ok', 'Quantidade Scanner')
}
