import { expect, it, onTestFinished } from 'vitest'
import { abreApp, entra } from './app'
import { capaPedido, escolhaCliente } from './telas/capa'
import { listaPedidos } from './telas/pedidos'
import { browserProdutos } from './telas/produtos'

const BOLSA = 13

it('the single quantity field counts whole pieces by the thousand, and the row shows what will be ordered', async () => {
  const outrosTipos = ['Troca', 'Bonificacao', 'Consignacao', 'Comodato', 'Feira']
  const configuracoes = {
    ...Object.fromEntries(outrosTipos.map((tipo) => [`config.tipoTransacao${tipo}`, '2'])),
    'config.sistema.mobile.modoBuscaProdutos': '2',
  }
  const { page, encerra } = await abreApp({ clientes: 3, produtos: BOLSA, configuracoes })
  onTestFinished(encerra)
  const browser = browserProdutos(page)
  await entra(page)
  await listaPedidos(page).entra()
  await listaPedidos(page).novo()
  await escolhaCliente(page).escolhe()
  await capaPedido(page).abre('ITENS')
  await browser.aguarda()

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
})
