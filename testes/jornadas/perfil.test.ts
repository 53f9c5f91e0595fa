import { afterAll, beforeAll, expect, it } from 'vitest'
import { abreApp, criaPerfil, responde, respondeOfertaInicial, tela, voltar } from './app'

let app: Awaited<ReturnType<typeof abreApp>>
beforeAll(async () => {
  app = await abreApp({ clientes: 1, produtos: 1 })
})
afterAll(() => app.encerra())

it('a new user makes his profile, changes his password, and opens the profile again without the server', async () => {
  const { page } = app
  await criaPerfil(page)
  await respondeOfertaInicial(page, 'Não')

  await tela(page).getByLabel('Menu').click()
  // Already while the menu slides in.
  await page.locator('ion-menu').getByText('Meus dados').dispatchEvent('click')
  await tela(page).getByText('Usuário: ana').waitFor()
  const senhas = { 'Senha Atual': 'campo123', 'Nova Senha': 'pé na estrada', 'Confirme a Nova Senha': 'pé na estrada' }
  for (const [campo, senha] of Object.entries(senhas)) {
    await tela(page).getByLabel(campo, { exact: true }).fill(senha)
  }
  await tela(page).getByLabel('Confirmar').click()
  await responde(page, 'Sim', 'Deseja salvar meus dados?')
  await tela(page).getByText('Pedidos').waitFor()

  await voltar(page)
  await responde(page, 'Sim', 'Deseja encerrar o aplicativo?')
  await tela(page).getByText('ana').waitFor()
  await app.fecha()
  await tela(page).getByText('ENTRAR').click()
  await tela(page).getByText('Pedidos').waitFor()
  expect(app.erros).toEqual([])
})
