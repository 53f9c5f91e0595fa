import { afterAll, beforeAll, expect, it } from 'vitest'
import { simulaTelefone } from '../ferramentas/telefone'
import { abreApp, criaPerfil, primeiraSincronizacao, reabre, responde, tela } from './app'
import { cadastraCliente, detalheCliente, formularioCliente, listaClientes } from './telas/clientes'

let app: Awaited<ReturnType<typeof abreApp>>
let telefone: Awaited<ReturnType<typeof simulaTelefone>>
beforeAll(async () => {
  app = await abreApp({
    clientes: 3,
    produtos: 8,
    async prepara(contexto) {
      telefone = await simulaTelefone(contexto)
    },
  })
  await criaPerfil(app.page)
  await primeiraSincronizacao(app.page, 'wifi')
})
afterAll(async () => {
  await app.encerra()
  await telefone.desfaz()
})

const requisicoes = (inicio: string) =>
  app.empresa.controle.requisicoes().filter(({ requisicao }) => requisicao.startsWith(inicio))

it('keeps a customer made offline through a change and a reload, until he is deleted', async () => {
  const { page } = app
  const [lista, formulario] = [listaClientes(page), formularioCliente(page)]
  await telefone.conecta(page, false)
  await cadastraCliente(page, 'Bazar Sem Sinal', '11222333000181')

  await lista.pesquisa('sem sinal')
  await lista.linha('Bazar Sem Sinal').click()
  await formulario.digita({ Bairro: 'Consolação' })
  await formulario.incluiContatos({ Nome: 'Rita' })
  await formulario.salva('Cliente alterado com sucesso!')

  await reabre(page)
  await lista.abre()
  await lista.pesquisa('sem sinal')
  await lista.linha('Bazar Sem Sinal').click()
  await expect.poll(() => tela(page).getByLabel('Bairro').inputValue()).toBe('Consolação')
  await formulario.abre('Contato')
  await tela(page).getByText('Rita').waitFor()
  await telefone.voltar(page)
  await telefone.voltar(page)

  await lista.opcao('Bazar Sem Sinal', 'Excluir')
  await responde(page, 'Sim', 'Deseja excluir o cliente?')
  await lista.linha('Bazar Sem Sinal').waitFor({ state: 'detached' })
  await lista.pesquisa('')
  expect(requisicoes('POST cliente')).toEqual([])
  expect(app.erros).toEqual([])
})

it("fetches the mix of two price lists as a PDF into the profile's folder, and shares it", async () => {
  const { page } = app
  await telefone.conecta(page, true)
  await listaClientes(page).linha('').click()
  await detalheCliente(page).opcao('Mix de Produtos')
  await responde(page, 'Gerar')
  await responde(page, 'OK', 'Selecione um mix para geração!')
  for (const nome of ['Atacado', 'Tabela Padrão']) await page.getByRole('checkbox', { name: nome }).click()
  await responde(page, 'Gerar')
  await responde(page, 'Compartilhar')

  const [arquivo] = await telefone.lista('lojamodelo/pdf')
  expect(arquivo).toMatch(/^PDF_mix_\d{14}\.pdf$/)
  expect(await telefone.le(`lojamodelo/pdf/${arquivo}`)).toMatch(/^%PDF.*Tabela Padr.*Atacado/s)
  await expect.poll(() => telefone.partilhados).toMatchObject([{ files: [expect.stringContaining(`${arquivo}`)] }])
  expect(app.erros).toEqual([])
})
