import { expect, it, onTestFinished } from 'vitest'
import { abreApp, entra, responde } from './app'
import { capaPedido, escolhaCliente } from './telas/capa'
import { listaPedidos } from './telas/pedidos'
import { browserProdutos } from './telas/produtos'

/** By the piece; by the metre, with two decimals. */
const [BOLSA, ELASTICO] = [13, 76]

it('the single quantity field counts pieces by the thousand, guesses no metres, and the row shows what will be ordered', async () => {
  const outrosTipos = ['Troca', 'Bonificacao', 'Consignacao', 'Comodato', 'Feira']
  const configuracoes = {
    ...Object.fromEntries(outrosTipos.map((tipo) => [`config.tipoTransacao${tipo}`, '2'])),
    'config.sistema.mobile.modoBuscaProdutos': '2',
  }
  const { page, encerra } = await abreApp({ clientes: 3, produtos: ELASTICO, configuracoes })
  onTestFinished(encerra)
  const browser = browserProdutos(page)
  await entra(page)
  await listaPedidos(page).entra()
  await listaPedidos(page).novo()
  await escolhaCliente(page).escolhe()
  await capaPedido(page).abre('ITENS')
  await browser.aguarda()

  await browser.pesquisa('bolsa')
  const bolsa = browser.produto(BOLSA)
  for (const [teclas, quantidade, mercadorias] of [
    ['1.250', '1.250', 'R$ 57.387,50'],
    ['2,5', '2,500', 'R$ 124,75'],
  ] as const) {
    await bolsa.digita(teclas)
    await expect.poll(browser.selecao).toContain(mercadorias)
    expect(await bolsa.quantidade()).toBe(quantidade)
    await page.locator('.vorn-popup').waitFor({ state: 'detached' })
  }

  await browser.pesquisa('elástico')
  await browser.produto(ELASTICO).digita('1.200')
  await responde(page, 'OK', 'Para o campo "Quantidade" somente é permitido valores numéricos')
})
