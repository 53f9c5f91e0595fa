import { afterAll, beforeAll, expect, it } from 'vitest'
import { abreApp, entra, responde, tela } from './app'

let app: Awaited<ReturnType<typeof abreApp>>
beforeAll(async () => {
  app = await abreApp({ clientes: 30, produtos: 60 })
})
afterAll(() => app.encerra())

const SUCESSO = 'Sincronização realizada com sucesso!'

it('a new profile is synchronised at once; later the user changes the password that the server no longer takes', async () => {
  const { page, empresa } = app
  await entra(page)

  empresa.controle.exigeNovaSenha({ usuario: 'ana' })
  await tela(page).getByText('Sincronizar').click()
  await tela(page).getByText('SINCRONIZAR DADOS').click()
  await responde(page, 'Sim', /alteração de senha do seu usuário!.*Deseja alterar a senha do usuário agora\?/s)
  const senhas = { 'Senha Atual': 'campo123', 'Nova Senha': 'estrada456', 'Confirme a Nova Senha': 'estrada456' }
  for (const [campo, senha] of Object.entries(senhas)) {
    await tela(page).getByLabel(campo, { exact: true }).fill(senha)
  }
  await tela(page).getByLabel('Confirmar').click()
  await responde(page, 'Sim', 'Deseja salvar meus dados?')

  await tela(page).getByText('Sincronizar').click()
  await tela(page).getByText('SINCRONIZAR DADOS').click()
  await responde(page, 'OK', SUCESSO)
  await tela(page)
    .getByText(/Última sincronização: \d\d\/\d\d\/\d{4}/)
    .waitFor()
  expect(app.erros).toEqual([])
})
