import type { ValoresConfiguracoes } from '@servidor/empresa/configuracoes'
import { LISTA } from '@servidor/empresa/geracao/precos'
import { abreBrowser, aguardaTela, alertaDe, digita, type OpcoesBrowser } from '@testes/ferramentas/browserProdutos'
import { falhaNaInstrucao } from '@testes/ferramentas/instrucoes'
import { incluiItem, iniciaVendas } from '@testes/ferramentas/pedidos'
import { aguardaDialogo } from '@testes/ferramentas/popups'
import { afterAll, beforeAll, describe, expect, it, onTestFinished, vi } from 'vitest'
import { dialogos } from '@/base/mensagem/dialogos'
import { navegacao } from '@/base/navegacao/navegacao'
import { filtraLinhas } from '@/componentes/lista/pesquisa/filtraLinhas'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosFiltro } from '@/dados/db/BaseDadosFiltro'
import { TIPO_TRANSACAO_FEIRA, TIPO_TRANSACAO_TROCA } from '@/dados/model/pedidos'
import { avaliaExpressao } from '@/empresa/configurador/avaliaExpressao'
import type { LinhaCaixa } from '@/modulos/grade/GradeFechadaAceitacao'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import { soma } from '@/modulos/pedido/calculo/numeros'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'
import type { DadosProduto } from '@/modulos/pedido/produtos/dadosProduto'
import { chaveCombinacao } from '@/modulos/pedido/produtos/Escolha'
import { Calculador } from '@/modulos/pedido/tributacao/Calculador'
import type { JanelaCombinacoes } from './janelaCombinacoes'
import type { Browser } from './PedidoProdutoBrowserItemController'

/** Plain at 49.90; plain; in sizes at 99.90; in colours at 159.90; in colours and boxes; by length, in sixes. */
const [BOLSA, POCHETE, CALCA, SACOLA, SAPATO, ELASTICO] = [13, 100, 3, 43, 9, 76]
const SEM_GRADE = { 'config.aceitaGrade': 'false' }
const MISTO = { 'config.sistema.mobile.tipoTransacaoUnicaPedido': 2 }

let empresa: Awaited<ReturnType<typeof iniciaVendas>>
beforeAll(async () => {
  empresa = await iniciaVendas({ configuracoes: { 'config.sistema.mobile.calculaTributacao': '2' } })
})
afterAll(() => empresa.fecha())

/** No row is drawn: every tap comes before its product's price. */
const abre = <C extends string>(opcoes: OpcoesBrowser<C> = {}) =>
  abreBrowser({ filtro: BaseDadosFiltro.create().addFiltroEm('Produto.id_Produto', []), ...opcoes })
const itensDe = ({ itens }: ObjetoPedido) => itens.map((item) => [item.idProduto, item.quantidade, item.valorUnitario])
const quantidade = (browser: Browser, id: number, valor: number) =>
  digita(browser.aceitacaoQuantidade(id), 'Quantidade', { quantidade: valor })
const dadosProduto = (browser: Browser, id: number, valores: object) =>
  digita(browser.aceitacaoDescontoAcrescimo(id), 'Produto', valores)

async function escolheLista(browser: Browser, id: number, chave: number) {
  const toque = browser.escolheListaPreco(id)
  ;(await aguardaTela('exigeChave')).fecha({ chave })
  await toque
}

