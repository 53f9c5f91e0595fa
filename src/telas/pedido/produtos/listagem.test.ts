import { EXEMPLO } from '@servidor/empresa/geracao/exemplos'
import { LISTA } from '@servidor/empresa/geracao/precos'
import { abreBrowser, alertaDe, montaBrowser } from '@testes/ferramentas/browserProdutos'
import { contaInstrucoes, falhaNaInstrucao } from '@testes/ferramentas/instrucoes'
import { idLocal, iniciaVendas } from '@testes/ferramentas/pedidos'
import { defineTabela } from '@testes/ferramentas/tabelas'
import { afterAll, beforeAll, expect, it, onTestFinished, vi } from 'vitest'
import { Loading } from '@/base/mensagem/Loading'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosFiltro } from '@/dados/db/BaseDadosFiltro'
import type { ItemNotaFiscal } from '@/dados/model/faturamento'
import { TIPO_TRANSACAO_BONIFICACAO, TIPO_TRANSACAO_VENDA } from '@/dados/model/pedidos'
import { ExibicaoProdutos } from '@/empresa/configurador/ConfiguracaoFiltro'
import { NotaFiscal } from '@/modulos/nota-fiscal/NotaFiscal'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'
import { ProdutoBrowserItem } from '@/modulos/pedido/produtos/ProdutoBrowserItem'
import { preferencias } from '@/plataforma/preferencias'

const [A, B] = [EXEMPLO.SEM_PROBLEMAS, 10008]
const somente = (...ids: number[]) => BaseDadosFiltro.create().addFiltroEm('Produto.id_Produto', ids)

let empresa: Awaited<ReturnType<typeof iniciaVendas>>
beforeAll(async () => {
  empresa = await iniciaVendas({ configuracoes: { 'config.sistema.mobile.calculaTributacao': '2' } })
  const [a, b] = [await idLocal(A), await idLocal(B)]
  const acordos = [
    { idCliente: b, idProduto: 3, preco: 70 },
    { idCliente: a, idProduto: 3, preco: 80 },
    { idCliente: a, idProduto: 5, preco: 90, dataValidade: new Date(2020, 0, 1) },
    { idCliente: b, idProduto: 20, preco: 50 },
  ].map((acordo) => ({ ...acordo, idCombinacao: 0, sequencia: 1 }))
  await defineTabela('ItemListaPrecoCliente', acordos)
  await defineTabela('FaixaListaPrecoCliente', [...acordos, { ...acordos[1], sequencia: 2, preco: 75 }])
})
afterAll(() => empresa.fecha())

function esqueceOpcoes() {
  onTestFinished(() => preferencias.grava('ConfiguracaoFiltro-lojamodelo', '{}'))
}

// Own prices: 3 costs 99.90, 5 costs 109.90, 20 costs 69.90 and has expired in "Atacado"; 10 has left that list.
it.each([
  [1, A, LISTA.PADRAO, { 3: 99.9, 5: 109.9, 20: 69.9 }],
  [1, B, LISTA.ATACADO, { 3: 94.91, 5: 104.41 }],
  [2, A, 0, { 3: 80 }],
  [2, B, 0, { 3: 70, 20: 50 }],
  [3, A, 0, { 3: 80, 5: 109.9, 20: 69.9 }],
  [3, B, 0, { 3: 70, 5: 109.9, 20: 50 }],
  [4, A, LISTA.ATACADO, { 3: 80, 5: 104.41 }],
  [4, B, LISTA.REDE, { 3: 70, 5: 98.91, 20: 50 }],
])('in price mode %i customer %i with list %i is offered %o', async (tipoListaPreco, cliente, lista, precos) => {
  const { ids, escolha } = await abreBrowser({
    configuracoes: { 'config.tipoListaPreco': tipoListaPreco },
    cliente,
    filtro: somente(3, 5, 20, 24),
    prepara(pedido) {
      pedido.idListaPrecoProduto = pedido.cliente.idListaPreco = lista
      pedido.listasPreco = [1, 2, 3].map((idListaPrecoProduto) => ({ idListaPrecoProduto }))
    },
  })
  expect(
    ids()
      .map((id) => [id, escolha(id).valorUnitario])
      .sort(),
  ).toEqual(
    Object.entries(precos)
      .map(([id, preco]) => [Number(id), expect.closeTo(preco, 1)])
      .sort(),
  )
})

