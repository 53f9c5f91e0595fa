/** What only a browser does to the app. */
import { afterAll, beforeAll, expect, it } from 'vitest'
import { abreApp, entra, responde, tela } from './app'
import { capaPedido, escolhaCliente } from './telas/capa'
import { listaPedidos } from './telas/pedidos'

let app: Awaited<ReturnType<typeof abreApp>>
beforeAll(async () => {
  app = await abreApp({ clientes: 2, produtos: 2 })
  await entra(app.page)
})
afterAll(() => app.encerra())

it('a sideways swipe stays in the unsaved order', async () => {
  const { page } = app
  await listaPedidos(page).entra()
  await listaPedidos(page).novo()
  await escolhaCliente(page).escolhe()
  const cliente = await capaPedido(page).cliente()
  const dedo = await app.contexto.newCDPSession(page)
  // Over the bar, and over the content that scrolls.
  for (const y of [30, 400]) {
    await dedo.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 60, y }] })
    for (let x = 80; x < 360; x += 20) {
      await dedo.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [{ x, y }] })
    }
    await dedo.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
    // Nothing tells that the browser has decided to stay.
    await page.waitForTimeout(800)
    expect(page.url()).toBe(app.endereco)
  }
  expect(await capaPedido(page).cliente()).toBe(cliente)
})

it.each([
  ['SQLite is not loaded', 'self.fetch'],
  ['the files are not to be had', 'FileSystemDirectoryHandle.prototype[Symbol.asyncIterator]'],
])('a start that failed because %s works at the next try, with all its data', async (_, funcao) => {
  const { page, contexto } = app
  const estraga = `{
    const inteira = ${funcao}
    ${funcao} = () => { throw new Error('fora do ar') }
    self.conserta = () => { ${funcao} = inteira }
  }`
  await contexto.route(
    /operario/,
    async (rota) =>
      rota.fulfill({ contentType: 'text/javascript', body: estraga + (await (await rota.fetch()).text()) }),
    { times: 1 },
  )
  const [operario] = await Promise.all([page.waitForEvent('worker'), page.goto(app.endereco)])
  await responde(page, 'OK', 'Não foi possível abrir conexão com a base de dados')
  await operario.evaluate('conserta()')
  await tela(page).getByText('ENTRAR').click()
  await listaPedidos(page).entra()
  await listaPedidos(page).novo()
  await escolhaCliente(page).escolhe()
})
