import { LISTA } from '@servidor/empresa/geracao/precos'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { abreApp, entra, reabre, responde, sincroniza, tela, voltar } from './app'
import { capaPedido, escolhaCliente, naTela, semEspacoFixo } from './telas/capa'
import { formularioCliente } from './telas/clientes'
import { formularioItem, listaItens, popupGrade } from './telas/itens'
import { listaPedidos } from './telas/pedidos'
import { browserProdutos } from './telas/produtos'

/** A bag in one size, which costs 100 here; trousers at 99.90 and a dress at 109.90, both in sizes. */
const [BOLSA, CALCA, VESTIDO] = [13, 3, 5]
const OBSERVACAO = 'Entregar antes das 10h'

let app: Awaited<ReturnType<typeof abreApp>>
beforeAll(async () => {
  app = await abreApp({
    clientes: 20,
    produtos: 13,
    tela: { reducedMotion: 'reduce' },
    configuracoes: { 'config.inicializaDescontoValorUnitarioLiquido': '1' },
  })
  const { empresa, controle } = app.empresa
  for (const faixa of empresa.linhas('FaixaListaPrecoProduto')) {
    if (faixa.idProduto !== BOLSA || faixa.idListaPrecoProduto !== LISTA.PADRAO) continue
    controle.grava({ entidade: 'FaixaListaPrecoProduto', registro: { ...faixa, preco: 100 } })
  }
  await entra(app.page)
  await app.cortaRede()
  await listaPedidos(app.page).entra()
})
afterAll(() => app.encerra())

function telas() {
  const { page } = app
  return {
    page,
    pedidos: listaPedidos(page),
    clientes: escolhaCliente(page),
    capa: capaPedido(page),
    itens: listaItens(page),
    produtos: browserProdutos(page),
  }
}

/** Waits for the screen that was opened on top of the order, and returns from it. */
async function olha(estado: string) {
  await app.page.locator(`.tela[data-estado="home-menu-lateral.${estado}"]:not([inert])`).waitFor()
  await voltar(app.page)
}

async function observacao(): Promise<string> {
  await capaPedido(app.page).abre('OBSERVAÇÃO')
  const texto = await tela(app.page).getByPlaceholder('Insira as observações aqui').inputValue()
  await voltar(app.page)
  return texto
}

it('an order taken offline survives every look-up and a refused save, and is there after a reload', async () => {
  const { page, pedidos, clientes, capa, itens, produtos } = telas()
  await pedidos.novo()
  await clientes.escolhe()
  const cliente = await capa.cliente()
  await capa.consultaCliente()
  await olha('cliente-consulta-detalhe')
  await capa.escreveObservacao(OBSERVACAO)
  await capa.pedeGravacao()
  await responde(page, 'OK', 'É necessário selecionar ao menos um item!')

  await capa.abre('ITENS')
  await produtos.navegacaoRapida()
  for (const [produto, nome] of [
    [CALCA, 'Calça Jeans'],
    [VESTIDO, 'Vestido Midi'],
  ] as const) {
    await produtos.pesquisa(nome)
    await produtos.produto(produto).botao('Grade').click()
    await popupGrade(page).adiciona()
    await popupGrade(page).confirma()
  }
  await produtos.pesquisa('Bolsa')
  await produtos.produto(BOLSA).digita('5')
  await produtos.consulta(BOLSA)
  await voltar(page)
  await produtos.confirma()

  await itens.abre('Bolsa')
  const item = formularioItem(page)
  await item.acao('valorUnitarioLiquido')
  await page.locator('.popup-vorn-desconto input:focus').pressSequentially('90')
  await responde(page, 'Ok')
  await expect.poll(() => item.valor('percentualDesconto')).toBe('10,00')
  await item.confirma()
  await itens.confirma()

  // 450 + 99.90 + 109.90, less the 3 % of a cash payment, and 10 % of IPI on the bags.
  const total = 'R$ 683,66'
  await capa.escolheAdicionais({ 'Condição de pagamento': 'À vista' })
  await expect.poll(capa.total).toBe(total)

  await capa.opcao('Relatório Flex')
  await olha('saldo-flexivel')
  await capa.trocaCliente()
  await clientes.opcao('Notas Fiscais')
  await olha('nota-fiscal-estatistica')
  await clientes.opcao('Títulos em Aberto')
  await olha('titulos-abertos-listagem')
  await olha('pedido-manutencao.cliente-browser')
  expect([await capa.cliente(), await capa.total()]).toEqual([cliente, total])
  await capa.salva()
  expect(await pedidos.total()).toBe(total)

  await reabre(page)
  await pedidos.entra()
  await pedidos.abre()
  expect([await capa.cliente(), await capa.total(), await observacao()]).toEqual([cliente, total, OBSERVACAO])
  await capa.encerra()
  await expect.poll(() => pedidos.linhas.count()).toBe(1)
  expect(app.erros).toEqual([])
})

