import { afterAll, beforeAll, expect, it } from 'vitest'
import { simulaTelefone } from '../ferramentas/telefone'
import { abreApp, criaPerfil, primeiraSincronizacao, tela } from './app'

let app: Awaited<ReturnType<typeof abreApp>>
let telefone: Awaited<ReturnType<typeof simulaTelefone>>
beforeAll(async () => {
  app = await abreApp({
    clientes: 3,
    produtos: 8,
    prepara: async (contexto) => {
      telefone = await simulaTelefone(contexto)
    },
  })
})
afterAll(async () => {
  await app.encerra()
  await telefone.desfaz()
})

it('an Android phone synchronises, takes one step back at a press, and keeps and shares a picture of the screen', async () => {
  const { page } = app
  await criaPerfil(page)
  await primeiraSincronizacao(page, 'wifi')
  expect(await telefone.lista('lojamodelo/img')).toEqual(['LOJAMODELO.PNG'])

  await tela(page).getByLabel('Menu').click()
  const menu = page.locator('ion-menu')
  await menu.waitFor()
  await telefone.voltar(page)
  await menu.waitFor({ state: 'hidden' })
  await tela(page).getByText('Produtos', { exact: true }).click()
  await tela(page).getByText('Listagem Produtos').click()
  await tela(page).getByText('Grupos', { exact: true }).waitFor()
  await tela(page).locator('.vorn-list-linha').first().click()
  await tela(page).getByText('Marcas', { exact: true }).waitFor()
  await telefone.voltar(page)
  await tela(page).getByText('Grupos', { exact: true }).click({ delay: 800 })

  await expect.poll(() => telefone.partilhados).toHaveLength(1)
  const [foto] = (await telefone.lista('lojamodelo/log')).filter((nome) => nome.startsWith('Screenshot_'))
  expect(telefone.partilhados[0]?.files).toEqual([expect.stringMatching(`/lojamodelo/log/${foto}$`)])
  expect(app.erros).toEqual([])
})

it('a phone without its files and its network state still opens the login', async () => {
  let quebrado: typeof telefone | undefined
  const outro = await abreApp({
    clientes: 1,
    produtos: 1,
    prepara: async (contexto) => {
      quebrado = await simulaTelefone(contexto, ['Filesystem', 'Network'])
    },
  })
  await tela(outro.page).getByText('ENTRAR').waitFor()
  await outro.encerra()
  await quebrado?.desfaz()
})
