/** The two tabs of the order list. */
import type { Page } from 'playwright-core'
import { abreModulo, responde, tela } from '../app'

export function listaPedidos(page: Page) {
  const linhas = tela(page).locator('.cartao-pedido')
  /** The newest order, or the newest with this text. */
  const linha = (texto?: string | RegExp) => linhas.filter({ hasText: texto }).first()
  const aguarda = (aba = 'PENDENTES') => tela(page).getByRole('tab', { name: aba, selected: true }).waitFor()
  /** Chooses an entry of a row's menu. */
  async function acao(entrada: string, texto?: string | RegExp) {
    await linha(texto).getByLabel('Opções do pedido').click()
    await responde(page, entrada)
  }
  return {
    linhas,
    linha,
    aguarda,
    /** From the home screen to the pending orders. */
    async entra() {
      await abreModulo(page, 'Pedidos')
      await aguarda()
    },
    async aba(nome: 'PENDENTES' | 'TODOS OS PEDIDOS') {
      await tela(page).getByRole('tab', { name: nome }).click()
      await aguarda(nome)
    },
    /** The transaction type counts where the company asks for one. */
    async novo(transacao = 'Venda') {
      await aguarda('')
      const botao = tela(page).getByLabel('Adicionar', { exact: true })
      const comMenu = (await botao.getAttribute('aria-expanded')) !== null
      await botao.click()
      if (comMenu) await tela(page).locator('.vorn-float-acao', { hasText: transacao }).click()
    },
    abre: (texto?: string | RegExp) => linha(texto).locator('h2').click(),
    /** As the card words it: "R$ 1.234,50". */
    total: async (texto?: string | RegExp) =>
      (await linha(texto).locator('footer b:visible').innerText()).replace(/\s/g, ' '),
    acao,
    /** In a browser the notice of the success is an alert. */
    async duplica(texto?: string | RegExp) {
      await acao('Duplicar', texto)
      await responde(page, 'Sim', 'Deseja duplicar o pedido?')
      await responde(page, 'OK', 'Pedido duplicado com sucesso!')
    },
    async opcao(entrada: string) {
      await tela(page).getByLabel('Menu de opções').click()
      await responde(page, entrada)
    },
    /** The long press that marks a first order. */
    async marca(texto?: string | RegExp) {
      await linha(texto).locator('h2').hover()
      await page.mouse.down()
      await linha(texto).getByText('Aguardando').waitFor()
      await page.mouse.up()
    },
    async sincronizaMarcados() {
      await tela(page).getByLabel('Sincronizar pedidos marcados').click()
      await responde(page, 'Sim', 'Deseja sincronizar os pedidos?')
    },
  }
}