describe('quantities', () => {
  it('counts every tap that came before the price, and includes nothing before it', async () => {
    const { browser, pedido } = await abre({ prepara: (novo) => incluiItem(novo, { idProduto: CALCA }) })
    for (let toque = 0; toque < 13; toque++) void browser.adicionaQuantidade(BOLSA)
    void browser.diminuiQuantidade(BOLSA)
    await Promise.all([browser.prosseguir(), browser.prosseguir()])
    await browser.prosseguir()
    expect(itensDe(pedido).slice(1)).toEqual([[BOLSA, 12, 47.9]])
    expect(pedido.itens[1]).toMatchObject({ sequencia: 2, idListaPrecoProduto: LISTA.PADRAO })
    expect(pedido.itens[1]?.indice).toBeUndefined()
    expect(navegacao.atual?.estado).toBe('home-menu-lateral.pedido-manutencao.item')
  })

  it('includes a tap that comes while the items are checked', async () => {
    const { browser, pedido } = await abre()
    await browser.adicionaQuantidade(BOLSA)
    const inclusao = browser.prosseguir()
    for (let vez = 0; vez < 12; vez++) await Promise.resolve()
    expect(pedido.itens).toEqual([])
    await Promise.all([inclusao, browser.adicionaQuantidade(POCHETE)])
    expect(pedido.itens.map((item) => item.idProduto)).toEqual([BOLSA, POCHETE])
  })

  it('counts no tap on a product whose lists could not be read, says so, and tries again', async () => {
    const { browser, escolha } = await abre()
    const toque = falhaNaInstrucao(1, () => browser.adicionaQuantidade(BOLSA), /FROM FaixaListaPrecoProduto/)
    expect(await alertaDe(toque)).toBe('Não foi possível carregar o preço do produto!')
    await browser.adicionaQuantidade(BOLSA)
    expect(escolha(BOLSA)).toMatchObject({ quantidade: 1, valorUnitario: 49.9 })
  })

  it('follows the ranges, leaves a clearance price above its last one, and asks again for a price that failed', async () => {
    const { browser, pedido, escolha } = await abre({
      configuracoes: { ...SEM_GRADE, 'config.utilizaListaPrecoValidacaoListaPreco': 2 },
      prepara: (novo) => novo.listasPreco?.push({ idListaPrecoProduto: LISTA.PONTA_DE_ESTOQUE }),
    })
    await escolheLista(browser, CALCA, LISTA.PONTA_DE_ESTOQUE)
    await quantidade(browser, CALCA, 60)
    expect(browser.resumo.valorItensSelecionados).toBeCloseTo(60 * escolha(CALCA).valorUnitarioLiquido)
    expect(escolha(CALCA).valorUnitario).toBe(69.93)
    await falhaNaInstrucao(1, () => browser.adicionaQuantidade(CALCA), /FROM Produto/)
    expect(await alertaDe(falhaNaInstrucao(1, browser.prosseguir, /FROM Produto/))).toContain('incluir os produtos')
    await browser.prosseguir()
    expect(itensDe(pedido)).toEqual([[CALCA, 61, 99.9]])
  })

  it("counts in the order's type, never below 0, and only sales in the goods value", async () => {
    const { browser, escolha } = await abre({ tipoTransacao: TIPO_TRANSACAO_TROCA })
    await digita(browser.aceitacaoQuantidade(ELASTICO), 'Quantidade', { quantidadeTroca: 1.104 })
    await browser.diminuiQuantidade(ELASTICO)
    await browser.diminuiQuantidade(ELASTICO)
    expect(escolha(ELASTICO)).toMatchObject({ quantidade: 0, quantidadeTroca: 0.1 })
    expect(browser.resumo).toMatchObject({ itensSelecionados: 1, valorItensSelecionados: 0 })
    await digita(browser.aceitacaoQuantidade(ELASTICO), 'Quantidade', { quantidadeTroca: undefined })
    expect(browser.resumo.itensSelecionados).toBe(0)
  })

  it('makes an item of each type, in the order of choice, with the discount on the sale alone', async () => {
    const { browser, pedido } = await abre({ configuracoes: MISTO })
    await digita(browser.aceitacaoQuantidade(POCHETE), 'Quantidade', { quantidadeTroca: 2, quantidade: 10 })
    await browser.adicionaQuantidade(BOLSA)
    await dadosProduto(browser, POCHETE, { percentualDesconto: 2 })
    await browser.prosseguir()
    expect(pedido.itens.map((item) => [item.idProduto, item.tipoTransacao, item.percentualDesconto || 0])).toEqual([
      [POCHETE, 1, 2],
      [POCHETE, 2, 0],
      [BOLSA, 1, 0],
    ])
  })

  it('includes all three decimals of goods sold by weight', async () => {
    const comCasas = (casas: number) =>
      BaseDados.execute('UPDATE Produto SET Casas_Decimais_Quantidade = ? WHERE id_Produto = ?', [casas, BOLSA])
    await comCasas(3)
    onTestFinished(async () => void (await comCasas(0)))
    const { browser, pedido } = await abre()
    await quantidade(browser, BOLSA, 12.125)
    await browser.prosseguir()
    expect(itensDe(pedido)).toEqual([[BOLSA, 12.125, 47.9]])
  })

  it('refuses plus on sizes, on colours and on a product that the order has, and only warns of a multiple', async () => {
    const { browser, escolha } = await abre({
      configuracoes: { 'config.itensRepetidosPedido': 3 },
      prepara: (novo) => incluiItem(novo, { idProduto: BOLSA }),
    })
    expect(await alertaDe(browser.adicionaQuantidade(CALCA))).toContain('utiliza grade')
    expect(await alertaDe(browser.adicionaQuantidade(SACOLA))).toContain('utiliza combinação')
    expect(await alertaDe(browser.adicionaQuantidade(BOLSA))).toContain('Produto já informado!')
    expect(browser.resumo.itensSelecionados).toBe(0)
    expect(await alertaDe(quantidade(browser, ELASTICO, 7))).toContain('deve ser múltipla da quantidade: 6')
    expect(escolha(ELASTICO)).toMatchObject({ quantidade: 7, produtoAlerta: true })
  })

  it('takes another product into an order that holds one twice, as two closed grids leave it', async () => {
    const { browser } = await abre({
      configuracoes: { 'config.itensRepetidosPedido': 3 },
      prepara: (novo) => Promise.all([1, 2].map(() => incluiItem(novo, { idProduto: SAPATO }))),
    })
    void browser.adicionaQuantidade(BOLSA)
    await vi.waitFor(() => expect(browser.resumo.itensSelecionados).toBe(1), 10_000)
  })

  it('asks before a chosen quantity is left behind, even one that still waits for its price', async () => {
    const { browser } = await abre()
    const tela = navegacao.atual
    void browser.adicionaQuantidade(BOLSA)
    const saida = browser.sair()
    ;(await aguardaDialogo('Confirmação')).fecha(false)
    await saida
    expect(navegacao.atual).toBe(tela)
    await browser.diminuiQuantidade(BOLSA)
    await browser.sair()
    expect(navegacao.atual).not.toBe(tela)
  })
})

