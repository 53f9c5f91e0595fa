/** The product browser of an order, with the groups before it and its combination window. */
import type { Locator, Page } from 'playwright-core'
import { responde, tela } from '../app'
import { naTela, semEspacoFixo } from './capa'

export function browserProdutos(page: Page) {
  const browser = naTela(page, 'produto-browser-item-detalhe')
  const produtos = browser.locator('.produto[aria-busy=false]:not([inert] *)')
  /** The first product with its price, or the one with this id or text. */
  const linha = (qual?: number | string | RegExp) =>
    typeof qual === 'number'
      ? produtos.and(page.locator(`[data-produto="${qual}"]`))
      : produtos.filter({ hasText: qual }).first()
  const aguarda = async () => {
    await linha().waitFor()
    await page.locator('.espera').waitFor({ state: 'detached' })
  }

  /** The controls of one row. */
  const controles = (alvo: Locator) => {
    const botao = (nome: string) => alvo.getByLabel(nome, { exact: true })
    return {
      alvo,
      botao,
      mais: () => botao('Aumentar').click(),
      menos: () => botao('Diminuir').click(),
      quantidade: async () => semEspacoFixo(await botao('Quantidade').innerText()),
      preco: async () => semEspacoFixo(await botao('Preço').innerText()),
      async digita(quantidade: string) {
        await botao('Quantidade').click()
        await page.locator('.vorn-popup input:focus').pressSequentially(quantidade)
        await responde(page, 'Ok', 'Informe a quantidade do item!')
      },
    }
  }

  return {
    produtos,
    aguarda,
    /** The first rows come before the others; the scroll bar tells when more than so many are there. */
    aguardaTodos: (minimo: number) =>
      page.waitForFunction((linhas) => Number(document.querySelector('#rangeScroll')?.ariaValueMax) > linhas, minimo),
    produto: (qual?: number | string | RegExp) => controles(linha(qual)),
    /** In the combination window, by its place from 0. */
    combinacao: (posicao: number) => controles(page.locator('.combinacoes .produto').nth(posicao)),
    /** As the bar words it: "2 itens selecionados Mercadorias: R$ 20,00". */
    selecao: async () => semEspacoFixo(await browser.locator('.barra-totais').innerText()),

    /** From the grouping screen, past its groups: the first rows, and the search for all others. */
    async navegacaoRapida() {
      await naTela(page, 'produto-browser-item').getByLabel('Navegação rápida').click()
      await aguarda()
    },
    /** From the grouping screen, through the groups with these names. */
    async grupos(...nomes: string[]) {
      for (const nome of nomes) await tela(page).getByText(nome, { exact: true }).click()
      await aguarda()
    },

    pesquisa: (texto: string) => browser.getByPlaceholder('Pesquisar').fill(texto),

    async exibe(modo: 'Lista' | 'Carrosel' | 'Galeria') {
      await browser.getByLabel('Refinar Pesquisa').click()
      await browser.getByLabel(modo, { exact: true }).click()
      await browser.getByText('Aplicar').click()
      await browser.locator('.vorn-list-sidebar').waitFor({ state: 'detached' })
      await aguarda()
    },

    /** The long press that opens the product's detail. */
    async consulta(qual: number | string | RegExp) {
      await linha(qual).locator('h2').hover()
      await page.mouse.down()
      await tela(page).getByText('Detalhamento').waitFor()
      await page.mouse.up()
    },

    /** Ends on the item list, unless an item is refused. */
    confirma: () => browser.getByLabel('Confirmar').click(),
  }
}
