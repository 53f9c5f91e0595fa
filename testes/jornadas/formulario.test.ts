import type { Locator, Page } from 'playwright-core'
import { afterAll, beforeAll, describe, expect, it } from 'vitest'
import { abrePaginaTeste } from '../ferramentas/pagina'
import { abreApp, responde, tela, voltar } from './app'

const nomeFocado = (page: Page) => page.evaluate(() => document.activeElement?.getAttribute('name'))
const mensagem = (page: Page) => page.locator('.dialogo-corpo').last().textContent()
const confirma = (page: Page) => tela(page).getByLabel('Confirmar').click()

describe('the profile form', () => {
  let app: Awaited<ReturnType<typeof abreApp>>
  beforeAll(async () => {
    app = await abreApp()
  })
  afterAll(() => app.encerra())

  it('keeps the field under edit in sight when the keyboard takes its room, and the place when it gives it back', async () => {
    const { page } = app
    await page.getByText('Criar Perfil').click()
    const campo = tela(page).getByLabel('Contexto')
    const fim = () => campo.evaluate((input) => input.getBoundingClientRect().bottom)
    await campo.click()
    await page.setViewportSize({ width: 360, height: 240 })
    await expect.poll(fim).toBeLessThan(240)

    await tela(page)
      .locator('ion-content')
      .evaluate((conteudo: HTMLIonContentElement) => conteudo.scrollToTop(0))
    const rolado = await fim()
    await page.setViewportSize({ width: 360, height: 280 })
    await page.evaluate(() => new Promise((pronto) => requestAnimationFrame(() => requestAnimationFrame(pronto))))
    expect(await fim()).toBe(rolado)
    await page.setViewportSize({ width: 360, height: 740 })
    await voltar(page)
  })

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
    await preco.pressSequentially('2,506')
    await preco.blur()
    expect(await preco.inputValue()).toBe('2,51')
    expect(await registro(page)).toMatchObject({ preco: 2.51, endereco: { cep: '01310100' } })
    expect(await page.locator('output[name=valorTotalLiquido]').textContent()).toContain('7,53')
  })

  async function digita(campo: Locator, teclas: string) {
    await campo.fill('')
    await campo.pressSequentially(teclas)
  }
  async function preencheObrigatorios(page: Page) {
    await page.evaluate('Object.assign(registro, { contato: "Ana", cidade: "Cidade 1" })')
  }
  const abrePopup = (page: Page) => page.getByRole('button', { name: 'Quantidade', exact: true }).click()

  it('reads points and commas as the user means them, key by key', async () => {
    const page = await abre()
    for (const [nome, teclas, texto, valor] of [
      ['preco', '1.250,00', '1250,00', 1250],
      ['preco', '1250.5', '1250,50', 1250.5],
      ['preco', '0,5', '0,50', 0.5],
      ['preco', ',5', '0,50', 0.5],
      ['preco', '1,', '1,00', 1],
      ['quantidade', '1.000', '1000', 1000],
      ['quantidade', '1.5', '2', 2],
      ['cnpjCpf', '012.345.678-90', '01234567890', '01234567890'],
    ] as const) {
      const campo = page.locator(`input[name=${nome}]`)
      await digita(campo, teclas)
      if (nome !== 'cnpjCpf') expect(await campo.inputValue()).toBe(teclas)
      await campo.blur()
      expect(await campo.inputValue()).toBe(texto)
      expect(await registro(page)).toMatchObject({ [nome]: valor })
    }
    await page.locator('input[name=cnpjCpf]').fill('01.222.333/0001-81')
    expect(await registro(page)).toMatchObject({ cnpjCpf: '01222333000181' })

    await preencheObrigatorios(page)
    await digita(page.locator('input[name=preco]'), '1,2,3')
    await confirma(page)
    expect(await mensagem(page)).toBe('Para o campo "Preço" somente é permitido valores numéricos')
    expect(await page.locator('input[aria-invalid]').getAttribute('name')).toBe('preco')
  })

  it('refuses a point that may group thousands, and keeps the former value behind a refused text', async () => {
    const page = await abre()
    await preencheObrigatorios(page)
    const preco = page.locator('input[name=preco]')
    await digita(preco, '1.250')
    await confirma(page)
    expect(await mensagem(page)).toBe('Para o campo "Preço" somente é permitido valores numéricos')
    await responde(page, 'OK')
    expect(await preco.inputValue()).toBe('1.250')
    expect(await registro(page)).toMatchObject({ preco: 12.3456, mudancas: 0 })

    await digita(preco, '1.250,00')
    await preco.blur()
    await digita(preco, '1.300,,00')
    expect(await page.evaluate('navegacao.vai("outra"), registro.preco')).toBe(1250)
  })

  it('holds only what was typed against the limits, not the surcharge that a price list brings', async () => {
    const page = await abre()
    await preencheObrigatorios(page)
    const preco = page.locator('input[name=preco]')
    await digita(preco, '-3')
    await confirma(page)
    await responde(page, 'OK', 'Campo "Preço" possui valor inferior ao mínimo 0')
    await page.evaluate('registro.preco = -2.5')
    await confirma(page)
    await responde(page, 'OK', 'Enviado')
    expect(await registro(page)).toMatchObject({ preco: -2.5 })
  })

  it('refuses a document with letters instead of taking its digits for another one, but knows the exemption', async () => {
    const page = await abre()
    await preencheObrigatorios(page)
    await page.evaluate('registro.inscEstadual = "ISENTO"')
    await page.locator('input[name=cnpjCpf]').fill('12.ABC.345/01DE-35')
    await confirma(page)
    expect(await mensagem(page)).toBe('Para o campo "CNPJ/CPF" somente é permitido valores numéricos')
    await responde(page, 'OK')
    await page.locator('input[name=cnpjCpf]').fill('')
    await confirma(page)
    await responde(page, 'OK', 'Enviado')
  })

  it('proceeds once, with the typed value final and worked on, also where a tap leaves the focus in the field', async () => {
    const page = await abre()
    await preencheObrigatorios(page)
    await digita(page.locator('input[name=preco]'), '2,506')
    await page.locator('.vorn-prosseguir').evaluate((botao: HTMLElement) => [botao.click(), botao.click()])
    expect(await mensagem(page)).toBe('Enviado após 1 mudanças')
    expect(await page.locator('.dialogo').count()).toBe(1)
    expect(await registro(page)).toMatchObject({ preco: 2.51 })
    await responde(page, 'OK')

    await digita(page.locator('input[name=preco]'), '3,456')
    expect(await page.evaluate('navegacao.vai("outra"), registro.preco')).toBe(3.46)
  })

  it('reports a date as soon as it is picked, and refuses half of one', async () => {
    const page = await abre()
    await preencheObrigatorios(page)
    const data = page.locator('input[name=dataEntrega]')
    await data.fill('2027-01-15')
    await expect.poll(() => registro(page)).toMatchObject({ mudancas: 1, dataEntrega: new Date(2027, 0, 15) })
    await data.press('Backspace')
    await confirma(page)
    expect(await mensagem(page)).toBe('Existe um erro na validação do formulário')
    expect(await registro(page)).toMatchObject({ dataEntrega: new Date(2027, 0, 15) })
    await responde(page, 'OK')
    await expect.poll(() => nomeFocado(page)).toBe('dataEntrega')
    for (const tecla of ['Backspace', 'Tab', 'Backspace', 'Tab', 'Backspace']) await page.keyboard.press(tecla)
    await data.blur()
    expect(await registro(page)).toMatchObject({ dataEntrega: undefined })
  })

  it('keeps a pop-up open until its values are accepted, with its buttons above the keyboard', async () => {
    const page = await abre()
    await abrePopup(page)
    const popup = page.getByRole('alertdialog', { name: 'Produto' })
    await expect.poll(() => nomeFocado(page)).toBe('preco')
    await page.setViewportSize({ width: 360, height: 320 })
    const ok = await popup.getByText('Ok').boundingBox()
    expect(Number(ok?.y) + Number(ok?.height)).toBeLessThan(320)

    await page.keyboard.type('6000')
    await responde(page, 'Ok')
    expect(await mensagem(page)).toBe('Campo "Preço" possui valor superior ao máximo 5000')
    await responde(page, 'OK')
    await expect.poll(() => nomeFocado(page)).toBe('preco')
    await digita(popup.getByLabel('Preço'), '13\n')
    await responde(page, 'OK', 'Preço recusado')
    await digita(popup.getByLabel('Preço'), '14,256\n')
    await popup.waitFor({ state: 'detached' })
    expect(await registro(page)).toMatchObject({ preco: 14.26 })
    await page.setViewportSize({ width: 360, height: 740 })
  })

  it('only shows the fields of a pop-up where its screen consults, and ends it with that screen', async () => {
    const page = await abre('#consultar')
    await abrePopup(page)
    await page.locator('.dialogo output[name=preco]').waitFor()
    await page.evaluate('navegacao.vai("outra")')
    await page.locator('.dialogo').waitFor({ state: 'detached' })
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
    expect(await mensagem(page)).toContain('Enviado')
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