describe('blocked repeats', () => {
  const CAIXAS: ValoresConfiguracoes = { 'config.aceitaGradeFechada': 'true' }
  const NO_PRODUTO: ValoresConfiguracoes = { 'config.sistema.mobile.localAceitacaoQuantidadeItem': 2 }

  /** The order holds a sale of the product; `quantidadeVendida` is what the history chooses of it again. */
  const abreCom = (idProduto: number, configuracoes: ValoresConfiguracoes, quantidadeVendida = 0) =>
    abre({
      configuracoes: { ...configuracoes, 'config.itensRepetidosPedido': 3 },
      prepara(novo) {
        const itens = [{ serie: '1', numero: 1, sequencia: 1, idProduto, quantidadeVendida }]
        if (quantidadeVendida) novo.dadosHistorico = { idCliente: 1, itens }
        return incluiItem(novo, { idProduto })
      },
    })

  it.each<[string, number, object, (browser: Browser) => Promise<void>]>([
    ['the size grid', CALCA, {}, (browser) => browser.aceitacaoGrade(CALCA)],
    ['a closed grid', SAPATO, CAIXAS, (browser) => browser.aceitacaoGrade(SAPATO)],
    ['the quantity pop-up', BOLSA, {}, (browser) => browser.aceitacaoQuantidade(BOLSA)],
    ["the product's pop-up", BOLSA, NO_PRODUTO, (browser) => dadosProduto(browser, BOLSA, { quantidade: 2 })],
  ])('get no quantity through %s', async (_, id, configuracoes, toque) => {
    const { browser } = await abreCom(id, configuracoes)
    expect(await alertaDe(toque(browser))).toContain('Produto já informado!')
    expect(browser.resumo.itensSelecionados).toBe(0)
  })

  it('go by the type that is raised', async () => {
    const { browser, pedido } = await abreCom(BOLSA, MISTO)
    expect(await alertaDe(quantidade(browser, BOLSA, 1))).toContain('Tipo de transação: Venda')
    await digita(browser.aceitacaoQuantidade(BOLSA), 'Quantidade', { quantidadeTroca: 1, quantidadeBonificacao: 2 })
    await browser.prosseguir()
    expect(pedido.itens.map((item) => item.tipoTransacao)).toEqual([1, 2, 3])
  })

  it('let a quantity from the history be lowered, split and included, but not raised', async () => {
    const { browser, pedido, escolha } = await abreCom(CALCA, {}, 6)
    async function rateia(total: number, isOutroTotal = false) {
      const toque = browser.aceitacaoGrade(CALCA)
      const { pagina, fecha } = await aguardaDialogo<{ linhas: object[] }>('Grade')
      Object.assign(pagina.linhas[0] ?? {}, { quantidade: total })
      fecha(true)
      if (isOutroTotal) (await aguardaDialogo('Confirmação')).fecha(true)
      await toque
    }
    await quantidade(browser, CALCA, 4)
    expect(await alertaDe(rateia(5, true))).toContain('Produto já informado!')
    expect(escolha(CALCA)).toMatchObject({ quantidade: 4, itensGrade: [] })
    await rateia(4)
    await browser.prosseguir()
    expect(pedido.itens[1]).toMatchObject({ idProduto: CALCA, quantidade: 4 })
  })
})

