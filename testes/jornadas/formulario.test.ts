import type { Page } from 'playwright-core'
import { afterAll, beforeAll, describe, expect, it } from 'vitest'
import { abrePaginaTeste } from '../ferramentas/pagina'
import { abreApp, responde, tela } from './app'

const nomeFocado = (page: Page) => page.evaluate(() => document.activeElement?.getAttribute('name'))
const mensagem = (page: Page) => page.locator('.dialogo-corpo').last().textContent()
const confirma = (page: Page) => tela(page).getByLabel('Confirmar').click()

describe('the profile form', () => {
  let app: Awaited<ReturnType<typeof abreApp>>
  beforeAll(async () => {
    app = await abreApp()
  })
  afterAll(() => app.encerra())

  it('names the first field that is missing, leads there, and submits once all are filled', async () => {
    const { page } = app
    await page.getByText('Criar Perfil').click()
    await tela(page).getByLabel('Nome').fill('Ana')
    await confirma(page)
    expect(await mensagem(page)).toBe('Campo "Usuário" não informado')
    await responde(page, 'OK')
    await expect.poll(() => nomeFocado(page)).toBe('usuario')
    for (const campo of ['Usuário', 'Senha', 'Contexto']) await tela(page).getByLabel(campo).fill('ana')
    await confirma(page)
    expect(await mensagem(page)).toBe('Deseja salvar o perfil?')
    expect(app.erros).toEqual([])
  })
})

describe('a form with every kind of field', () => {
  let teste: Awaited<ReturnType<typeof abrePaginaTeste>>
  beforeAll(async () => {
    teste = await abrePaginaTeste('testes/amostra/formulario.html')
    await teste.page.setViewportSize({ width: 360, height: 740 })
  })
  afterAll(() => teste.encerra())

  async function abre(modo = '') {
    const { page } = teste
    await page.goto(`${page.url().split('#')[0]}${modo}`)
    await page.reload()
    await page.locator('form').waitFor()
    return page
  }
  const registro = (page: Page) => page.evaluate(() => (globalThis as unknown as { registro: object }).registro)

  it('leaves a price as it was until the user types one, which is then rounded and worked on', async () => {
    const page = await abre()
    const preco = page.locator('input[name=preco]')
    await preco.focus()
    await preco.blur()
    expect(await preco.inputValue()).toBe('12,35')
    expect(await registro(page)).toMatchObject({ preco: 12.3456 })

    await preco.fill('')
    await preco.pressSequentially('2.506')
    await preco.blur()
    expect(await preco.inputValue()).toBe('2,51')
    expect(await registro(page)).toMatchObject({ preco: 2.51, endereco: { cep: '01310100' } })
    expect(await page.locator('output[name=valorTotalLiquido]').textContent()).toContain('7,53')
  })

  it('finds one of thousands of options, changes nothing when the list is left, and sends what is complete', async () => {
    const page = await abre()
    const cidade = page.getByRole('button', { name: 'Cidade' }).first()
    await cidade.click()
    await page.getByPlaceholder('Pesquisar').fill('cidade 1234')
    await page.getByText('Cidade 1234', { exact: true }).click()
    await cidade.getByText('Cidade 1234').waitFor()
    await cidade.click()
    await page.getByText('Voltar').last().click()
    await page.locator('.dialogo').waitFor({ state: 'detached' })
    expect(await registro(page)).toMatchObject({ cidade: 'Cidade 1234' })

    const transportador = page.getByLabel('Transportador')
    await transportador.selectOption('Expresso Serra')
    expect(await transportador.locator('option').allTextContents()).toEqual([
      'Selecione uma opção',
      'aérea Norte',
      'Expresso Serra',
      'Rodoviário Sul',
    ])
    expect(await registro(page)).toMatchObject({ idTransportador: 2 })
    // The screen takes this one back.
    await transportador.selectOption('Rodoviário Sul')
    expect(await transportador.inputValue()).toBe('')

    // Of the locked fields one is empty: nobody could fill it.
    await page.locator('input[name=contato]').fill('Ana')
    await confirma(page)
    expect(await mensagem(page)).toBe('Enviado')
  })

  it('goes on from field to field with the phone keyboard and submits after the last one', async () => {
    const page = await abre('#telefone')
    await page.locator('input[name=razaoSocial]').press('Enter')
    expect(await nomeFocado(page)).toBe('contato')
    await page.locator('.vorn-item-desconto input').last().press('Enter')
    expect(await mensagem(page)).toBe('Campo "Contato" não informado')
  })

  it('can only be read where the screen only consults', async () => {
    const page = await abre('#consultar')
    const editaveis = 'input:not([type=hidden]), select:enabled, textarea:not([readonly]), .vorn-campo:enabled'
    expect(await page.locator('.vorn-form > .vorn-campo').count()).toBeGreaterThan(10)
    expect(await page.locator('.vorn-form > .vorn-campo, .vorn-combo-browser').locator(editaveis).count()).toBe(0)
    expect(await page.getByLabel('Confirmar').count()).toBe(0)
  })
})
