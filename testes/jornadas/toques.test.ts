/** What a hurried finger meets: taps and long presses as real touches, which the page's mouse clicks aren't. */
import type { CDPSession, Locator } from 'playwright-core'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { abreApp, abreModulo, entra, responde, tela, voltar } from './app'
import { capaPedido, escolhaCliente } from './telas/capa'
import { detalheCliente, listaClientes } from './telas/clientes'
import { listaItens } from './telas/itens'
import { listaPedidos } from './telas/pedidos'
import { browserProdutos } from './telas/produtos'

/** Without sizes and colours. */
const BOLSA = 13

let app: Awaited<ReturnType<typeof abreApp>>
let dedo: CDPSession
beforeAll(async () => {
  app = await abreApp({ clientes: 2, produtos: BOLSA })
  dedo = await app.contexto.newCDPSession(app.page)
  await entra(app.page)
})
afterAll(() => app.encerra())

/** `timestamp` is when the finger moved, in seconds, however late a busy machine gets to it. */
const encosta = (x: number, y: number, timestamp?: number) =>
  dedo.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x, y }], timestamp })
const solta = (timestamp?: number) =>
  dedo.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp })

/** A place on the target: from its left and from its top, as parts of its size. */
async function lugar(alvo: Locator, parteX = 0.5, parteY = 0.5): Promise<[number, number]> {
  // Scrolls it into view and waits until it stands still.
  await alvo.click({ trial: true })
  const { x = 0, y = 0, width = 0, height = 0 } = (await alvo.boundingBox()) ?? {}
  return [x + width * parteX, y + height * parteY]
}

/** Taps, so many milliseconds apart, on the place where `alvo` stands before the first. */
async function tocaSeguido(alvo: Locator, pausa: number, vezes = 2) {
  const ponto = await lugar(alvo)
  const inicio = Date.now()
  for (let vez = 0; vez < vezes; vez++) {
    if (vez) await app.page.waitForTimeout(pausa)
    const instante = (inicio + vez * pausa) / 1000
    await encosta(...ponto, instante)
    await solta(instante)
  }
  // What a second tap would have opened or closed is there by then.
  await app.page.waitForTimeout(500)
}

const dialogo = () => app.page.locator('.dialogo:not(.dialogo-leave-active)')

it('the second tap of a double tap acts only on what the first one touched', async () => {
  const { page } = app
  const [pedidos, capa, itens, browser] = [
    listaPedidos(page),
    capaPedido(page),
    listaItens(page),
    browserProdutos(page),
  ]
  await pedidos.entra()
  await pedidos.novo()
  await escolhaCliente(page).escolhe()
  await capa.abre('ITENS')
  await browser.navegacaoRapida()
  await browser.pesquisa('bolsa')
  await expect.poll(() => browser.produtos.count()).toBe(1)
  const produto = browser.produto(BOLSA)
  await tocaSeguido(produto.botao('Aumentar'), 150)
  await expect.poll(produto.quantidade).toBe('2')
  await browser.confirma()

  for (const pausa of [150, 250]) {
    await tocaSeguido(itens.linha().getByLabel('Opções do item'), pausa)
    await tocaSeguido(dialogo().getByRole('button', { name: 'Excluir' }), pausa, 4)
    await responde(page, 'Não', 'Deseja excluir o item?')
  }
  expect(await itens.linhas.count()).toBe(1)
  await itens.confirma()
  await capa.aguarda()

  const total = await capa.total()
  await capa.abre('ADICIONAIS')
  for (const pausa of [150, 250]) {
    await tocaSeguido(tela(page).getByRole('button', { name: 'Condição de pagamento' }), pausa)
    await tocaSeguido(dialogo().locator('.vorn-voltar'), 300)
  }
  // The finger comes down while the list fades away, and up when that is gone.
  await page.addStyleTag({ content: '.dialogo-leave-active { transition-duration: 300ms }' })
  await tela(page).getByRole('button', { name: 'Condição de pagamento' }).click()
  const ponto = await lugar(dialogo().locator('.vorn-voltar'))
  const inicio = Date.now()
  await encosta(...ponto, inicio / 1000)
  await solta(inicio / 1000)
  const desbotando = page.locator('.dialogo-leave-active')
  await desbotando.waitFor()
  await encosta(...ponto, (inicio + 150) / 1000)
  await desbotando.waitFor({ state: 'detached' })
  await solta((inicio + 250) / 1000)
  await tela(page).getByLabel('Confirmar').click()
  expect(await capa.total()).toBe(total)
})

it("the phone's back button closes the open plus menu and leaves its screen open", async () => {
  const { page } = app
  await capaPedido(page).encerra()
  const [mais, acoes] = [tela(page).getByLabel('Adicionar', { exact: true }), tela(page).locator('.vorn-float-acao')]
  await mais.click()
  await acoes.first().waitFor()
  await voltar(page)
  await acoes.first().waitFor({ state: 'detached' })
  await mais.click({ trial: true })
})

it('a long press asks its question and leaves it open, whatever lies under the finger; the tile of the pictures starts no run', async () => {
  const { page, empresa } = app
  await voltar(page)
  await abreModulo(page, 'Sincronizar')
  empresa.controle.esqueceRequisicoes()
  const bloco = tela(page).getByRole('button', { name: 'SINCRONIZAR IMAGENS' })
  const pergunta = 'Deseja resetar a sequência da última imagem sincronizada?'
  // On a small phone "Sim" comes to lie under the finger.
  await page.setViewportSize({ width: 320, height: 568 })
  for (const [x, y] of [[], [0.7, 0.9]]) {
    await encosta(...(await lugar(bloco, x, y)))
    await dialogo().getByText(pergunta).waitFor()
    await solta()
    await page.waitForTimeout(500)
    await responde(page, 'Não', pergunta)
    expect(await dialogo().count()).toBe(0)
  }
  expect(empresa.controle.requisicoes()).toEqual([])
  expect(app.erros).toEqual([])
})

it('"Voltar" tapped once for each screen leads back all of them, and a double tap only one', async () => {
  const { page } = app
  const [clientes, cliente] = [listaClientes(page), detalheCliente(page)]
  const inicio = tela(page).getByText('Sincronizar', { exact: true })
  const lista = tela(page).getByLabel('Novo cliente')
  const detalhe = tela(page).getByText('Detalhamento', { exact: true })
  await voltar(page)
  await clientes.abre()
  await clientes.linha('').click()
  await detalhe.waitFor()
  await tocaSeguido(tela(page).locator('.vorn-voltar'), 150)
  expect(await lista.isVisible()).toBe(true)

  await clientes.linha('').click()
  await cliente.opcao('Notas Fiscais')
  await detalhe.waitFor({ state: 'detached' })
  const comeco = Date.now()
  for (const vez of [0, 1, 2]) {
    const ponto = await lugar(tela(page).locator('.vorn-voltar'))
    const instante = (comeco + vez * 300) / 1000
    await encosta(...ponto, instante)
    await solta(instante)
  }
  await inicio.waitFor()
  expect(app.erros).toEqual([])
})

it('the frame of the app makes no touch wait for a busy page before it scrolls', async () => {
  const { result } = await dedo.send('Runtime.evaluate', { expression: 'document.querySelector("ion-app")' })
  const { listeners } = await dedo.send('DOMDebugger.getEventListeners', { objectId: result.objectId as string })
  expect(listeners.filter(({ type, passive }) => /^touch(start|move)$/.test(type) && !passive)).toEqual([])
})
