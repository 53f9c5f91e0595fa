import { afterAll, beforeAll, expect, it } from 'vitest'
import { abreApp, entra, responde, tela, voltar } from './app'
import { capaPedido, escolhaCliente, semEspacoFixo } from './telas/capa'
import { listaItens, popupGrade } from './telas/itens'
import { listaPedidos } from './telas/pedidos'
import { browserProdutos } from './telas/produtos'

const [BOLSA, POCHETE, CALCA, SACOLA, COM_MINIMO, CAMISETA] = [13, 100, 3, 43, 21, 1]

let app: Awaited<ReturnType<typeof abreApp>>
beforeAll(async () => {
  const configuracoes = {
    'config.bloqueiaQuantidadeMinimaVenda': '2',
    'config.sistema.mobile.calculaTributacao': '2',
    'config.sistema.mobile.modoBuscaProdutos': '2',
    'config.sistema.mobile.quantidadeRegistrosNavegacaoRapida': '20000',
  }
  app = await abreApp({ clientes: 10, produtos: 20_000, configuracoes })
})
afterAll(() => app.encerra())

it('among 20,000 products, the order gets exactly what was chosen, or nothing', { timeout: 180_000 }, async () => {
  const { page } = app
  const browser = browserProdutos(page)
  page.setDefaultTimeout(90_000)
  await entra(page)
  page.setDefaultTimeout(45_000)
  await listaPedidos(page).entra()
  await listaPedidos(page).novo()
  await escolhaCliente(page).escolhe()
  await capaPedido(page).abre('ITENS')
  await browser.aguarda()
  const acha = async (referencia: string, idProduto: number) => {
    await browser.pesquisa(referencia)
    return browser.produto(idProduto)
  }

  await browser.aguardaTodos(10_000)
  await tela(page).getByRole('slider').hover()
  await page.mouse.down()
  await page.mouse.move(348, 740)
  await page.mouse.up()
  await browser.produto(/^Zíper/).alvo.waitFor()

  const bolsa = await acha('Bolsa Tiracolo Lisa Masculina', BOLSA)
  await bolsa.botao('Aumentar').evaluate((mais: HTMLElement) => {
    mais.click()
    mais.click()
    mais.closest('ion-content')?.scrollToBottom(0)
  })
  const pochete = await acha('BO1100', POCHETE)
  await pochete.digita('12')
  expect(await pochete.preco()).toBe('R$ 203,92')

  await (await acha('CA1003', CALCA)).botao('Grade').click()
  await popupGrade(page).adiciona()
  await popupGrade(page).adiciona()
  await popupGrade(page).confirma()

  await (await acha('BO1043', SACOLA)).botao('Combinação').click()
  await browser.combinacao(0).mais()
  await browser.combinacao(1).digita('3')
  await page.locator('.vorn-popup').waitFor({ state: 'detached' })
  await voltar(page)
  await browser.consulta(SACOLA)
  await voltar(page)
  expect(await browser.produto(SACOLA).quantidade()).toBe('4')

  await (await acha('CA1001', CAMISETA)).botao('Combinação').click()
  const { alvo } = browser.combinacao(0)
  await alvo.getByRole('button', { name: 'Grade' }).click()
  await responde(page, 'Cancelar', await alvo.locator('h2').innerText())
  await voltar(page)

  await browser.exibe('Carrosel')
  await tela(page).locator('.trilho').hover()
  await page.mouse.wheel(300, 0)
  await tela(page)
    .getByText(/^\s*2 de \d+/)
    .waitFor()
  expect(await tela(page).locator('.produto').count()).toBe(3)
  expect(await (await acha('BO1013', BOLSA)).quantidade()).toBe('2')
  await browser.exibe('Lista')

  await voltar(page)
  await responde(page, 'Não', 'estes itens serão perdidos')

  const abaixo = await acha('BE1021', COM_MINIMO)
  await abaixo.digita('1')
  await browser.confirma()
  await responde(page, 'OK', 'é inferior a quantidade mínima: 3')
  await abaixo.alvo.and(page.locator('.inconsistente')).waitFor()
  expect(await tela(page).getByPlaceholder('Pesquisar').inputValue()).toBe('')
  await abaixo.botao('Quantidade').click()
  await page.keyboard.press('Backspace')
  await responde(page, 'Ok')

  expect(await browser.selecao()).toBe('5 itens selecionados Mercadorias: R$ 3.386,24')
  await browser.confirma()
  await listaItens(page).linha().waitFor()
  expect(await listaItens(page).resumo()).toContain('5 itens')
  const itens = (await listaItens(page).linhas.allInnerTexts()).map(semEspacoFixo)
  expect(itens.map((texto) => /Ref\. (.*× R\$ \S+)/.exec(texto)?.[1])).toEqual([
    'BO1013 2 UN × R$ 49,90',
    'BO1100 12 UN × R$ 203,92',
    'CA1003 2 UN × R$ 99,90',
    'BO1043 · Azul-claro 1 UN × R$ 159,90',
    'BO1043 · Preto 3 UN × R$ 159,90',
  ])
  expect(app.erros).toEqual([])
})
