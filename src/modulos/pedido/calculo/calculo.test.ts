import { describe, expect, it } from 'vitest'
import { ObjetoItem } from '../ObjetoItem'
import { ObjetoPedido } from '../ObjetoPedido'
import { seisEntradas } from './cascata'
import { ItemPedidoDesconto } from './ItemPedidoDesconto'
import { PedidoItemInicializadorDesconto as Conversao } from './PedidoItemInicializadorDesconto'
import { PedidoMargemLucro } from './PedidoMargemLucro'
import { totaisItens } from './totais'

type Capa = Partial<ObjetoPedido>
type Item = Partial<ObjetoItem>

const percentuais = (...valores: number[]) => seisEntradas(valores.map((percentual) => ({ percentual })))
const desconto = (...valores: number[]): Capa => ({
  tipoPercentualCondicaoPagamento: 2,
  listaDescontoAcrescimo: percentuais(...valores),
})
const acrescimo = (...valores: number[]): Capa => ({ ...desconto(...valores), tipoPercentualCondicaoPagamento: 1 })
const produto = (dados: object): Item => ({ produto: { idProduto: 1, ...dados } })

/** Each item is one piece sold at its standard price of 100, but for what it says. */
function calcula(capa: Capa, ...itens: Item[]): ObjetoPedido {
  const pedido = Object.assign(new ObjetoPedido(), capa)
  for (const item of itens) {
    const padrao = {
      tipoTransacao: 1,
      quantidade: 1,
      valorUnitarioPadrao: 100,
      valorUnitario: item.valorUnitarioPadrao ?? 100,
    }
    pedido.addItem(Object.assign(new ObjetoItem(pedido), padrao, item))
  }
  pedido.calculaValorTotal()
  return pedido
}

const perto = (valores: object) =>
  Object.fromEntries(
    Object.entries(valores).map(([nome, valor]) => [
      nome,
      typeof valor === 'number' ? expect.closeTo(valor, 9) : valor,
    ]),
  )

const ESPECIAIS = { ...desconto(5), percentualDescontoEspecial: 10, percentualDescontoEspecial2: 5 }
const CUMULATIVOS = { ...ESPECIAIS, segundoDescontoCumulativo: true }
const CURSO_10 = { indiceCurso: 2, curso: 5 }
const COM_IPI = { idSituacaoTributariaIpi: 1, clienteIpiSuspenso: 2, percentualIpi: 10 }
const COM_TUDO = { ...COM_IPI, quantidade: 3, percentualAcrescimo: 2, percentualDesconto: 3, valorDesconto: 6 }

