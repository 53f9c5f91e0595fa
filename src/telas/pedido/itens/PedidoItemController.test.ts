import { LISTA } from '@servidor/empresa/geracao/precos'
import { CAMISETA, COM_GRADE, criaCamisetas } from '@testes/ferramentas/camiseta'
import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { contaInstrucoes } from '@testes/ferramentas/instrucoes'
import { iniciaVendas, novoPedido } from '@testes/ferramentas/pedidos'
import { aguardaDialogo } from '@testes/ferramentas/popups'
import { configura, defineTabela } from '@testes/ferramentas/tabelas'
import { afterAll, beforeAll, describe, expect, it, onTestFinished } from 'vitest'
import { reactive } from 'vue'
import { dialogos } from '@/base/mensagem/dialogos'
import { Loading } from '@/base/mensagem/Loading'
import { type Acao, navegacao } from '@/base/navegacao/navegacao'
import { textoVisivel } from '@/base/utils/textoSimples'
import { BaseDados } from '@/dados/db/BaseDados'
import { TipoPercentualCondicaoPagamento } from '@/dados/model/condicoes'
import { TIPO_TRANSACAO_FEIRA } from '@/dados/model/pedidos'
import type { DadosItem } from '@/modulos/pedido/ItemPedido'
import type { Observador } from '@/modulos/pedido/ObjetoPedido'
import { leitor } from '@/plataforma/leitor'
import { trocaPorta } from '@/plataforma/porta'
import { estadosPedido } from '../estados'
import type { DadosQuantidade } from '../scanner/aceitaQuantidade'
import type { SecaoTotais } from '../totais/ItemPedidoTotais'
import { type LinhaItem, PedidoItemController } from './PedidoItemController'

const { ACRESCIMO, DESCONTO } = TipoPercentualCondicaoPagamento
const ITENS = 'home-menu-lateral.pedido-manutencao.item'
let empresa: Awaited<ReturnType<typeof iniciaVendas>>
beforeAll(async () => {
  empresa = await iniciaVendas({ configuracoes: { 'config.sistema.mobile.calculaTributacao': '2' } })
  await criaCamisetas()
  navegacao.registra(estadosPedido)
})
afterAll(() => empresa.fecha())

async function monta(itens: DadosItem[], opcoes: { tipoTransacao?: number; action?: Acao; actionItem?: Acao } = {}) {
  const pedido = await novoPedido(itens, { observa: reactive as Observador, tipoTransacao: opcoes.tipoTransacao })
  navegacao.vai('home-menu-lateral.pedido-manutencao.capa', {}, { novaHistoria: true })
  navegacao.vai(ITENS)
  const tela = PedidoItemController({ pedido, action: opcoes.action ?? 'incluir' }, opcoes.actionItem)
  return { pedido, tela, linha: (posicao: number) => tela.lista.linhas?.[posicao] as LinhaItem }
}

function responde(...respostas: string[]) {
  const perguntas = respondeDialogos(...respostas)
  onTestFinished(perguntas.desfaz)
  return perguntas
}

async function escolheQuantidade(quantidadeDigitada: number) {
  const { pagina, fecha } = await aguardaDialogo<{ dados: DadosQuantidade }>('Quantidade Scanner')
  pagina.dados.quantidadeDigitada = quantidadeDigitada
  fecha(true)
}

it('copies and deletes items only when told to, with numbers and total following', async () => {
  const { pedido, tela, linha } = await monta([{ idProduto: CAMISETA }, { idProduto: COM_GRADE, quantidade: 2 }])
  await tela.inicia()
  responde('Não', 'Sim', 'Não', 'Sim')
  for (const operacao of [tela.duplicaItem, tela.duplicaItem]) await operacao(linha(1))
  for (const operacao of [tela.excluiItem, tela.excluiItem]) await operacao(linha(0))

  expect(tela.lista.linhas?.map(({ item }) => `${item.sequencia} ${item.idProduto}`)).toEqual(['1 9002', '2 9002'])
  expect(tela.valorItensSelecionados.value).toBeCloseTo(2 * (200 + 20))
  const [original, copia] = pedido.itens
  expect(copia?.itensGrade).toEqual(original?.itensGrade)
  expect(copia?.itensGrade[0]).not.toBe(original?.itensGrade[0])
})

it.each([
  [
    'Nenhuma lista de preço é válida para este pedido!<br>Isso depende do cliente, da condição de pagamento e do frete.',
    {},
  ],
  ['É necessário selecionar a condição de pagamento!', { 'config.utilizaListaPrecoCondicaoPagamento': 1 }],
])('opens over an empty list of products with the reason: %s', async (recusa, configuracoes) => {
  await configura(configuracoes)
  const { pedido, tela } = await monta([])
  Object.assign(pedido, { listasPreco: [], idCondicaoPagamento: 0 })
  const dialogos = responde()
  await tela.inicia()
  expect([dialogos.textos(), navegacao.atual?.estado]).toEqual([[recusa], ITENS])
})

