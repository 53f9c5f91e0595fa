import { expect, it } from 'vitest'
import { abreApp, criaPerfil, primeiraSincronizacao, responde, tela } from './app'

it('a second tab works once the first is closed, and its stored password outlives the preferences', async () => {
  const app = await abreApp({ clientes: 2, produtos: 2, desarrumada: true })
  try {
    await criaPerfil(app.page)
    await app.page.evaluate(() => localStorage.clear())
    const aba = await app.contexto.newPage()
    await aba.goto(app.endereco)
    await responde(aba, 'OK', 'O aplicativo já está aberto em outra aba')
    await app.page.close()
    await tela(aba).getByText('ENTRAR').click()
    await primeiraSincronizacao(aba)
    expect(app.erros).toEqual([])
  } finally {
    await app.encerra()
  }
})