describe('the inclusion', () => {
  it('includes nothing when one product is refused, and lists the chosen ones with that one marked', async () => {
    const { browser, pedido, ids } = await abre({
      configuracoes: { ...SEM_GRADE, 'config.bloqueiaQuantidadeMinimaVenda': 2 },
    })
    expect(await alertaDe(browser.prosseguir())).toBe('Selecione pelo menos 1 produto!')
    for (const id of [BOLSA, 21, POCHETE]) await browser.adicionaQuantidade(id)
    expect(await alertaDe(browser.prosseguir())).toContain('é inferior a quantidade mínima: 3')
    expect([pedido.itens, ids(), browser.resumo.produtoInconsistente]).toEqual([[], [BOLSA, 21, POCHETE], 21])

    await quantidade(browser, 21, 3)
    expect(browser.resumo.produtoInconsistente).toBeUndefined()
    await browser.prosseguir()
    expect(pedido.itens).toHaveLength(3)
  })

  it.each([
    ['do produto', {}],
    ['do pedido em "ADICIONAIS"', { 'config.tipoListaPreco': 4 }],
  ])('asks for the list %s where a product has no price without one', async (onde, configuracoes) => {
    const { browser } = await abre({
      configuracoes,
      prepara(novo) {
        novo.idListaPrecoProduto = novo.cliente.idListaPreco = 0
      },
    })
    await browser.adicionaQuantidade(BOLSA)
    expect(await alertaDe(browser.prosseguir())).toMatch(
      new RegExp(`^O valor unitário do item .* não foi informado!\nSelecione a lista de preço ${onde}.$`),
    )
  })

  it('gives a header without a list that of the first product', async () => {
    const { browser, pedido } = await abre({
      prepara(novo) {
        novo.idListaPrecoProduto = novo.cliente.idListaPreco = 0
      },
    })
    await browser.adicionaQuantidade(BOLSA)
    expect(await alertaDe(browser.prosseguir())).toContain('O valor unitário do item')
    await escolheLista(browser, BOLSA, LISTA.PADRAO)
    await browser.prosseguir()
    expect([pedido.idListaPrecoProduto, itensDe(pedido)]).toEqual([LISTA.PADRAO, [[BOLSA, 1, 49.9]]])
  })

  it('asks for the taxes of many items a few at a time', async () => {
    const { browser, pedido } = await abre({
      configuracoes: { ...SEM_GRADE, 'config.utilizaCombinacao': 1, 'config.sistema.mobile.calculaTributacao': 1 },
    })
    const perguntas = vi.spyOn(Calculador, 'inicializaItem')
    onTestFinished(() => perguntas.mockRestore())
    for (const id of [1, 2, 3, 4, 5, SAPATO, BOLSA, SACOLA, POCHETE]) await browser.adicionaQuantidade(id)
    await browser.prosseguir()
    expect([pedido.itens.length, perguntas.mock.calls.length]).toEqual([9, 6])
    expect(pedido.valorTotal).toBeCloseTo(browser.resumo.valorItensSelecionados)
    await vi.waitFor(() => expect(pedido.possuiDadosTributacao).toBe(true), 10_000)
  })

  it('makes a sale of each closed grid, with its own sizes and boxes', async () => {
    const { browser, pedido } = await abre({
      configuracoes: { 'config.aceitaGradeFechada': 'true', 'config.itensRepetidosPedido': 3 },
    })
    const toque = browser.aceitacaoGrade(SAPATO)
    const { pagina, fecha } = await aguardaDialogo<{ linhas: LinhaCaixa[] }>('Grade Fechada')
    const grades = [...new Set(pagina.linhas.map((linha) => linha.idGradeFechada))]
    for (const linha of pagina.linhas) {
      linha.quantidade = (linha.quantidadeTamanho ?? 0) * (grades.indexOf(linha.idGradeFechada) + 1)
    }
    fecha(true)
    await toque
    await browser.prosseguir()
    expect(pedido.itens.map((item) => [item.idGradeFechada, item.quantidadeCaixa])).toEqual([
      [grades[0], 1],
      [grades[1], 2],
    ])
    await pedido.gravar()
  })
})