it.each([
  ['lists restrict nobody', {}, 0],
  ["prices come from a mix's own lists", { 'config.sistema.mobile.utilizaMixProdutos': 1 }, 1],
  ['only agreed prices count', { 'config.tipoListaPreco': 2 }, 1],
  ['agreed prices come first, then own ones', { 'config.tipoListaPreco': 3 }, 1],
  ['agreed prices come first, then those of lists', { 'config.tipoListaPreco': 4 }, 1],
])("opens the products over a header's list that refuses the freight where %s", async (_, configuracoes, restritos) => {
  await configura(configuracoes)
  const listas = await BaseDados.buscar('ListaPrecoRepresentante')
  onTestFinished(async () => void (await defineTabela('ListaPrecoRepresentante', listas)))
  if (!restritos) await defineTabela('ListaPrecoRepresentante', [])
  const { pedido, tela } = await monta([])
  pedido.idListaPrecoProduto = LISTA.NORTE
  await tela.inicia()
  expect(navegacao.atual?.estado).toMatch(/produto-browser-item$/)
})

it('reads nothing for each item when it opens', async () => {
  const { tela } = await monta(Array(200).fill({ idProduto: CAMISETA }), { action: 'consultar' })
  expect((await contaInstrucoes(tela.inicia)).length).toBeLessThan(5)
  expect(tela.lista.linhas).toHaveLength(200)
})

it.each([
  { caso: 'an empty order', itens: [], abre: true },
  { caso: 'an order with items', itens: [{ idProduto: CAMISETA }], abre: false },
  { caso: 'the read-only list', itens: [], actionItem: 'consultar' as const, abre: false },
  { caso: 'a fair order from the history', itens: [], tipoTransacao: TIPO_TRANSACAO_FEIRA, historico: 1, abre: true },
])('opens the product browser for $caso: $abre', async ({ itens, historico = 0, abre, ...opcoes }) => {
  const { pedido, tela } = await monta(itens, opcoes)
  pedido.dadosHistorico.idCliente = historico
  await tela.inicia()
  expect(navegacao.atual?.estado.includes('produto-browser-item')).toBe(abre)
})

it("stays while an item breaks its group's limit", async () => {
  await configura({ 'config.percentualDescontoItem': 7 })
  const limite = { idListaPreco: LISTA.PADRAO, idGrupoProduto: 1, sequencia: 1, faixa: 99 }
  await defineTabela('FaixaListaPrecoGrupoProduto', [{ ...limite, percentualAcrescimoDesconto: -5 }])
  const { tela, linha } = await monta([{ idProduto: CAMISETA, percentualDesconto: 6 }])
  await tela.inicia()
  const { textos } = responde('OK')
  await tela.prosseguir()
  expect([navegacao.atual?.estado, ...textos()]).toEqual([ITENS, expect.stringContaining('Favor ajustar o item.')])
  linha(0).item.percentualDesconto = 5
  await tela.prosseguir()
  expect(navegacao.atual?.estado).toMatch(/capa$/)
})

