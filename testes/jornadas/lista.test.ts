import type { Locator, Page } from 'playwright-core'
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest'
import { abrePaginaTeste } from '../ferramentas/pagina'
import { responde, tela, voltar } from './app'

let teste: Awaited<ReturnType<typeof abrePaginaTeste>>
let page: Page
beforeAll(async () => {
  teste = await abrePaginaTeste('testes/amostra/lista.html')
  page = teste.page
  await page.setViewportSize({ width: 360, height: 740 })
})
afterAll(() => teste.encerra())
beforeEach(() => page.reload())

const linhas = () => tela(page).locator('.vorn-list-linha')
const abre = (titulo: string) => tela(page).getByText(titulo).click()
const mensagem = () => page.locator('.dialogo-corpo').last().textContent()

async function arrasta(elemento: Locator, distancia: number) {
  await elemento.hover()
  const { x = 0, y = 0, width = 0, height = 0 } = (await elemento.boundingBox()) ?? {}
  await page.mouse.down()
  for (let passo = 1; passo <= 5; passo++) {
    await page.mouse.move(x + width / 2, y + height / 2 + (distancia * passo) / 5)
    // Gestures look at the finger once a frame and miss what it did in between.
    await page.evaluate(() => new Promise(requestAnimationFrame))
  }
  await page.mouse.up()
}

it('draws only the rows in sight of 20,000, and their markers where the user comes to rest', async () => {
  await abre('Lista longa')
  const marcador = tela(page).getByLabel('Em falta').first()
  await marcador.waitFor()
  // A hard fling, in the page's own time: long enough for a marker, too short for a look.
  const vistas = await tela(page)
    .locator('ion-content')
    .evaluate(async (conteudo: HTMLIonContentElement) => {
      const rolavel = await conteudo.getScrollElement()
      const conta = (seletor: string) => conteudo.querySelectorAll(seletor).length
      const contagens: { linhas: number; marcadores: number }[] = []
      for (let volta = 0; volta < 8; volta++) {
        rolavel.scrollTop += 1500
        await new Promise((resolve) => setTimeout(resolve, 200))
        contagens.push({ linhas: conta('.vorn-list-linha'), marcadores: conta('[aria-label="Em falta"]') })
      }
      return contagens
    })
  const quantas = vistas.map(({ linhas }) => linhas)
  expect(Math.max(...quantas)).toBeLessThan(30)
  expect(Math.min(...quantas)).toBeGreaterThan(5)
  expect(vistas.at(-1)?.marcadores).toBe(0)
  await marcador.waitFor()

  await tela(page).getByLabel('Menu de opções').click()
  await responde(page, 'Rolar Fim')
  await linhas().filter({ hasText: 'nº 20000' }).waitFor()
  await tela(page).getByLabel('Mostrar pesquisa').click()
  await expect.poll(() => page.evaluate(() => document.activeElement?.getAttribute('placeholder'))).toBe('Pesquisar')
  await page.keyboard.type('Ref. 1000-0 ')
  await linhas().nth(1).waitFor({ state: 'detached' })
  expect(await linhas().innerText()).toContain('nº 1')
})

it('tells a tap, a long press and the button behind a row apart', async () => {
  await abre('Lista longa')
  const linha = linhas().filter({ hasText: 'nº 3' }).first()
  await linha.click()
  expect(await mensagem()).toBe('Toque: Sapato de couro nº 3')
  await responde(page, 'OK')
  await linha.click({ delay: 700 })
  expect(await mensagem()).toBe('Toque longo: Sapato de couro nº 3')
  await responde(page, 'OK')
  await linha.getByLabel('Opções').click()
  expect(await mensagem()).toBe('Opções: Sapato de couro nº 3')
  await responde(page, 'OK')
  await page.locator('.dialogo').waitFor({ state: 'detached' })
})

it('takes a tap as soon as the list is in its place, but nothing from the finger that stops it', async () => {
  await abre('Lista longa')
  // The screen takes no touch while it comes in.
  await linhas().first().click({ trial: true })
  const dedo = await page.context().newCDPSession(page)
  /** In seconds. The finger moves at the times given, however late a busy machine gets to it. */
  const toca = async (duracao: number, rolando = false) => {
    const inicio = await tela(page)
      .locator('ion-content')
      .evaluate(async (conteudo: HTMLIonContentElement, rolando) => {
        const rolavel = await conteudo.getScrollElement()
        const rolou = new Promise((resolve) => rolavel.addEventListener('scroll', resolve, { once: true }))
        rolavel.scrollTop += 1500
        await rolou
        if (rolando) {
          rolavel.scrollTop += 20
          rolavel.dispatchEvent(new Event('scroll'))
        }
        return (performance.timeOrigin + performance.now()) / 1000
      }, rolando)
    const touchPoints = [{ x: 150, y: 400 }]
    await dedo.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints, timestamp: inicio })
    await page.waitForTimeout(duracao * 1000)
    await dedo.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp: inicio + duracao })
  }
  await toca(0)
  expect(await mensagem()).toContain('Toque: ')
  await responde(page, 'OK')
  await page.locator('.dialogo').waitFor({ state: 'detached' })
  for (const duracao of [0, 0.7]) {
    await toca(duracao, true)
    expect(await page.locator('.dialogo').count()).toBe(0)
  }
})