describe("the product's pop-up", () => {
  async function campos(browser: Browser, id: number) {
    const toque = browser.aceitacaoDescontoAcrescimo(id)
    const { pagina, fecha } = await aguardaDialogo<{ campos: string[] }>('Produto')
    fecha()
    await toque
    return pagina.campos
  }

  it('keeps a promotional price closed, and offers no quantities for a product in colours', async () => {
    const { browser } = await abre({ configuracoes: { 'config.sistema.mobile.localAceitacaoQuantidadeItem': 2 } })
    expect(await campos(browser, BOLSA)).toEqual(expect.arrayContaining(['valorUnitario', 'quantidade']))
    expect(await campos(browser, 16)).not.toContain('valorUnitario')
    expect(await campos(browser, SACOLA)).not.toContain('quantidade')
  })

  it('keeps a typed price within its range and through a search, and only warns of a limit', async () => {
    const { browser, escolha, pesquisa } = await abre()
    await dadosProduto(browser, BOLSA, { valorUnitario: 51 })
    await quantidade(browser, BOLSA, 11)
    await pesquisa('bolsa')
    expect(escolha(BOLSA).valorUnitario).toBe(51)
    await browser.adicionaQuantidade(BOLSA)
    expect(escolha(BOLSA).valorUnitario).toBe(47.9)
    expect(await alertaDe(dadosProduto(browser, BOLSA, { percentualDesconto: 90 }))).toContain('diferente do permitido')
    expect(escolha(BOLSA).percentualDesconto).toBe(90)
  })

  it.each([
    [
      { 'config.inicializaDescontoValorUnitarioLiquido': 1 },
      { valorUnitarioLiquido: 44.91 },
      { percentualDesconto: 10 },
    ],
    [{ 'config.inicializaDescontoValorUnitarioLiquido': 1 }, { valorUnitarioLiquido: 52 }, { valorUnitario: 52 }],
    [
      { 'config.sistema.mobile.geraPercentualAcrescimoValor': 1 },
      { valorAcrescimoVirtual: 9.98 },
      { percentualAcrescimo: 10 },
    ],
    [
      { 'config.sistema.mobile.geraPercentualAcrescimoValor': 1 },
      { percentualAcrescimo: 10 },
      { valorAcrescimoVirtual: 9.98 },
    ],
    [
      { 'config.aceitaBotaoCalculo': 1 },
      { itensDesconto: [{ percentual: 10 }, { percentual: 20 }] },
      { percentualDesconto: 28 },
    ],
    [{}, { quantidade: 0 }, { quantidade: 0 }],
    [{}, { quantidade: undefined }, { quantidade: 2 }],
  ])('with %o, typing %o on two pieces gives %o', async (configuracoes, digitado, esperado) => {
    const { browser, escolha } = await abre({ configuracoes: { ...configuracoes, 'config.controlaDescontoMaximo': 2 } })
    await quantidade(browser, BOLSA, 2)
    await dadosProduto(browser, BOLSA, digitado)
    expect(escolha(BOLSA)).toMatchObject(esperado)
  })

  it('going back does nothing while the products are on their way into the order', async () => {
    const { browser, pedido } = await abre()
    await quantidade(browser, BOLSA, 1)
    const inclusao = browser.prosseguir()
    await browser.sair()
    expect(dialogos.abertos).toEqual([])
    await inclusao
    expect(itensDe(pedido)).toHaveLength(1)
  })

  it('a refused product stands in the middle of the list, also of one that the user has sorted', async () => {
    const { browser, ids } = await abre()
    for (const id of [POCHETE, BOLSA]) await quantidade(browser, id, 1)
    await alertaDe(dadosProduto(browser, BOLSA, { percentualDesconto: 90 }))
    const { lista } = browser.listagem
    const nomes = lista.ordens.findIndex(({ nome }) => /descri/i.test(nome))
    const centrais: unknown[] = []
    for (let vez = 0; vez < 2; vez++) {
      lista.inverteOrdem(Math.max(nomes, 0))
      lista.rolagem = { centraliza: (indice: number) => void centrais.push(ids()[indice]) } as typeof lista.rolagem
      await alertaDe(browser.prosseguir())
    }
    expect(centrais).toEqual([BOLSA, BOLSA])
  })

  it('shows the price before the discount again when that is emptied', async () => {
    const configuracoes = { 'config.inicializaDescontoValorUnitarioLiquido': 1 }
    const { browser } = await abre({ configuracoes })
    const toque = browser.aceitacaoDescontoAcrescimo(BOLSA)
    const { pagina, fecha } = await aguardaDialogo<{ dados: DadosProduto; aoMudar(campo: string): void }>('Produto')
    const liquidos = [10, undefined].map((percentualDesconto) => {
      Object.assign(pagina.dados, { valorUnitario: 60, percentualDesconto })
      pagina.aoMudar('percentualDesconto')
      return pagina.dados.valorUnitarioLiquido
    })
    expect(liquidos).toEqual([44.91, 60])
    fecha()
    await toque
  })

  it.each([0, undefined])('withdraws a money surcharge that is set to %s', async (valorAcrescimo) => {
    const { browser, pedido } = await abre({ configuracoes: { 'config.controlaDescontoMaximo': 2 } })
    await quantidade(browser, BOLSA, 2)
    await dadosProduto(browser, BOLSA, { valorAcrescimo: 25 })
    await dadosProduto(browser, BOLSA, { valorAcrescimo })
    await browser.prosseguir()
    expect(pedido.itens[0]?.valorTotalLiquido).toBe(99.8)
  })

  it("doesn't wipe the customer's special discount on Ok", async () => {
    const configuracoes = {
      'config.percentualDescontoItem': 4,
      'config.aceitaBotaoCalculo': 1,
      'config.controlaDescontoMaximo': 2,
    }
    const { browser, escolha } = await abre({ configuracoes, cliente: 10013 })
    await dadosProduto(browser, BOLSA, {})
    expect(browser.configuracoes.percentualDescontoEspecial).toBeGreaterThan(0)
    expect(escolha(BOLSA).percentualDesconto).toBe(browser.configuracoes.percentualDescontoEspecial)
  })
})