describe('the price chain', () => {
  it.each<[string, Capa, Item, Item]>([
    [
      'course, term, special and own discounts',
      CUMULATIVOS,
      { ...CURSO_10, quantidade: 3, percentualDesconto: 10, valorDesconto: 30 },
      {
        valorUnitario: 110,
        desconto: 8.1225,
        valorDescontoTotal: 54.3675,
        valorUnitarioLiquido: 72.1025,
        valorTotalBruto: 330,
        valorTotalLiquido: 216.3075,
        saldoDescontoAcrescimoFlexivel: -83.6925,
      },
    ],
    [
      'the discount after the surcharge, and the IPI',
      CUMULATIVOS,
      COM_TUDO,
      {
        acrescimo: 1.6245,
        desconto: 2.43675,
        valorAcrescimoTotal: 4.8735,
        valorDescontoTotal: 13.31025,
        valorTotalBruto: 300,
        valorTotalLiquido: 235.092045,
        valorIpi: 23.5092045,
      },
    ],
    ['special discounts side by side', ESPECIAIS, {}, { valorUnitarioLiquido: 80.75 }],
    ["a term's surcharge", acrescimo(5), {}, { valorUnitarioLiquido: 105 }],
    [
      'money without a quantity',
      {},
      { quantidade: 0, valorAcrescimo: 4, valorDesconto: 6 },
      { valorUnitarioLiquido: 100, valorTotalLiquido: 0, valorAcrescimoTotal: 4, valorDescontoTotal: 6 },
    ],
    [
      'a typed price with a course',
      {},
      { ...CURSO_10, valorUnitario: 90 },
      { valorUnitario: 90, valorUnitarioLiquido: 100 },
    ],
    ['a price that holds its course', desconto(5), { ...CURSO_10, valorUnitario: 110 }, { valorUnitarioLiquido: 105 }],
    [
      'such a price as a server has rounded it',
      {},
      { indiceCurso: 0.3333, curso: 1.25, valorUnitario: 100.41663 },
      { valorUnitarioLiquido: 100.416625 },
    ],
    ['a price typed a hair above the standard', {}, { valorUnitario: 100.00001 }, { valorUnitarioLiquido: 100.00001 }],
    [
      'cleared fields',
      {},
      { percentualDesconto: '' as never, valorAcrescimo: '' as never },
      { valorUnitarioLiquido: 100 },
    ],
    [
      'a margin',
      {},
      { valorUnitario: 75, ...produto({ custoMercadoria: 60 }) },
      { receitaLiquida: 15, margemLucro: 25 },
    ],
    ['a sale below cost', {}, { valorUnitario: 75, ...produto({ custoMercadoria: 80 }) }, { margemLucro: 0 }],
    ['a product without cost', {}, produto({ custoMercadoria: 0 }), { margemLucro: 0 }],
    ['a bonus', {}, { tipoTransacao: 3, ...produto({ custoMercadoria: 60 }) }, { margemLucro: 0 }],
    ['a suspended IPI', {}, { ...COM_IPI, clienteIpiSuspenso: 1, valorIpi: 0 }, { baseIpi: 100, valorIpi: 0 }],
    [
      'a dozen',
      {},
      { valorUnitario: 10, ...produto({ quantidadePorUnidade: 12, casasDecimaisPreco: 2 }) },
      { valorUnitarioLiquidoPorUnidade: 0.83 },
    ],
  ])('prices %s, and the same again', (_, capa, item, esperado) => {
    const pedido = calcula(capa, item)
    const primeira = { ...pedido.itens[0] }
    expect(primeira).toMatchObject(perto(esperado))
    pedido.calculaValorTotal()
    expect({ ...pedido.itens[0] }).toEqual(primeira)
  })

  it('lets an untyped price follow a changed course, and charges it once', () => {
    const [item] = calcula({}, CURSO_10).itens as [ObjetoItem]
    const precos = [6, 0].map((curso) => {
      item.curso = curso
      item.calculaValorTotal()
      return [item.valorUnitario, item.valorUnitarioLiquido]
    })
    expect(precos).toEqual([
      [112, 112],
      [100, 100],
    ])
  })

  it('leaves the special discounts out of the price that the limits look at', () => {
    expect(calcula(CUMULATIVOS, COM_TUDO).itens[0]?.calculaValorTotalSemDescontoEspecial()).toBeCloseTo(91.993, 9)
  })

  it('rounds the weight by the exact value of the double', () => {
    const [item] = calcula({}, { quantidade: 2.5, ...produto({ pesoLiquido: 0.3333 }) }).itens
    item?.calculaPesoLiquidoTotal()
    expect(item?.pesoLiquidoTotal).toBe(0.833)
  })
})

