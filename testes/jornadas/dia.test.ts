import { mkdtemp, readFile, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { EXEMPLO } from '@servidor/empresa/geracao/exemplos'
import type { Registro } from '@servidor/empresa/tipos'
import type { Page } from 'playwright-core'
import { expect, it, onTestFinished } from 'vitest'
import { constroiLancamento } from '../ferramentas/lancamento'
import { simulaTelefone } from '../ferramentas/telefone'
import {
  abreNavegador,
  criaPagina,
  criaPerfil,
  entra,
  primeiraSincronizacao,
  responde,
  serveApp,
  sincroniza,
  TELA_TELEFONE,
  tela,
  voltar,
} from './app'
import { abreNavegadorGuardado, mata } from './navegadorGuardado'
import { calendarioAtividades, formularioAtividade, listaAtividades, registroAtividade } from './telas/atividades'
import { capaPedido, escolhaCliente, naTela, semEspacoFixo } from './telas/capa'
import { cadastraCliente } from './telas/clientes'
import { listaItens, popupGrade } from './telas/itens'
import { listaPedidos } from './telas/pedidos'
import { browserProdutos } from './telas/produtos'

const [CALCA, SACOLA] = [3, 43]
const [NOVO, CNPJ] = ['BAZAR DO MEIO-DIA', '11222333000181']
const ITENS_DO_NOVO = [
  [CALCA, 7],
  [SACOLA, 6],
]
// A company that works out the taxes adds them to an order as it is sent; this one leaves them to the phone.
const EMPRESA = { clientes: 20, produtos: 50, configuracoes: { 'config.sistema.mobile.calculaTributacao': '2' } }

const LONGA = { timeout: 240_000 }

type Servidor = Awaited<ReturnType<typeof serveApp>>

async function pastaTemporaria(): Promise<string> {
  const pasta = await mkdtemp(join(tmpdir(), 'vorn-dia-'))
  onTestFinished(() => rm(pasta, { recursive: true, force: true, maxRetries: 5 }))
  return pasta
}

/** The released app, in `pasta`, meets a company as untidy as a real one. */
async function abreEmpresa(pasta?: string): Promise<Servidor> {
  const servidor = await serveApp({ ...EMPRESA, desarrumada: pasta !== undefined }, pasta)
  onTestFinished(async () => void (await servidor.fecha()))
  return servidor
}

/** From the home screen to the order list: a new customer and his order. Gives the total that the header showed. */
async function vendeParaClienteNovo(page: Page): Promise<string> {
  const [clientes, capa, produtos] = [escolhaCliente(page), capaPedido(page), browserProdutos(page)]
  await cadastraCliente(page, NOVO, CNPJ)
  await tela(page).getByLabel('Novo cliente').waitFor()
  await voltar(page)
  await listaPedidos(page).entra()
  await listaPedidos(page).novo()
  await clientes.pesquisa(NOVO)
  await clientes.escolhe(NOVO)
  expect(await capa.cliente()).toBe(NOVO)
  await capa.escolheAdicionais({ 'Condição de pagamento': 'À vista' })
  await capa.abre('ITENS')
  await produtos.navegacaoRapida()

  await produtos.pesquisa('CA1003')
  await produtos.produto(CALCA).botao('Grade').click()
  await popupGrade(page).digita('38', '2')
  await popupGrade(page).digita('42', '5')
  await popupGrade(page).confirma()
  await produtos.pesquisa('BO1043')
  await produtos.produto(SACOLA).botao('Combinação').click()
  await produtos.combinacao(1).digita('6')
  await page.locator('.vorn-popup').waitFor({ state: 'detached' })
  await voltar(page)
  return concluiPedido(page)
}

async function vendePeloHistorico(page: Page, cliente: string): Promise<string> {
  await listaPedidos(page).novo()
  await escolhaCliente(page).pesquisa(cliente)
  await escolhaCliente(page).opcao('Histórico Produtos', cliente)
  const historico = naTela(page, 'cliente-browser-historico')
  await historico.locator('.linha-selecao', { hasText: 'Calça Jeans' }).first().click()
  await historico.getByLabel('Confirmar').click()
  await browserProdutos(page).aguarda()
  // The history knows how many were bought, not in which sizes.
  await browserProdutos(page).produto(CALCA).botao('Grade').click()
  await popupGrade(page).digita('40', '4')
  await popupGrade(page).confirma()
  return concluiPedido(page)
}

async function concluiPedido(page: Page): Promise<string> {
  await browserProdutos(page).confirma()
  await listaItens(page).linha().waitFor()
  await listaItens(page).confirma()
  const total = await capaPedido(page).total()
  await capaPedido(page).salva()
  return total
}

/** Tells which orders have reached the company since this call. */
function observaPedidos({ empresa: { empresa } }: Servidor) {
  const antigos = new Set(empresa.linhas('Pedido').map(({ idPedido }) => idPedido))
  const reais = new Intl.NumberFormat('pt-BR', { style: 'currency', currency: 'BRL' })
  return () =>
    empresa
      .linhas('Pedido')
      .filter(({ idPedido }) => !antigos.has(idPedido))
      .map(({ idCliente, valorTotal, ItemPedido }) => ({
        cliente: empresa.busca('Cliente', { idCliente })?.razaoSocial,
        total: semEspacoFixo(reais.format(Number(valorTotal))),
        itens: (ItemPedido as Registro[]).map(({ idProduto, quantidade }) => [idProduto, quantidade]),
      }))
}

it('what is sold offline outlives the browser and reaches the company once', LONGA, async () => {
  const [servidor, dados] = [await abreEmpresa(), await pastaTemporaria()]
  const { empresa } = servidor.empresa
  const recebidos = observaPedidos(servidor)
  const antigo = String(empresa.busca('Cliente', { idCliente: EXEMPLO.SEM_PROBLEMAS })?.razaoSocial)

  const manha = await criaPagina(await abreNavegadorGuardado(dados), servidor)
  onTestFinished(() => manha.contexto.close())
  await manha.page.goto(servidor.endereco)
  await entra(manha.page)
  await manha.cortaRede()
  const totais = [await vendeParaClienteNovo(manha.page), await vendePeloHistorico(manha.page, antigo)]
  await mata(manha.contexto)

  const tarde = await criaPagina(await abreNavegadorGuardado(dados), servidor)
  onTestFinished(() => tarde.contexto.close())
  const { page } = tarde
  const pedidos = listaPedidos(page)
  await tarde.cortaRede()
  await page.goto(servidor.endereco)
  await tela(page).getByRole('button', { name: 'Entrar' }).click()
  await pedidos.entra()
  expect([await pedidos.total(NOVO), await pedidos.total(antigo)]).toEqual(totais)

  await tarde.religaRede()
  // A browser has no other apps to share with: it downloads the PDF of an order that is still to be sent.
  const [pdf] = await Promise.all([page.waitForEvent('download'), pedidos.acao('Compartilhar', antigo)])
  expect(await readFile(await pdf.path(), 'latin1')).toMatch(/^%PDF.*Jeans.*399,60/s)
  await responde(page, 'Compartilhar', 'Visualizar')
  await voltar(page)
  await voltar(page)
  await sincroniza(page)
  await sincroniza(page)
  const novos = empresa.linhas('Cliente').filter(({ razaoSocial }) => razaoSocial === NOVO)
  expect(novos).toHaveLength(1)
  expect(recebidos()).toEqual([
    { cliente: NOVO, total: totais[0], itens: ITENS_DO_NOVO },
    { cliente: antigo, total: totais[1], itens: [[CALCA, 4]] },
  ])

  const [visitas, visita, registro] = [listaAtividades(page), formularioAtividade(page), registroAtividade(page)]
  await visitas.abre()
  await visitas.inclui('Normal')
  await visita.escolhe('Cliente', NOVO)
  await visita.preenche({ 'Data Prevista Inicial': '2041-03-12T09:00', Descrição: 'Primeira visita' })
  await visita.salva()
  await visitas.abreCalendario()
  await calendarioAtividades(page).escolheDia(new Date(2041, 2, 12))
  await calendarioAtividades(page).registra(NOVO, 'Realizado')
  await registro.confirma()
  await registro.responde('Sim')
  await expect
    .poll(() => empresa.linhas('Atividade').filter(({ descricao }) => descricao === 'Primeira visita'))
    .toMatchObject([{ status: 2, idCliente: novos[0]?.idCliente }])
  expect([...manha.erros, ...tarde.erros]).toEqual([])
})

it("the released app sends that order through a phone's own database and network", LONGA, async () => {
  const pasta = await pastaTemporaria()
  const [servidor, navegador] = await Promise.all([abreEmpresa(pasta), abreNavegador()])
  await constroiLancamento(pasta, new URL(servidor.endereco).host)
  const recebidos = observaPedidos(servidor)
  const contexto = await navegador.newContext({ ...TELA_TELEFONE, reducedMotion: 'reduce' })
  const telefone = await simulaTelefone(contexto)
  onTestFinished(() => navegador.close().then(telefone.desfaz))
  const { page, erros } = await criaPagina(contexto, servidor)
  const doNavegador: string[] = []
  page.on('request', (pedido) => doNavegador.push(new URL(pedido.url()).pathname))
  await page.goto(servidor.endereco)
  await criaPerfil(page)
  await primeiraSincronizacao(page, 'wifi')

  await telefone.conecta(page, false)
  const total = await vendeParaClienteNovo(page)
  await voltar(page)
  await telefone.conecta(page, true)
  await sincroniza(page)
  expect(recebidos()).toEqual([{ cliente: NOVO, total, itens: ITENS_DO_NOVO }])

  const pedidos = listaPedidos(page)
  await pedidos.entra()
  await tela(page).locator('.vorn-vazio').waitFor()
  await pedidos.aba('TODOS OS PEDIDOS')
  await pedidos.acao('Compartilhar', NOVO)
  await responde(page, 'Compartilhar', 'Visualizar')
  const [arquivo] = await telefone.lista('lojamodelo/pdf')
  await expect.poll(() => telefone.partilhados).toMatchObject([{ files: [expect.stringContaining(`${arquivo}`)] }])
  expect(await telefone.le(`lojamodelo/pdf/${arquivo}`)).toMatch(/^%PDF.*BAZAR DO MEIO-DIA/s)
  expect(doNavegador.filter((caminho) => servidor.empresa.atende(caminho) || caminho.endsWith('.wasm'))).toEqual([])
  expect(erros).toEqual([])
})
