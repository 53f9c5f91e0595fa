import { afterAll, beforeAll, expect, it } from 'vitest'
import { abreApp, entra, responde, tela, voltar } from './app'
import { abreRelatorio, consulta } from './telas/consulta'
import { listaPedidos } from './telas/pedidos'

let app: Awaited<ReturnType<typeof abreApp>>
beforeAll(async () => {
  app = await abreApp({ clientes: 25, produtos: 100 })
  await entra(app.page)
})
afterAll(() => app.encerra())

/** An order of the customer who gives no trouble. */
const PRIMEIRO = 'Pedido 1 ·'

it('reads the direct orders and their items', async () => {
  const { page } = app
  const diretos = consulta(page)
  await abreRelatorio(page, 'Pedidos Diretos')
  await diretos.abre()
  await diretos.aguarda('Itens Pedidos Diretos')
  await diretos.linhas.first().waitFor()
  await voltar(page)
  await diretos.aguarda('Pedidos Diretos')
  await voltar(page)
})

it('follows a sent order into the ERP, copies it twice, and sends only the copy that was marked', async () => {
  const { page } = app
  const [lista, outra] = [listaPedidos(page), consulta(page)]
  await lista.entra()
  await outra.aguardaVazia()
  await lista.aba('TODOS OS PEDIDOS')
  await outra.pesquisa('Parcialmente faturado')
  await expect.poll(() => lista.linhas.filter({ hasNotText: 'Parcialmente faturado' }).count()).toBe(0)
  await lista.acao('Informações')
  await outra.aguarda('Informações')
  await tela(page).locator('.vorn-list-item-expressao').first().click()
  await page.locator('.tela[data-estado$="pedido-manutencao.item-detalhe"]:not([inert])').waitFor()
  await voltar(page)
  await tela(page)
    .getByRole('button', { name: /Pedido \d+ ERP/, expanded: true })
    .click()
  await tela(page)
    .getByRole('button', { name: /Nota Fiscal/ })
    .click()
  await tela(page).locator('.vorn-list-item-expressao').first().click()
  await page.locator('.tela[data-estado$="item-nota-fiscal-detalhe"]:not([inert])').waitFor()
  await voltar(page)
  await tela(page)
    .getByRole('button', { name: /Nota Fiscal/, expanded: true })
    .waitFor()
  await voltar(page)

  await lista.aguarda('TODOS OS PEDIDOS')
  await outra.pesquisa(PRIMEIRO)
  await lista.duplica(PRIMEIRO)
  await lista.aba('PENDENTES')
  await lista.duplica()
  await expect.poll(() => lista.linhas.count()).toBe(2)
  const fica = await lista.linhas.last().innerText()
  await lista.marca()
  await outra.aguarda('Sincronizar')
  await lista.sincronizaMarcados()
  await responde(page, 'OK', 'Sincronização realizada com sucesso!')
  await expect.poll(() => lista.linhas.allInnerTexts()).toEqual([fica])
  await outra.aguarda('Pedidos')

  await lista.aba('TODOS OS PEDIDOS')
  await lista.opcao('Estatísticas')
  await expect.poll(() => tela(page).locator('canvas[width]').count()).toBe(2)
  await tela(page).getByText('Voltar').click()
  await lista.aguarda('PENDENTES')
  await voltar(page)
  await tela(page).getByText('Relatórios', { exact: true }).waitFor()
  expect(app.erros).toEqual([])
})

it("the second tap of a double tap on a row's menu chooses nothing: one entry e-mails the customer unasked", async () => {
  const { page } = app
  const lista = listaPedidos(page)
  await lista.entra()
  await lista.aba('TODOS OS PEDIDOS')
  // Time stands still a quarter of a second after the first tap, however busy the machine is.
  const abreMenu = async (botao: HTMLElement) => {
    botao.click()
    await new Promise(requestAnimationFrame)
    for (const animacao of document.querySelector('.dialogo.folha')?.getAnimations({ subtree: true }) ?? []) {
      if (!(animacao instanceof CSSAnimation)) continue
      animacao.pause()
      animacao.currentTime = 250
    }
    return !!document.querySelector('.dialogo.folha')
  }
  // The first rows are replaced when all have been read.
  await expect.poll(() => lista.linha().getByLabel('Opções do pedido').evaluate(abreMenu)).toBe(true)
  const entrada = page.getByRole('button', { name: 'Enviar E-mail' })
  await expect.poll(() => page.locator('.dialogo-enter-active').count()).toBe(0)
  await entrada.tap({ force: true })
  expect(await page.locator('.dialogo.folha:not(.dialogo-leave-active)').count()).toBe(1)
})