it('keeps typing in the same record when rows move, and takes no tap on a control for one on its row', async () => {
  await abre('Quantidades')
  const quantidades = () => page.evaluate('lista.linhas.map((linha) => linha.quantidade)')
  await tela(page).getByText('Mais').last().click()
  await tela(page).getByLabel('Cinto').click()
  await page.keyboard.type('1')
  await page.evaluate('lista.pesquisa = "to "')
  await linhas().nth(2).waitFor({ state: 'detached' })
  await page.keyboard.type('2')
  expect(await quantidades()).toEqual([0, 12, 1])

  await page.evaluate('Loading.exibeLoading("Aguarde")')
  await page.keyboard.type('3')
  await page.keyboard.press('Tab')
  await page.keyboard.press('Enter')
  expect(await quantidades()).toEqual([0, 12, 1])
  expect(await page.locator('.dialogo').count()).toBe(0)
})

it('loses only the screen or dialog that could not be drawn', async () => {
  const registros: string[] = []
  page.on('console', (registro) => registros.push(registro.text()))
  await abre('Com falha')
  await tela(page).getByText('Tentar novamente').click()
  await tela(page).getByText('Voltar').last().click()
  expect(registros.join()).toContain('toFixed')

  for (const [dialogo, texto] of [
    ['{ componente: AmostraFalha, forma: "tela" }', 'Não foi possível exibir esta janela.'],
    ['{ corpo: "<b>".repeat(2000) + "Fundo", botoes: [{ texto: "OK" }] }', 'Fundo'],
    ['{ corpo: ["Sem saldo"], botoes: [{ texto: "OK" }] }', 'Sem saldo'],
  ]) {
    await page.evaluate(`void dialogos.abre(${dialogo})`)
    await responde(page, 'OK', texto)
  }
  await abre('Lista longa')
  await linhas().first().waitFor()
})

it('sorts by the handles of its panel, and reads the rows again when it is pulled', async () => {
  await abre('Lista longa')
  await linhas().first().waitFor()
  await tela(page).getByLabel('Menu de opções').click()
  await responde(page, 'Ordenação')
  const ordens = tela(page).locator('.vorn-list-ordem ion-reorder')
  await arrasta(ordens.nth(2), -120)
  await expect.poll(() => tela(page).locator('.vorn-list-ordem span').first().innerText()).toBe('Preço')
  await expect.poll(() => linhas().first().innerText()).toContain('nº 9974')

  await voltar(page)
  await abre('Ferramentas')
  await tela(page).getByPlaceholder('Pesquisar').last().fill('erro')
  // What was searched for is kept for another time.
  await page.waitForFunction(() => Object.values(localStorage).some((valor) => valor.includes('"erro"')))
  await arrasta(linhas().first(), 200)
  await expect.poll(mensagem).toBe('Não foi possível recarregar dados! O banco de dados não respondeu.')
  await responde(page, 'OK')
})

it('repeats an earlier search with its columns; history and field chooser are never open together', async () => {
  await abre('Ferramentas')
  const campo = tela(page).getByPlaceholder('Pesquisar').last()
  const historico = tela(page).getByLabel('Últimas pesquisas')
  const campos = tela(page).getByLabel('Campos da pesquisa')
  await campo.focus()
  // Phone keyboards hand a word over only when it is complete.
  const teclado = await page.context().newCDPSession(page)
  await teclado.send('Input.imeSetComposition', { text: 'bolsa', selectionStart: 5, selectionEnd: 5 })
  await expect.poll(() => linhas().first().innerText()).toContain('Bolsa')
  await campo.fill('sapato')
  await expect.poll(() => linhas().first().innerText()).toContain('Sapato')

  await campos.click()
  await tela(page).getByText('Pesquisar em').waitFor()
  await historico.click()
  expect(await tela(page).getByText('Pesquisar em').count()).toBe(0)
  await campos.click()
  expect(await tela(page).locator('.vorn-list-suspenso').count()).toBe(1)
  await historico.click()
  await tela(page).getByRole('button', { name: 'bolsa' }).click()
  await expect.poll(() => linhas().first().innerText()).toContain('Bolsa')
  expect(await campo.inputValue()).toBe('bolsa')
})

it('keeps the choices of the period panel from the screen until they are applied', async () => {
  await abre('Ferramentas')
  const filtro = async () => JSON.parse(await tela(page).locator('output').innerText())
  await tela(page).getByLabel('Filtros').click()
  await tela(page).getByText('Período', { exact: true }).click()
  await page.locator('.dialogo').getByPlaceholder('Pesquisar').fill('semana')
  await expect.poll(() => page.locator('.dialogo .vorn-list-linha').count()).toBe(2)
  await page.locator('.dialogo').getByText('Semana Anterior').click()
  await page.locator('.dialogo').waitFor({ state: 'detached' })
  await tela(page).getByText('Selecione uma opção').click()
  await page.locator('.dialogo').getByText('Rui').click()
  expect(await filtro()).toEqual({ periodo: 3, representante: {} })
  await tela(page).getByText('Aplicar').click()
  await expect
    .poll(filtro)
    .toMatchObject({ periodo: 11, inicio: expect.any(String), representante: { representante: 2, descricao: 'Rui' } })

  await tela(page).getByLabel('Filtros').click()
  await tela(page).getByRole('button', { name: 'Representante Rui' }).click()
  await page.locator('.dialogo').getByText('Selecione uma opção').waitFor()
})

it('closes the side panel by its own button, by the back button and when it is applied', async () => {
  await abre('Ferramentas')
  const painel = tela(page).locator('aside')
  const funil = tela(page).getByRole('button', { name: 'Refinar Pesquisa' })
  for (const fecha of [() => funil.click(), () => voltar(page), () => painel.getByText('Aplicar').click()]) {
    await funil.click()
    await painel.getByText('Limpar Uso').click()
    await fecha()
    await painel.waitFor({ state: 'detached' })
  }
  await voltar(page)
  await tela(page).getByText('Lista longa').waitFor()
})