it('nothing of an order that was left shows in the next one, which starts from the history', async () => {
  const { page, pedidos, clientes, capa, itens, produtos } = telas()
  await pedidos.novo()
  await clientes.escolhe()
  await capa.escreveObservacao('Do primeiro')
  await voltar(page)
  await responde(page, 'Sim', 'Deseja encerrar o pedido?')

  await pedidos.novo()
  await clientes.opcao('Histórico Produtos')
  const historico = naTela(page, 'cliente-browser-historico')
  await historico.locator('.linha-selecao', { hasText: 'Bolsa' }).first().click()
  await historico.getByLabel('Confirmar').click()
  await produtos.aguarda()
  await produtos.confirma()
  await expect.poll(itens.resumo).toMatch(/^1 item comprado/)
  await itens.confirma()
  expect(await observacao()).toBe('')
  await capa.encerra()
  expect(app.erros).toEqual([])
})

it("the header's screens let no slip, no overlong note and no new price list through unnoticed", async () => {
  const { page, pedidos, capa } = telas()
  await pedidos.abre()
  await capa.abre('PERCENTUAIS')
  const percentual = naTela(page, 'descontos').getByLabel('2º Percentual')
  await percentual.pressSequentially('2,,5')
  await tela(page).getByLabel('Confirmar').click()
  await responde(page, 'OK', 'somente é permitido valores numéricos')
  await percentual.fill('2,5')
  await tela(page).locator('.vorn-voltar').click()
  await expect.poll(capa.total).toBe('R$ 666,56')

  await capa.abre('OBSERVAÇÃO')
  await naTela(page, 'observacao').getByLabel('Observação').fill('.'.repeat(597))
  // As a phone's keyboard types: the word is still being composed when the screen is left.
  const teclado = await app.contexto.newCDPSession(page)
  await teclado.send('Input.imeSetComposition', { text: 'urgente', selectionStart: 7, selectionEnd: 7 })
  await voltar(page)
  expect((await observacao()).slice(596)).toBe('.urg')

  const mercadorias = await capa.valor('Mercadorias')
  await capa.abre('ADICIONAIS')
  await formularioCliente(page).escolhe({ 'Lista de Preço': 'Atacado' })
  await voltar(page)
  await responde(page, 'Sim', 'Deseja recarregar o preço dos itens?')
  expect(await capa.valor('Mercadorias')).not.toBe(mercadorias)
  await capa.encerra()
  expect(app.erros).toEqual([])
})

it("online, a quantity changed without confirming gets its taxes, and the company's total is the header's", async () => {
  const { page, pedidos, capa, itens } = telas()
  const { empresa } = app.empresa
  const antigos = new Set(empresa.linhas('Pedido').map(({ idPedido }) => idPedido))
  await app.religaRede()
  await pedidos.abre()
  await capa.opcao('Recalcular')
  await capa.aguardaTributos()

  await capa.abre('ITENS')
  await itens.abre('Bolsa')
  await formularioItem(page).digita('quantidade', '6')
  await voltar(page)
  await itens.linha().waitFor()
  await voltar(page)
  await capa.aguardaTributos()
  // 10 % of 540, less the 3 % of a cash payment.
  expect(await capa.valor('IPI')).toBe('R$ 52,38')
  const total = await capa.total()
  await capa.salva()
  await voltar(page)
  await sincroniza(page)

  const reais = new Intl.NumberFormat('pt-BR', { style: 'currency', currency: 'BRL' })
  const recebidos = empresa.linhas('Pedido').filter(({ idPedido }) => !antigos.has(idPedido))
  expect(recebidos.map(({ valorTotal }) => semEspacoFixo(reais.format(Number(valorTotal))))).toEqual([total])
  expect(app.erros).toEqual([])
})