describe('combinations', () => {
  async function naJanela(
    browser: Browser,
    id: number,
    trabalho: (janela: JanelaCombinacoes) => Promise<unknown>,
    confirma?: true,
  ) {
    const toque = browser.aceitaCombinacao(id)
    const { janela, fecha } = await aguardaTela<{ janela: JanelaCombinacoes }>('janela')
    await trabalho(janela)
    fecha(confirma)
    await toque
  }
  const cor = ({ lista }: JanelaCombinacoes, posicao: number) =>
    lista.visiveis[posicao] as JanelaCombinacoes['lista']['visiveis'][number]
  const mais = (posicao: number) => (janela: JanelaCombinacoes) =>
    janela.adicionaQuantidadeCombinacao(cor(janela, posicao))

  const cores = (browser: Browser, ...quantidades: number[]) =>
    naJanela(browser, SACOLA, async (janela) => {
      for (const [posicao, quantidade] of quantidades.entries()) {
        await digita(janela.aceitaQuantidadeCominacao(cor(janela, posicao)), 'Quantidade', { quantidade })
      }
    })
  /** Sold at 150 each, a price that the order keeps. */
  const repeteVenda = (quantidadeVendida: number) =>
    abre({
      configuracoes: {
        'config.sistema.mobile.inicializaPrecoListaItemHistorico': 2,
        'config.controlaDescontoMaximo': 2,
      },
      prepara(novo) {
        const venda = { idProduto: SACOLA, quantidadeVendida, valorTotalItem: 150 * quantidadeVendida }
        novo.dadosHistorico = { idCliente: 1, itens: [{ serie: '1', numero: 1, sequencia: 1, ...venda }] }
      },
      filtro: undefined,
    })
  const mercadorias = ({ itens }: ObjetoPedido) => soma(itens, (item) => item.valorTotalLiquido)
  const precos = ({ itens }: ObjetoPedido) => itens.map((item) => [item.valorUnitarioPadrao, item.valorUnitario])

  it.each([
    [{}, [{ percentualDesconto: 5, observacao: 'Sem alça' }], { percentualDesconto: 5, observacao: 'Sem alça' }],
    [
      {},
      [
        { percentualDesconto: 5, observacao: 'Sem alça' },
        { percentualDesconto: undefined, observacao: undefined },
      ],
      { percentualDesconto: 0, observacao: '' },
    ],
    [
      { 'config.utilizaOrdemCompra': 3 },
      [{ valorAcrescimo: 4, ordemCompra: 'A7' }],
      { valorAcrescimo: 4, ordemCompra: 'A7' },
    ],
    [
      { 'config.aceitaBotaoCalculo': 1 },
      [{ itensDesconto: [{ percentual: 2 }, { percentual: 1 }] }],
      { percentualDesconto: 2.98, itensDesconto: [2, 1, 0, 0, 0, 0].map((percentual) => ({ percentual })) },
    ],
  ])('with %j, take %j from their product, in the total shown too', async (configuracoes, digitados, esperado) => {
    const { browser, pedido } = await abre({ configuracoes })
    await cores(browser, 2, 12)
    for (const valores of digitados) await dadosProduto(browser, SACOLA, valores)
    const { valorItensSelecionados } = browser.resumo
    await browser.prosseguir()
    expect(pedido.itens).toMatchObject([esperado, esperado])
    expect(mercadorias(pedido)).toBeCloseTo(valorItensSelecionados)
  })

  it.each([
    [[155], [155, 155]],
    [
      [155, undefined],
      [159.9, 153.5],
    ],
    [
      [155, 159.9],
      [159.9, 153.5],
    ],
  ])("keep their own ranges' standard prices, and after typing %j cost %j", async (digitados, [duas, doze]) => {
    const { browser, pedido, escolha } = await abre()
    await cores(browser, 2, 1)
    for (const valorUnitario of digitados) await dadosProduto(browser, SACOLA, { valorUnitario })
    await cores(browser, 2, 12)
    await browser.prosseguir()
    expect(escolha(SACOLA).valorUnitarioLiquido).toBe(duas)
    expect(precos(pedido)).toEqual([
      [159.9, duas],
      [153.5, doze],
    ])
  })

  it.each([
    [{}, 159.9],
    [{ valorUnitario: 155 }, 155],
  ])("take a typed price and never a past sale's: after %j the row shows and orders %d", async (digitado, preco) => {
    const { browser, pedido, escolha } = await repeteVenda(20)
    await dadosProduto(browser, SACOLA, digitado)
    await cores(browser, 2)
    await browser.prosseguir()
    expect([escolha(SACOLA).valorUnitarioLiquido, precos(pedido)]).toEqual([preco, [[159.9, preco]]])
  })

  it('take no typed price in a range whose promotional price is closed', async () => {
    async function promove(precoPromocional: number, dataValidadePromocao?: Date) {
      const linha = { idListaPrecoProduto: LISTA.PADRAO, idProduto: SACOLA }
      const item = await BaseDados.buscarPrimeiro('ItemListaPrecoProduto', linha)
      const faixa = await BaseDados.buscarPrimeiro('FaixaListaPrecoProduto', { ...linha, sequencia: 2 })
      await BaseDados.regravar('ItemListaPrecoProduto', { ...item, dataValidadePromocao })
      await BaseDados.regravar('FaixaListaPrecoProduto', { ...faixa, precoPromocional })
      ListaPrecoPedido.clearCache()
    }
    await promove(140, new Date(2099, 0, 1))
    onTestFinished(() => promove(0))
    const { browser, pedido } = await abre()
    await dadosProduto(browser, SACOLA, { valorUnitario: 155 })
    await cores(browser, 2, 12)
    await browser.prosseguir()
    expect(pedido.itens.map((item) => item.valorUnitario)).toEqual([155, 140])
  })

  it('change list with their product, each at its own range, or not at all', async () => {
    const { browser, pedido } = await abre({
      configuracoes: { 'config.utilizaListaPrecoValidacaoListaPreco': 2, 'config.percentualDescontoItem': 5 },
      prepara: (novo) => novo.listasPreco?.push({ idListaPrecoProduto: LISTA.ATACADO }),
    })
    await cores(browser, 6, 48)
    await alertaDe(falhaNaInstrucao(1, () => escolheLista(browser, SACOLA, LISTA.ATACADO), /FROM CondicaoListaPreco/))
    const listas = () => browser.fichas.get(SACOLA)?.itensCombinacao.map((cada) => cada.idListaPrecoProduto)
    expect(listas()).toEqual([LISTA.PADRAO, LISTA.PADRAO])
    await escolheLista(browser, SACOLA, LISTA.ATACADO)
    await browser.prosseguir()
    expect(pedido.itens.map((item) => item.idListaPrecoProduto)).toEqual([LISTA.ATACADO, LISTA.ATACADO])
    expect(precos(pedido)).toEqual([
      [151.91, 151.91],
      [140.71, 140.71],
    ])
  })

  it('share a derived surcharge, which stays the money typed when a quantity changes', async () => {
    const { browser, pedido } = await abre({
      configuracoes: { 'config.sistema.mobile.geraPercentualAcrescimoValor': 1 },
    })
    await cores(browser, 2, 3)
    await dadosProduto(browser, SACOLA, { percentualAcrescimo: 2 })
    expect(browser.resumo.valorItensSelecionados).toBeCloseTo(5 * 159.9 + 15.99, 1)
    await cores(browser, 2, 12)
    await browser.prosseguir()
    expect(mercadorias(pedido)).toBeCloseTo(2 * 159.9 + 12 * 153.5 + 15.99, 1)
  })

  it("are warned of a limit by their own range's price", async () => {
    const { browser } = await abre()
    await cores(browser, 12)
    expect(await alertaDe(dadosProduto(browser, SACOLA, { percentualDesconto: 50 }))).toContain(
      'Valor do item R$: 76.75',
    )
  })

  it.each([
    ['going back', 5, false, undefined],
    ['going back after one was taken back', 5, true, undefined],
    ['confirming', 0, false, true],
  ] as const)("with none chosen, %s leaves %d of a past sale's 5", async (_, restam, hesita, confirma) => {
    const { browser, escolha } = await repeteVenda(5)
    await naJanela(
      browser,
      SACOLA,
      async (janela) => {
        if (!hesita) return
        await mais(0)(janela)
        await janela.diminuiQuantidadeCombinacao(cor(janela, 0))
      },
      confirma,
    )
    expect([escolha(SACOLA).quantidade, browser.resumo.valorItensSelecionados]).toEqual([restam, restam * 150])
  })

  it('start from what is chosen after a search, and are ordered in place of their product', async () => {
    const { browser, pedido, pesquisa } = await repeteVenda(5)
    await naJanela(browser, SACOLA, mais(0))
    await pesquisa('zíper')
    await naJanela(browser, SACOLA, (janela) => Promise.all([mais(0)(janela), mais(1)(janela)]))
    const dataEntrega = new Date(2099, 0, 1)
    await dadosProduto(browser, SACOLA, { dataEntrega, valorUnitario: 160 })
    expect(browser.resumo.itensSelecionados).toBe(2)

    await browser.prosseguir()
    expect(itensDe(pedido)).toEqual([
      [SACOLA, 2, 160],
      [SACOLA, 1, 160],
    ])
    expect(pedido.itens.map((item) => [!!item.idCombinacao, item.dataEntrega])).toEqual(
      Array(2).fill([true, dataEntrega]),
    )
  })

  it("take a typed quantity also where their product's is typed in its pop-up", async () => {
    const { browser } = await abre({ configuracoes: { 'config.sistema.mobile.localAceitacaoQuantidadeItem': 2 } })
    await cores(browser, 60)
    expect(browser.fichas.get(SACOLA)?.itensCombinacao.map((cor) => cor.quantidade)).toEqual([60])
  })

  it("carry their product's promotion, and close its grid button", async () => {
    const { browser, pedido } = await abre({ configuracoes: SEM_GRADE })
    await naJanela(browser, 64, mais(0))
    expect(await alertaDe(browser.aceitacaoGrade(64))).toContain('utiliza combinação')
    await browser.prosseguir()
    expect(pedido.itens).toMatchObject([{ idProduto: 64, carregadoPrecoPromocional: true }])
  })

  it('take the quantity of a trade fair on their first size', async () => {
    const { browser, pedido } = await abre({ tipoTransacao: TIPO_TRANSACAO_FEIRA })
    await naJanela(browser, 1, (janela) =>
      digita(janela.aceitaQuantidadeCominacao(cor(janela, 0)), 'Quantidade Scanner', { quantidadeDigitada: 6 }),
    )
    await browser.prosseguir()
    expect(pedido.itens).toMatchObject([{ tipoTransacao: 6, quantidade: 6, itensGrade: [{ quantidade: 6 }] }])
  })

  it("keep their product for the layout's texts, and out of the search", async () => {
    const { browser } = await abre()
    await naJanela(browser, SACOLA, async (janela) => {
      expect(avaliaExpressao('produto.referencia', cor(janela, 0))).toBe('BO1043')
      for (const doRegistro of ['BO1043', String(SACOLA)]) {
        expect(await filtraLinhas(janela.lista.visiveis, doRegistro)).toEqual([])
      }
    })
  })

  it('of different products never share a key', () => {
    expect(chaveCombinacao({ idProduto: 12, idCombinacao: 34 })).not.toBe(
      chaveCombinacao({ idProduto: 123, idCombinacao: 4 }),
    )
  })
})
