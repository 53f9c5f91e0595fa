import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { abrePaginaTeste } from '../ferramentas/pagina'
import type { PaginaMoldura } from '../moldura/pagina'
import { tela, voltar } from './app'

const INVASOR = '<img src="x" onerror="globalThis.invadido = true">'

let teste: Awaited<ReturnType<typeof abrePaginaTeste>>
let page: Page
beforeAll(async () => {
  teste = await abrePaginaTeste('testes/moldura/index.html')
  page = teste.page
  await page.setViewportSize({ width: 360, height: 740 })
  await page.evaluate(
    (nomes) => (globalThis as unknown as PaginaMoldura).moldura.gravaPerfis(nomes),
    [INVASOR, ...Array.from({ length: 24 }, (_, i) => `Loja ${i + 1}`)],
  )
})
afterAll(() => teste.encerra())

const login = () => tela(page).getByText('ENTRAR').waitFor()
const posicao = (topo?: number) =>
  tela(page)
    .locator('ion-content')
    .evaluate(async (conteudo: HTMLIonContentElement, novo) => {
      const rolavel = await conteudo.getScrollElement()
      if (novo) rolavel.scrollTop = novo
      return rolavel.scrollTop
    }, topo)

it('a screen left forwards is found as it was left, one left backwards is new', async () => {
  await login()
  await tela(page).getByLabel('Escolher perfil').click()
  await tela(page).getByLabel('Mostrar pesquisa').click()
  const pesquisa = tela(page).getByPlaceholder('Pesquisar')
  await pesquisa.fill('loja 1')
  await tela(page).getByText('Loja 2', { exact: true }).waitFor({ state: 'detached' })
  expect(await posicao(300)).toBe(300)

  const nome = tela(page).getByLabel('Nome')
  await tela(page).getByLabel('Criar Perfil').click()
  await nome.fill('Loja da Ana')
  await voltar(page)
  await pesquisa.waitFor()
  expect([await pesquisa.inputValue(), await posicao()]).toEqual(['loja 1', 300])

  await tela(page).getByLabel('Criar Perfil').click()
  expect(await nome.inputValue()).toBe('')
  await voltar(page)
  await pesquisa.waitFor()
  await voltar(page)
  await login()
  await tela(page).getByLabel('Escolher perfil').click()
  await tela(page).getByText('Loja 1', { exact: true }).waitFor()
  expect([await pesquisa.count(), await posicao()]).toEqual([0, 0])
})

it('outside text is shown as text in row, dialog and overlay; the back button closes the dialog and passes no overlay', async () => {
  const mostra = (onde: 'dialogo' | 'espera') =>
    page.evaluate(
      ([lugar, texto]) => {
        const { Loading, Mensagem } = (globalThis as unknown as PaginaMoldura).moldura
        if (lugar === 'espera') Loading.exibeLoading(texto)
        else void Mensagem.alerta(texto)
      },
      [onde, `Recusado:<br/>${INVASOR}`] as const,
    )
  await tela(page).getByRole('heading', { name: INVASOR }).waitFor()

  await mostra('dialogo')
  await page.locator('.dialogo', { hasText: INVASOR }).waitFor()
  await voltar(page)
  await page.locator('.dialogo').waitFor({ state: 'detached' })

  await mostra('espera')
  await page.locator('.espera', { hasText: INVASOR }).waitFor()
  await voltar(page)
  await page.evaluate(() => (globalThis as unknown as PaginaMoldura).moldura.Loading.apagaLoading())
  await page.locator('.espera').waitFor({ state: 'detached' })
  expect(await tela(page).getByText('Exibir Inativos').isVisible()).toBe(true)
  expect(await page.evaluate(() => 'invadido' in globalThis || !!document.querySelector('[onerror]'))).toBe(false)
})
