import { afterAll, beforeAll, expect, it } from 'vitest'
import { simulaServicoMapa } from '../ferramentas/servicoMapa'
import { abreApp, abreModulo, entra, responde, tela, voltar } from './app'
import { detalheCliente, formularioCliente, listaClientes } from './telas/clientes'

/** Far from every other customer. */
const AQUI = { latitude: -10, longitude: -60 }
const VIZINHO = 'Vizinho <b>& Filhos'

let app: Awaited<ReturnType<typeof abreApp>>
beforeAll(async () => {
  app = await abreApp({ clientes: 20, produtos: 30, tela: { geolocation: AQUI, permissions: ['geolocation'] } })
  const emAtraso = app.empresa.empresa.busca('Cliente', { idCliente: 10007 })
  const registro = { ...emAtraso, ...AQUI, latitude: AQUI.latitude + 0.1, razaoSocial: VIZINHO, telefone: 4733334444 }
  app.empresa.controle.grava({ entidade: 'Cliente', registro })
  await entra(app.page)
})
afterAll(() => app.encerra())

const noServidor = (razaoSocial: string) =>
  app.empresa.empresa.linhas('Cliente').filter((cliente) => cliente.razaoSocial === razaoSocial)

async function voltaAoInicio() {
  await tela(app.page).getByLabel('Novo cliente').waitFor()
  await voltar(app.page)
}

it('sends a new customer with his contacts at once, and refuses his document a second time', async () => {
  const { page } = app
  const [lista, formulario] = [listaClientes(page), formularioCliente(page)]
  await lista.abre()
  await lista.novo()
  await formulario.preenche('Armarinho Aurora', '04252011000110')
  await formulario.incluiContatos({ Nome: 'Rita' }, { Nome: 'Caio', Cargo: 'caixa' })
  await formulario.escreveObservacao('Fecha ao meio-dia')
  await formulario.salva('Cliente gravado com sucesso!')

  expect(noServidor('Armarinho Aurora')).toMatchObject([
    {
      cep: '01305000',
      inscEstadual: 'ISENTO',
      ClienteContato: [
        { sequencia: 1, nome: 'Rita', cargo: 'ENCARREGADO COMERCIAL/FINANCEIRO' },
        { sequencia: 2, nome: 'Caio', cargo: 'CAIXA' },
      ],
      ClienteObservacao: [{ observacao: 'Fecha ao meio-dia' }],
    },
  ])
  const envio = app.empresa.controle.requisicoes().find(({ requisicao }) => requisicao === 'POST cliente')
  expect(envio?.corpo).toMatchObject({ cnpjCpf: '04252011000110' })

  await lista.linha('04.252.011/0001-10').click()
  await detalheCliente(page).opcao('Contatos')
  await tela(page).getByText('Caio').waitFor()
  expect(await tela(page).getByLabel('Novo contato').count()).toBe(0)
  await voltar(page)
  await voltar(page)

  await lista.opcao('04.252.011/0001-10', 'Alterar')
  await tela(page).locator('output', { hasText: '04.252.011/0001-10' }).waitFor()
  await voltar(page)

  await lista.novo()
  await formulario.digita({ 'CNPJ/CPF': '04252011000110' })
  await page.keyboard.press('Tab')
  await responde(page, 'OK', 'Já existe um cadastro para o CNPJ/CPF inserido')
  await voltar(page)
  await responde(page, 'Não', 'Deseja realmente voltar?')
  await tela(page).getByRole('button', { name: 'Voltar' }).click()
  await responde(page, 'Sim', 'Deseja realmente voltar?')
  await voltaAoInicio()
  expect(app.erros).toEqual([])
})

it('shows the customers within the radius, and frees the screen when the map service is out of reach', async () => {
  const { page, contexto } = app
  const servico = await simulaServicoMapa(contexto)
  servico.disponivel = false
  await abreModulo(page, 'Clientes', 'Clientes Próximos')
  await responde(page, 'OK', 'Não foi possível carregar o mapa')

  servico.disponivel = true
  const [raio, marcador] = [tela(page).getByRole('slider'), tela(page).getByLabel('marcador')]
  await raio.fill('11')
  await tela(page).locator('[data-zoom="11"]').waitFor()
  expect(await marcador.count()).toBe(0)
  await raio.fill('12')
  await marcador.click()

  await tela(page).getByRole('heading', { name: VIZINHO }).waitFor()
  await tela(page).getByLabel('Títulos em Atraso').waitFor()
  expect(await tela(page).getByText('(47) 3333-4444').getAttribute('href')).toBe('tel:4733334444')
  await tela(page).getByRole('button', { name: 'Rota' }).click()
  await tela(page).getByText('12 km 20 minutos').waitFor()
  await tela(page).getByLabel('Exibir raio').click()
  await tela(page).locator('[data-circulo="true"][data-raio="12000"]').waitFor()
  await voltar(page)
  expect(app.erros).toEqual([])
})
