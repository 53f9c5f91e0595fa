import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { abreApp, criaPerfil, responde, tela, voltar } from './app'

let app: Awaited<ReturnType<typeof abreApp>>
beforeAll(async () => {
  app = await abreApp({ clientes: 10, produtos: 900 })
})
afterAll(() => app.encerra())

it('a new representative finds a product and its prices, and comes back to his place, with and without the server', async () => {
  const { page } = app
  await criaPerfil(page)
  await responde(page, 'Sim', 'ainda não realizou a sincronização inicial')
  await responde(page, 'Sim', 'É recomendável utilizar a conexão Wi-Fi')
  await responde(page, 'OK', 'Sincronização realizada com sucesso!')

  const comServidor = await mostraProduto(page)
  expect(comServidor.precos).toContain('Tabela Padrão')
  await app.fecha()
  expect(await mostraProduto(page)).toEqual(comServidor)
  expect(app.erros).toEqual([])
})

/** From the home screen to a product's price lists and back; gives what the customer got to see. */
async function mostraProduto(page: Page) {
  const linhas = tela(page).locator('.vorn-list-linha')
  await tela(page).getByText('Produtos', { exact: true }).click()
  await tela(page).getByText('Listagem Produtos').click()
  await tela(page).getByText('Camisetas').click()
  await tela(page).getByText('Miúdo').click()

  await tela(page).getByPlaceholder('Pesquisar').fill('infantil gola')
  await linhas.first().filter({ hasText: 'Gola' }).waitFor()
  const produto = linhas.nth(7)
  const descricao = await produto.locator('h2').innerText()
  await produto.scrollIntoViewIfNeeded()
  const altura = (await produto.boundingBox())?.y

  await produto.click()
  await tela(page).getByText('Detalhamento').waitFor()
  await tela(page).getByText(descricao).waitFor()
  await tela(page).getByLabel('Menu de opções').click()
  await responde(page, 'Listas de Preço')
  await linhas.first().waitFor()
  const precos = (await linhas.allInnerTexts()).join('\n')

  await voltar(page)
  await tela(page).getByText('Detalhamento').waitFor()
  await voltar(page)
  await tela(page).getByPlaceholder('Pesquisar').waitFor()
  expect(await tela(page).getByPlaceholder('Pesquisar').inputValue()).toBe('infantil gola')
  expect((await linhas.filter({ hasText: descricao }).boundingBox())?.y).toBe(altura)

  for (const titulo of ['Marcas', 'Grupos']) {
    await voltar(page)
    await tela(page).getByText(titulo, { exact: true }).waitFor()
  }
  await voltar(page)
  await tela(page).getByText('Sincronizar').waitFor()
  return { descricao, precos }
}