describe('the totals', () => {
  const MIL = { quantidade: 10 }
  const parcelas = (valorMinimoParcela: number): Capa => ({
    idCondicaoPagamento: 3,
    emMemoria: {
      isCalculaTributacao: false,
      condicoesParceladas: [{ idCondicaoPagamento: 3, quantidadeVencimentos: 3, valorMinimoParcela }],
    },
  })

  it.each<[string, Capa, Item[], Capa]>([
    [
      'expenses alone',
      { frete: '1.250,50' as never, seguro: 2 },
      [],
      { valorTotal: 1252.5, margemLucro: 0, despesaAcessoria: '', literalParcelas: '' },
    ],
    ['surcharges that compound', acrescimo(10, 10), [{}], { percentualDescontoAcrescimoCondPgto: 19, valorTotal: 119 }],
    [
      'a special discount under a surcharge',
      { ...acrescimo(5), percentualDescontoEspecial: 2 },
      [MIL],
      { valorAcrescimos: 70, valorDescontos: 0, valorTotal: 1029 },
    ],
    [
      'the same under a discount',
      { ...desconto(5), percentualDescontoEspecial: 2 },
      [MIL],
      { valorAcrescimos: 0, valorDescontos: 70, saldoFlexivel: -69 },
    ],
    [
      "the items' own percentages",
      acrescimo(),
      [{ percentualAcrescimo: 5 }, { percentualDesconto: 3 }],
      { valorAcrescimos: 0, valorDescontos: 3 },
    ],
    [
      'several transaction types',
      {},
      [produto({ custoMercadoria: 80 }), { tipoTransacao: 3, quantidade: 2 }, { tipoTransacao: 9 }],
      {
        margemLucro: 8.33,
        valorTransacaoVenda: 100,
        valorTransacaoBonificacao: 200,
        valorMercadorias: 400,
        quantidadeTotal: 4,
      },
    ],
    ['taxes', {}, [{ ...COM_IPI, valorIcmsSt: 5 }], { valorIpi: 10, valorIcmsSt: 5, valorTotal: 115 }],
    ['instalments', parcelas(30), [{}], { literalParcelas: '3 x R$ 33,33' }],
    ["instalments below the term's minimum", parcelas(40), [{}], { literalParcelas: '' }],
  ])('sum %s', (_, capa, itens, esperado) => {
    expect({ ...calcula(capa, ...itens) }).toMatchObject(perto(esperado))
  })

  it('of the pop-up leave the ICMS-ST out, and divide by no zero', () => {
    const { itens } = calcula(
      {},
      { ...COM_IPI, valorUnitario: 50, quantidade: 2, valorIcmsSt: 5 },
      { valorUnitario: 50 / 3, quantidade: 3 },
    )
    expect(totaisItens(itens)).toMatchObject(perto({ valorTotal: 160, valorIcmsSt: 5, valorMedioItens: 32 }))
    expect(
      totaisItens(calcula({}, { quantidade: 1 }, { quantidade: -1, valorUnitario: 5 }).itens).valorMedioItens,
    ).toBe(0)
  })
})

it.each([
  [[], 0],
  [[0, 0, 0, 0, 10, 5], 14.5],
  [[12.5, 7.25, 3], 21.27844],
  [[33.333, 12.5], 41.66638],
  [[-10], -10],
  [[5, 100], 100],
])("folds an item's discounts %j into %d", (valores, esperado) => {
  const item = { itensDesconto: percentuais(...valores), percentualDesconto: 1 }
  ItemPedidoDesconto.calculaDesconto(item)
  expect(item.percentualDesconto).toBe(esperado)
})

describe('what is typed in other terms', () => {
  it.each([
    [50, 45, 50, 10],
    [50, 55, 55, 0],
    [50, 49.99, 50, 0.02],
    [50, 49.999, 49.999, 0],
    [0, 12, 12, 0],
  ])(
    'on a standard price of %d, a net price of %d is %d less %d %%',
    (padrao, liquido, valorUnitario, percentualDesconto) => {
      expect(Conversao.calculaPerdentualDesconto({ valorUnitarioPadrao: padrao }, liquido)).toEqual({
        valorUnitario,
        percentualDesconto,
      })
    },
  )

  it.each([
    [33, 7, 10, 4.329, 9.99999],
    [80, 3, 10, 4.16667, 10.00001],
    [7, 3, 1, 4.7619, 1],
    [33, 0, 10, 0, 0],
  ])(
    'at %d for %d pieces, a surcharge of %d is %d %%',
    (valorUnitarioPadrao, quantidade, valor, percentualAcrescimo, valorAcrescimo) => {
      expect(Conversao.calculaAcrescimoVirtual({ valorUnitarioPadrao, quantidade }, valor)).toEqual({
        percentualAcrescimo,
        valorAcrescimo,
      })
    },
  )

  it('turns percentages back into money', () => {
    expect(Conversao.calculaPercentualValorLiquido({ valorUnitarioPadrao: 19.99 }, 12.5)).toBe(17.49125)
    expect(Conversao.calculaValorAcrescimo({ valorUnitarioPadrao: 20, quantidade: 10, percentualAcrescimo: 15 })).toBe(
      30,
    )
  })
})

it('puts a margin on a threshold into its band, and any margin into the last one without thresholds', () => {
  const limites = { margemLucroOtimo: 30, margemLucroBom: 20, margemLucroRegular: 10 }
  expect([30, 29.99, 20, 10, 9.99].map((margem) => PedidoMargemLucro.buscaEnquadramento(margem, limites))).toEqual([
    1, 2, 2, 3, 4,
  ])
  expect(PedidoMargemLucro.buscaEnquadramento(50, {})).toBe(4)
})