it.each([101, -1])('prices the neighbours of a product with %i price decimals', async (casas) => {
  const grupo = 'UPDATE GrupoProduto SET Percentual_Desconto_Acrescimo = ?'
  const produto = 'UPDATE Produto SET Casas_Decimais_Preco = ? WHERE id_Produto = 3'
  const grupos = await BaseDados.buscar('GrupoProduto')
  onTestFinished(async () => {
    await defineTabela('GrupoProduto', grupos)
    await BaseDados.execute(produto, [2])
  })
  await BaseDados.execute(grupo, [10])
  await BaseDados.execute(produto, [casas])
  const { escolha } = await abreBrowser({ filtro: somente(3, 5) })
  expect([escolha(3).valorUnitario, escolha(5).valorUnitario]).toEqual([99.9, 109.9])
})

it('offers nothing to a representative bound to lists of which none is valid, and each group once', async () => {
  const { pedido } = await montaBrowser({ configuracoes: { 'config.tipoListaPreco': 4 } })
  pedido.cliente.idListaPreco = LISTA.PADRAO
  const grupos = await ProdutoBrowserItem.busca(undefined, 'GrupoProduto', pedido)
  expect(grupos).toHaveLength(14)

  const semListas = await montaBrowser({ configuracoes: { 'config.tipoListaPreco': 1 } })
  semListas.pedido.listasPreco = []
  expect(await ProdutoBrowserItem.busca(undefined, undefined, semListas.pedido)).toEqual([])
})

it('lists every active product once, keeps the first rows as they are drawn, and blocks those without stock', async () => {
  const { browser, ids } = await abreBrowser({ prepara: (pedido) => Object.assign(pedido, { idListaPrecoProduto: 0 }) })
  const [primeira] = browser.listagem.lista.visiveis
  const ativos = (await BaseDados.buscar('Produto')).filter(({ inativo }) => !inativo)
  await vi.waitFor(() => expect(ids().sort()).toEqual(ativos.map(({ idProduto }) => idProduto).sort()))
  expect(browser.listagem.lista.visiveis[0]).toBe(primeira)
  expect(Loading.visivel).toBe(false)

  const comEstoque = await abreBrowser({
    configuracoes: { 'config.bloqueiaSelecaoProdutosSemEstoque': 1 },
    filtro: somente(3, 9),
  })
  expect(comEstoque.ids()).toEqual([3])
})

it('reads the rows in sight in as many statements as one, once, and not those that flew past', async () => {
  esqueceOpcoes()
  const configuracoes = { 'config.sistema.mobile.exibeHistoricoBrowserProduto': 1 }
  const { browser, pedido } = await abreBrowser({ configuracoes, filtro: somente() })
  const { fichas } = browser
  const vendidos = await NotaFiscal.buscaIdsProdutosVendidos(pedido.idCliente as number)
  const deUm = await contaInstrucoes(() => fichas.carrega([100]))
  fichas.exibe(99)()
  const deMuitos = await contaInstrucoes(() => fichas.carrega(vendidos.filter((id) => id < 99)))
  expect(deMuitos.length).toBeLessThanOrEqual(deUm.length)
  expect(fichas.get(99)).toBeUndefined()
  expect(await contaInstrucoes(() => fichas.carrega([100]))).toEqual([])

  const datas =
    fichas.get(Math.min(...vendidos))?.itensNotaFiscal.map((item) => Number(item.dataEmissaoOrdenacao)) ?? []
  expect(datas.length).toBeGreaterThan(0)
  expect(datas).toEqual([...datas].sort((a, b) => b - a))
})

