/** A browser repeats a POST by itself when its connection drops, which Node never does. */
import { expect, it, onTestFinished } from 'vitest'
import { abreApp, entra, sincroniza, tela, voltar } from './app'
import { capaPedido, escolhaCliente } from './telas/capa'
import { cadastraCliente, formularioCliente, listaClientes } from './telas/clientes'
import { listaItens } from './telas/itens'
import { listaPedidos } from './telas/pedidos'
import { browserProdutos } from './telas/produtos'

const [NOVO, CNPJ] = ['Bazar da Ponte', '11222333000181']
const BOLSA = 13

it.each([
  ['start', false],
  ['end', true],
])('a new customer and his orders arrive once, at a company that dates a run at its %s', async (_quando, dataNoFim) => {
  const app = await abreApp({ clientes: 5, produtos: BOLSA, dataNoFim, tela: { reducedMotion: 'reduce' } })
  onTestFinished(app.encerra)
  const { page } = app
  const { empresa, controle } = app.empresa
  const [clientes, formulario] = [listaClientes(page), formularioCliente(page)]
  const [pedidos, capa, produtos] = [listaPedidos(page), capaPedido(page), browserProdutos(page)]
  const naEmpresa = () => empresa.linhas('Cliente').filter(({ cnpjCpf }) => String(cnpjCpf) === CNPJ)
  async function saiDosClientes() {
    await tela(page).getByLabel('Novo cliente').waitFor()
    await voltar(page)
  }
  await entra(page)

  await app.cortaRede()
  await cadastraCliente(page, NOVO, CNPJ)
  await saiDosClientes()
  await pedidos.entra()
  await pedidos.novo()
  await escolhaCliente(page).pesquisa(NOVO)
  await escolhaCliente(page).escolhe(NOVO)
  await capa.escolheAdicionais({ 'Condição de pagamento': 'À vista' })
  await capa.abre('ITENS')
  await produtos.navegacaoRapida()
  await produtos.produto(BOLSA).digita('12')
  await produtos.confirma()
  await listaItens(page).linha().waitFor()
  await listaItens(page).confirma()
  await capa.salva()
  await pedidos.duplica(NOVO)
  await voltar(page)

  await app.religaRede()
  controle.falha({ requisicao: 'POST cliente', efeito: 'perdeResposta' })
  await sincroniza(page, 'Já existe um cliente cadastrado')
  expect(naEmpresa()).toMatchObject([{ logradouro: 'Rua Augusta' }])

  await app.cortaRede()
  await clientes.abre()
  await clientes.opcao(NOVO, 'Alterar')
  await tela(page).locator('output', { hasText: '11.222.333/0001-81' }).waitFor()
  await formulario.digita({ Logradouro: 'Rua Nova' })
  await formulario.salva()
  await saiDosClientes()

  await app.religaRede()
  await sincroniza(page)
  await sincroniza(page)
  expect(naEmpresa()).toMatchObject([{ logradouro: 'Rua Nova' }])
  expect(empresa.linhas('Pedido').filter(({ idCliente }) => idCliente === naEmpresa()[0]?.idCliente)).toHaveLength(2)
  expect(app.erros).toEqual([])
})
