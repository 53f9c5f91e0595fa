import { expect, it, onTestFinished } from 'vitest'
import { abreApp, entra, responde } from './app'
import { capaPedido, escolhaCliente } from './telas/capa'
import { listaPedidos } from './telas/pedidos'
import { browserProdutos } from './telas/produtos'

const BOLSA = 13

it("the product's pop-up refuses what was mistyped, and passes the company's own percentage", async () => {
  const configuracoes = {
    'config.percentualDescontoItem': '5', // from list and term
    'config.sistema.mobile.localAceitacaoQuantidadeItem': '2',
    'config.sistema.mobile.modoBuscaProdutos': '2',
  }
  const { page, encerra } = await abreApp({ clientes: 3, produtos: BOLSA, configuracoes })
  onTestFinished(encerra)
  const browser = browserProdutos(page)
  await entra(page)
  await listaPedidos(page).entra()
  await listaPedidos(page).novo()
  await escolhaCliente(page).escolhe()
  await capaPedido(page).escolheAdicionais({ 'Condição de pagamento': '30/60/90/120 dias' })
  await capaPedido(page).abre('ITENS')
  await browser.aguarda()

  const popup = page.locator('.vorn-popup')
  const campo = (nome: string) => popup.locator(`[name=${nome}]`)
  const abre = () => browser.produto(BOLSA).alvo.locator('.produto-area').click()
  async function confirma(nome: string, teclas: string) {
    await campo(nome).clear()
    await campo(nome).pressSequentially(teclas)
    await responde(page, 'Ok', 'Percentual de desconto')
  }

  await abre()
  expect(await campo('percentualDesconto').inputValue()).toBe('-2,50')
  await confirma('quantidade', '2')
  await popup.waitFor({ state: 'detached' })
  await expect.poll(browser.selecao).toContain('R$ 104,85')

  await abre()
  // Typed again over another value it counts as changed: else it would be shown, and the other one ordered.
  await campo('percentualDesconto').fill('7')
  await campo('percentualDesconto').blur()
  await confirma('percentualDesconto', '-2,5')
  await responde(page, 'OK', 'inferior ao mínimo 0')
  for (const [teclas, recusa] of [
    ['4,,5', 'somente é permitido valores numéricos'],
    ['150', 'superior ao máximo 99'],
    ['-1', 'inferior ao mínimo 0'],
  ] as const) {
    await confirma('percentualDesconto', teclas)
    await responde(page, 'OK', recusa)
  }
  await confirma('percentualDesconto', '5')
  await popup.waitFor({ state: 'detached' })
  await expect.poll(browser.selecao).toContain('R$ 97,18')

  await abre()
  await confirma('quantidade', '0')
  await expect.poll(browser.produto(BOLSA).quantidade).toBe('0')
})