it('keeps "Vendidos Anteriormente" under every search, and lists all when the invoices cannot be read', async () => {
  esqueceOpcoes()
  const { browser, pedido, ids, pesquisa } = await abreBrowser()
  const vendidos = await NotaFiscal.buscaIdsProdutosVendidos(pedido.idCliente as number)
  const nuncaVendidos = () => ids().filter((id) => !vendidos.includes(id))
  browser.listagem.opcoes.produtosVendidosAnteriormente.marcado = true
  await browser.listagem.aplicar()
  await pesquisa('a')
  expect(ids()).not.toEqual([])
  expect(nuncaVendidos()).toEqual([])
  expect(browser.listagem.estado.isSomenteVendidos).toBe(true)

  await falhaNaInstrucao(1, browser.listagem.aplicar, /ItemNotaFiscal/)
  expect(nuncaVendidos()).not.toEqual([])
  expect(browser.listagem.estado.isSomenteVendidos).toBe(false)
})

it('remembers the carousel, which lists no more than quick navigation does, and lets the newer search win', async () => {
  esqueceOpcoes()
  const { listagem } = (await abreBrowser()).browser
  listagem.opcoes.exibicaoProdutos = ExibicaoProdutos.CARROSEL
  await listagem.aplicar()

  const { browser, ids, pesquisa } = await abreBrowser({
    configuracoes: { 'config.sistema.mobile.quantidadeRegistrosNavegacaoRapida': 7 },
  })
  expect([browser.listagem.estado.exibicao, ids().length]).toEqual([ExibicaoProdutos.CARROSEL, 7])
  await Promise.all([pesquisa('camiseta'), pesquisa('zíper')])
  expect(ids()).toEqual([14])
})

it("keeps the user's sort through a search, and shows no other rows first", async () => {
  esqueceOpcoes()
  const { browser, ids, pesquisa } = await abreBrowser()
  await vi.waitFor(() => expect(ids().length).toBeGreaterThan(60))
  browser.listagem.lista.inverteOrdem(0)
  const ordenados = ids()
  await pesquisa('camiseta')
  expect(ids()).toEqual(ordenados.filter((id) => ids().includes(id)))
  await pesquisa('')
  expect(ids()).toEqual(ordenados)
  expect(browser.fichas.get(ordenados[0] as number)).toBeDefined()
})

it('tells that the list stops at its first rows', async () => {
  const { tela } = await montaBrowser()
  const semLimite = /^SELECT(?!.* LIMIT ).* FROM Produto .* ORDER BY/
  const alerta = await falhaNaInstrucao(1, () => alertaDe(tela.abre()), semLimite)
  expect(alerta).toContain('Não foi possível carregar todos os produtos!')
})

// Without the customer's discount every price would be too high.
it.each(['ListaPrecoRepresentante', 'DescontoEspecial'])(
  'tells once that %s could not be read, without the overlay',
  async (tabela) => {
    const { tela } = await montaBrowser({
      configuracoes: { 'config.percentualDescontoItem': 4 },
      cliente: EXEMPLO.DESCONTOS_ESPECIAIS,
    })
    const alerta = await alertaDe(falhaNaInstrucao(1, tela.abre, new RegExp(`FROM ${tabela}`)))
    expect([alerta, Loading.visivel, tela.browser.value]).toEqual([
      'Falha ao carregar as configurações!',
      false,
      undefined,
    ])
  },
)

const repete = (vendas: Partial<ItemNotaFiscal>[]) => (pedido: ObjetoPedido) => {
  pedido.dadosHistorico = { idCliente: pedido.idCliente as number, itens: vendas as ItemNotaFiscal[] }
}