describe('at a trade fair', () => {
  /** One run with the camera scripted; gives the alerts as the user reads them. */
  async function escaneia(inicia: () => Promise<void>, quantidade: number, codigos: (string | Error)[]) {
    const desfaz = trocaPorta(leitor, {
      async leVarios(_instrucao: string, aoLer: (codigo: string) => Promise<void>) {
        for (const codigo of codigos) await (codigo instanceof Error ? Promise.reject(codigo) : aoLer(codigo))
      },
    })
    onTestFinished(desfaz)
    const fim = inicia()
    await escolheQuantidade(quantidade)
    const { textos, desfaz: solta } = respondeDialogos()
    await fim.finally(solta)
    expect(Loading.visivel).toBe(false)
    return textos().map(textoVisivel)
  }
  const feira = { tipoTransacao: TIPO_TRANSACAO_FEIRA }

  it('a valid, a repeated, an unknown and a markup-carrying label add exactly one item', async () => {
    const { pedido, tela } = await monta([], feira)
    const codigos = ['00090020007', '00090020007', '00099990001', '</b><p>0007']
    expect(await escaneia(tela.inicia, 6, codigos)).toEqual([
      'Item duplicado!! \nProduto: 9002 Camiseta <b> (Combinação 7 Azul)',
      'Código de barras 00099990001 inválido! \nMotivo: Produto/combinação não existentes na base de dados!',
      'Código de barras </b><p>0007 inválido! \nMotivo: Código do produto ou da combinação não são números válidos!',
    ])
    expect(pedido.itens).toMatchObject([
      {
        ...feira,
        sequencia: 1,
        idCombinacao: 7,
        itensGrade: [{ itemGrade: 2, quantidade: 6 }],
        valorTotalLiquido: 720,
        valorIpi: 72,
        pesoLiquidoTotal: 3,
        idSituacaoTributariaIcms: 3,
      },
    ])
  })

  it.each([
    ['0007', 1, 'Não possui o mínimo de 5 caracteres'],
    ['00090010008', 1, 'Produto/combinação inativo!'],
    ['00090020007', 1.5, 'Não é possível adicionar quantidade com decimais em itens com grade!'],
    ['00090010007', 1, 'Item duplicado!!'],
    ['00090010000', 1, /não puderam ser incluídos:\n\nProduto: 9001$/],
  ])('refuses the label %s for a quantity of %d', async (codigo, quantidade, motivo) => {
    const { pedido, tela } = await monta([{ idProduto: CAMISETA, idCombinacao: 7 }], feira)
    await tela.inicia()
    expect(await escaneia(tela.novoItem, quantidade, [codigo])).toEqual([expect.stringMatching(motivo)])
    expect(pedido.itens).toHaveLength(1)
  })

  it("keeps what was read before the camera failed, at the customer's price", async () => {
    const { pedido, tela } = await monta([], feira)
    const faixa = { idCliente: pedido.idCliente, idProduto: CAMISETA, idCombinacao: 0, sequencia: 1, preco: 60 }
    await BaseDados.gravar('FaixaListaPrecoCliente', faixa)
    expect(await escaneia(tela.inicia, 2.346, ['90010007', new Error('sem luz')])).toEqual([
      'Não foi possível ler o código de barras (Erro: sem luz)',
    ])
    expect(pedido.itens).toMatchObject([{ quantidade: 2.35, valorUnitario: 60, itensGrade: [] }])
  })

  it.each([1, 2, 3, 4])('takes no price from an agreement that has ended, with lists of kind %i', async (tipo) => {
    await configura({ 'config.tipoListaPreco': tipo })
    const { pedido, tela } = await monta([], feira)
    const acordo = { idCliente: pedido.idCliente, idProduto: CAMISETA, idCombinacao: 0 }
    await defineTabela('ItemListaPrecoCliente', [{ ...acordo, dataValidade: new Date(2020, 0, 1) }])
    await defineTabela('FaixaListaPrecoCliente', [{ ...acordo, sequencia: 1, preco: 60 }])
    await escaneia(tela.inicia, 1, ['90010007'])
    expect(pedido.itens).toMatchObject([{ valorUnitario: 120 }])
  })

  it("a long press changes a fair item's quantity, sizes and weight, but not its price, and breaks no box", async () => {
    const tipos = [feira, { tipoTransacao: 1 }, { ...feira, idGradeFechada: 1 }]
    const itens = tipos.map((tipo) => ({ ...tipo, idProduto: COM_GRADE, valorUnitario: 90 }))
    const { tela, linha } = await monta(itens, feira)
    await tela.inicia()
    for (const posicao of [1, 2]) await tela.aceitaQuantidadeItem(linha(posicao))
    expect(dialogos.abertos).toEqual([])

    const recusada = tela.aceitaQuantidadeItem(linha(0))
    await escolheQuantidade(2.5)
    ;(await aguardaDialogo('Atenção')).fecha()
    await recusada
    expect(linha(0).item.quantidade).toBe(10)

    await Promise.all([tela.aceitaQuantidadeItem(linha(0)), escolheQuantidade(20)])
    const itensGrade = [{ itemGrade: 2, quantidade: 20 }]
    expect(linha(0).item).toMatchObject({ itensGrade, pesoLiquidoTotal: 10, valorTotalLiquido: 1800 })
  })
})

it.each([
  ['a discount in the header', { capa: 10, tipo: DESCONTO }, { percentualDesconto: 2 }, '1.000,00 0,00 118,00 882,00'],
  [
    'a surcharge in the header',
    { capa: 5, tipo: ACRESCIMO },
    { percentualDesconto: 2 },
    '1.000,00 50,00 21,00 1.029,00',
  ],
  ['a surcharge alone', { capa: 5, tipo: ACRESCIMO }, {}, '1.000,00 50,00 0,00 1.050,00'],
  ['half a cent', { capa: 0, tipo: DESCONTO }, { quantidade: 1, valorDesconto: 0.125 }, '100,00 0,00 0,12 99,88'],
])('the totals pop-up adds up with %s', async (_, { capa, tipo }, dados, esperado) => {
  const { pedido, tela } = await monta([{ idProduto: CAMISETA, ...dados }])
  Object.assign(pedido, { listaDescontoAcrescimo: [{ percentual: capa }], tipoPercentualCondicaoPagamento: tipo })
  pedido.calculaValorTotal()
  const fim = tela.exibeTotais()
  const { fecha } = await aguardaDialogo('Totais Itens')
  const { secoes } = (dialogos.abertos[0]?.propriedades ?? {}) as { secoes: SecaoTotais[] }
  fecha()
  await fim
  expect(secoes[0]?.linhas.map(({ valor }) => valor?.replace(/^R\$\s/, '')).join(' ')).toBe(esperado)
})