it.each([
  ['the list', { 'config.sistema.mobile.inicializaPrecoListaItemHistorico': 1 }, [95.9, 0]],
  ['the sale', { 'config.sistema.mobile.inicializaPrecoListaItemHistorico': 2 }, [86.31, 0]],
  [
    'the sale, as a discount',
    {
      'config.sistema.mobile.inicializaPrecoListaItemHistorico': 2,
      'config.inicializaDescontoValorUnitarioLiquido': 1,
    },
    [95.9, 10],
  ],
])(
  'an order from the history chooses what was sold, whatever the row limit, at the price of %s',
  async (_, configuracoes, preco) => {
    const vendas = [3, 5, 13, 24].map((idProduto) => ({ idProduto, quantidadeVendida: 20, valorTotalItem: 1726.2 }))
    const { browser, pedido, ids, escolha, pesquisa } = await abreBrowser({
      configuracoes,
      filtro: BaseDadosFiltro.create().setLimit(2),
      prepara: repete([...vendas, { idProduto: 52, quantidadeVendida: 0, valorTotalItem: 0 }]),
    })
    expect([ids().length, browser.resumo.itensSelecionados, pedido.dadosHistorico.idCliente]).toEqual([4, 3, 0])
    expect([escolha(3).valorUnitario, escolha(3).percentualDesconto]).toEqual(preco)
    expect(escolha(52)).toMatchObject({ quantidade: 0, valorUnitario: 93.42 })
    await pesquisa('zíper')
    expect([ids(), browser.resumo.itensSelecionados]).toEqual([[14], 3])
  },
)

it('an order from the history repeats the newest sale of a product, which the history lists first', async () => {
  const { escolha } = await abreBrowser({
    configuracoes: { 'config.sistema.mobile.inicializaPrecoListaItemHistorico': 2 },
    prepara: repete([
      { idProduto: 13, quantidadeVendida: 0, valorTotalItem: 0 },
      { idProduto: 13, quantidadeVendida: 4, valorTotalItem: 196 },
      { idProduto: 13, quantidadeVendida: 9, valorTotalItem: 360 },
    ]),
  })
  expect(escolha(13)).toMatchObject({ quantidade: 4, valorUnitario: 49 })
})

it.each([
  ['its own type where it has one only', 1, TIPO_TRANSACAO_BONIFICACAO],
  ['sales where it may have several', 2, TIPO_TRANSACAO_VENDA],
])('a bonus order from the history gets %s', async (_, tipoUnico, tipoTransacao) => {
  const { browser, pedido } = await abreBrowser({
    configuracoes: {
      'config.sistema.mobile.tipoTransacaoUnicaPedido': tipoUnico,
      'config.sistema.mobile.inicializaPrecoListaItemHistorico': 2,
      'config.sistema.mobile.calculaTributacao': 2,
    },
    tipoTransacao: TIPO_TRANSACAO_BONIFICACAO,
    prepara: repete([{ idProduto: 13, quantidadeVendida: 4, valorTotalItem: 200 }]),
  })
  await browser.prosseguir()
  expect(pedido.itens).toMatchObject([{ tipoTransacao, quantidade: 4, valorUnitario: 50 }])
})

it('includes the products of the history that were never drawn, also when their first read failed', async () => {
  const vendas = [13, 52].map((idProduto) => ({ idProduto, quantidadeVendida: 2 }))
  const { tela, pedido } = await montaBrowser({ prepara: repete(vendas) })
  await alertaDe(falhaNaInstrucao(1, tela.abre, /FROM FaixaListaPrecoProduto/))
  await tela.browser.value?.prosseguir()
  expect(pedido.itens.map((item) => [item.idProduto, item.quantidade, item.valorUnitario])).toEqual([
    [13, 2, 49.9],
    [52, 2, 93.42],
  ])
})

it('chooses nothing by itself after the products of the history could not be listed', async () => {
  const { tela } = await montaBrowser({ prepara: repete([{ idProduto: 13, quantidadeVendida: 2 }]) })
  await alertaDe(falhaNaInstrucao(1, tela.abre, /FROM Produto /))
  await tela.browser.value?.fichas.carrega([13])
  expect(tela.browser.value?.resumo.itensSelecionados).toBe(0)
})
