import type { ValoresConfiguracoes } from '@servidor/empresa/configuracoes'
import { EXEMPLO } from '@servidor/empresa/geracao/exemplos'
import { SEM_LISTA } from '@servidor/empresa/geracao/representantes'
import { idLocal, iniciaVendas, novoPedido } from '@testes/ferramentas/pedidos'
import { configura } from '@testes/ferramentas/tabelas'
import { addDays } from 'date-fns'
import { afterAll, beforeAll, beforeEach, describe, expect, it, onTestFinished } from 'vitest'
import { filtros } from '@/base/filtros/filtros'
import { ValidaException } from '@/base/utils/ValidaException'
import { BaseDados } from '@/dados/db/BaseDados'
import { ControleFlex } from '@/modulos/controle-flex/ControleFlex'
import { seisEntradas } from '../calculo/cascata'
import type { DadosItem } from '../ItemPedido'
import type { ObjetoItem } from '../ObjetoItem'
import type { ObjetoPedido } from '../ObjetoPedido'
import { Pedido } from '../Pedido'
import { ValidaItensRepetidos } from './ValidaItensRepetidos'
import { ValidaPrecoPromocionalItem } from './ValidaPrecoPromocionalItem'

/** Products of this test's own: all cost 50 and allow 10 % less and 20 % more. */
const [SIMPLES, COM_GRADE, COM_CAIXA, COM_CURSO, SEM_DESCONTO, INATIVO, COM_MINIMO] = [
  901, 902, 903, 904, 905, 906, 907,
]
const [A_PRAZO, EXCLUIDA] = [50, 51]

let empresa: Awaited<ReturnType<typeof iniciaVendas>>
beforeAll(async () => {
  empresa = await iniciaVendas()
  const comum = { descricao: 'Meia <b>', preco: 50, descontoMaximo: 10, acrescimoMaximo: 20 }
  for (const produto of [
    { idProduto: SIMPLES },
    { idProduto: COM_GRADE, idGrade: 1 },
    { idProduto: COM_CAIXA },
    { idProduto: COM_CURSO, indiceCurso: 1 },
    { idProduto: SEM_DESCONTO },
    { idProduto: INATIVO, inativo: true },
    { idProduto: COM_MINIMO, quantidadeMinimaVenda: 12, quantidadeMultiplaVenda: 6 },
  ]) {
    await BaseDados.gravar('Produto', { ...comum, ...produto })
  }
  await BaseDados.gravar('GradeFechada', { idGradeFechada: 900, idProduto: COM_CAIXA })
  await BaseDados.gravar('ItemListaPrecoProduto', {
    idListaPrecoProduto: 1,
    idProduto: SEM_DESCONTO,
    aceitaDesconto: 2,
    quantidadeMinimaPedido: 6,
  })
  await BaseDados.gravar('CondicaoPagamento', {
    idCondicaoPagamento: A_PRAZO,
    quantidadeVencimentos: 3,
    valorMinimoParcela: 200,
  })
})
beforeEach(() => configura({ 'config.sistema.mobile.calculaTributacao': 2, 'config.aceitaGradeFechada': 'true' }))
afterAll(() => empresa.fecha())

interface Caso {
  item?: DadosItem & Partial<ObjetoItem>
  capa?: Partial<ObjetoPedido>
  configuracoes?: ValoresConfiguracoes
  cliente?: number
}

/** An order of ten plain products at 50 under a header without percentages, but for what the case says. */
async function monta({ item = {}, capa, configuracoes = {}, cliente = EXEMPLO.SEM_PROBLEMAS }: Caso) {
  await configura(configuracoes)
  const pedido = await novoPedido([{ idProduto: SIMPLES, ...item }], { idCliente: await idLocal(cliente) })
  Object.assign(pedido.itens[0] as object, item)
  Object.assign(pedido, { listaDescontoAcrescimo: seisEntradas(), idCondicaoPagamento: A_PRAZO }, capa)
  pedido.calculaValorTotal()
  return pedido
}

const recusaDe = (validacao: Promise<void>) =>
  validacao.then(
    () => undefined,
    (erro) => (erro instanceof ValidaException ? erro.mensagem : Promise.reject(erro)),
  )
const dia = (dias: number) => addDays(new Date(), dias)
const tamanhos = (...quantidades: number[]) => quantidades.map((quantidade, i) => ({ itemGrade: i + 1, quantidade }))
const percentuais = (...valores: number[]) => ({
  listaDescontoAcrescimo: valores.map((percentual) => ({ percentual })),
})
const FORA = 'Valor do item diferente do permitido! <br><br>Produto: 901<br>Item 1<br>'
const MINIMO: ValoresConfiguracoes = { 'config.validaValorMinimoPedido': 1, 'config.valorMinimoPedido': '300,00' }
const BLOQUEIA_QUANTIDADES: ValoresConfiguracoes = {
  'config.bloqueiaQuantidadeMinimaVenda': 1,
  'config.bloqueiaQuantidadeMultiplaVenda': 1,
}

it.each<[Caso, string]>([
  [{ capa: { itens: [], idTransportador: 0 } }, 'É necessário selecionar ao menos um item!'],
  [{ capa: { tipoPedido: 0 } }, 'É necessário selecionar o tipo de pedido!'],
  [{ capa: { dataEntrega: undefined } }, 'É necessário selecionar a data de entrega!'],
  [{ capa: { idTransportador: 0 } }, 'É necessário selecionar o transportador!'],
  [{ capa: { cliente: {} } }, 'É necessário selecionar um cliente!'],
  [{ item: { quantidade: 0 } }, 'O valor total do pedido não pode ser zerado!'],
  [{ capa: { ordemCompra: 'Nº 7' } }, 'A ordem de compra não pode conter caractéres especiais'],
  [{ capa: percentuais(99.995) }, 'O percentual de desconto não pode ser igual ou superior a 100%!'],
  [{ capa: percentuais(150, 150) }, 'O percentual de desconto não pode ser igual ou superior a 100%!'],
  [{ capa: { idCondicaoPagamento: 0 } }, 'É necessário selecionar a condição de pagamento!'],
  [{ capa: { idCondicaoPagamento: EXCLUIDA } }, 'É necessário selecionar a condição de pagamento!'],
  [{ capa: { idCondicaoPagamento: 999 } }, 'Não foram informados os vencimentos da condição de pagamento!'],
  [
    { capa: { idCondicaoPagamento: 999 }, configuracoes: { 'config.aceitaDigitacaoVencimento': 'false' } },
    'Não é permitido selecionar a condição de pagamento de digitação de vencimentos!',
  ],
  [{ cliente: EXEMPLO.INATIVO }, 'Não é possível realizar uma venda para um cliente inativo!'],
  [{ cliente: EXEMPLO.BLOQUEADO }, 'Cliente bloqueado para venda!<br>Não é possível prosseguir.'],
  [{ capa: { dataEntrega: dia(-1) } }, 'A data de entrega não pode ser inferior a data atual'],
  [
    { capa: { dataEntrega: dia(2), dataEntregaPadrao: dia(3) } },
    `A data de entrega não pode ser inferior a data de entrega mínima (${filtros.data(dia(3))})`,
  ],
  [
    { capa: { idEspecieSaida: 0 }, configuracoes: { 'config.aceitaEspecieSaida': 5 } },
    'É necessário selecionar a espécie de saída!',
  ],
  [
    { item: { quantidade: 5 }, capa: { frete: 99 }, configuracoes: MINIMO },
    'Valor do pedido R$ 250,00 inferior ao valor mínimo R$ 300,00 !',
  ],
  [{ item: { quantidade: 2 } }, 'Valor de parcela inferior ao valor mínimo'],
  [{ item: { quantidade: 3 } }, 'Valor total do pedido inferior ao valor mínimo da condição de pagamento'],
  [
    { capa: { listasPreco: [{ idListaPrecoProduto: 7, descricao: 'Sul' }] } },
    'Lista de preço do item 1<br> Produto ( 901 ) não é uma lista válida! <br>Listas Válidas: <br>7 - Sul<br>',
  ],
  [
    { capa: { listasPreco: [] } },
    'Nenhuma lista de preço é válida para este pedido!<br>Isso depende do cliente, da condição de pagamento e do frete.',
  ],
  [
    { capa: { idListaPrecoProduto: 2 }, configuracoes: { 'config.bloqueiaAlteracaoListaPrecoItens': 1 } },
    'Lista de preço do item 1<br> Produto ( 901 ) não é uma lista válida! <br>Deve ser igual à lista do Pedido.',
  ],
  [
    {
      capa: { idListaPrecoProduto: 2, idRepresentante: SEM_LISTA },
      configuracoes: { 'config.tipoListaPreco': 3, 'config.bloqueiaAlteracaoListaPrecoItens': 1 },
    },
    'Lista de preço do item 1<br> Produto ( 901 ) não é uma lista válida! <br>Deve ser igual à lista do Pedido.',
  ],
  [
    { capa: { idListaPrecoProduto: 0 }, configuracoes: { 'config.bloqueiaAlteracaoListaPrecoItens': 1 } },
    'É necessário informar uma lista de preço no pedido!',
  ],
  [
    { item: { tipoTransacao: 2 } },
    'Tipo de transação inválida para o item 1 - Meia &lt;b> (Troca).<br><br>Deve ser igual à do pedido (Venda)!',
  ],

  [
    { item: { idProduto: INATIVO }, capa: { idCondicaoPagamento: 0 } },
    'O produto do item 1 não foi informado ou está inativo!',
  ],
  [
    { item: { valorUnitario: 0, quantidade: 0 }, capa: { frete: 1 } },
    'O valor unitário do item (1) não foi informado!',
  ],
  [
    { item: { percentualDesconto: 99.999991 } },
    'O percentual de desconto do item (1) não pode ser igual ou superior a 100%!',
  ],
  [
    { item: { valorDesconto: 500.01 }, configuracoes: { 'config.controlaDescontoMaximo': 2 } },
    'O valor do desconto do item (1) não pode ser superior ao seu valor total!',
  ],
  [{ item: { ordemCompra: 'a\tb' } }, 'A ordem de compra do item(1) não pode conter caractéres especiais'],
  [
    { item: { valorUnitario: 44.99 } },
    `${FORA}Valor permitido R$: 45.00<br>Valor do item R$: 44.99<br>Percentual usado: 10.02000%<br>Percentual permitido: 10.00%`,
  ],
  [
    { item: { valorUnitario: 60.01 } },
    `${FORA}Valor permitido R$: 60.00<br>Valor do item R$: 60.01<br>Percentual usado: 20.02000%<br>Percentual permitido: 20.00%`,
  ],
  [
    {
      item: { idProduto: SEM_DESCONTO },
      capa: { ...percentuais(1), tipoPercentualCondicaoPagamento: 2 },
      configuracoes: { 'config.controlaDescontoMaximo': 2 },
    },
    'A lista de preço do item 1<br>não permite descontos!<br>O desconto é do pedido: altere a condição de pagamento ou os percentuais.',
  ],
  [
    { item: { idProduto: SEM_DESCONTO, quantidade: 5 } },
    'Quantidade do item 905 - Meia &lt;b><br> é inferior a quantidade mínima: 6',
  ],
  [
    { item: { idProduto: COM_MINIMO, quantidade: 14 }, configuracoes: BLOQUEIA_QUANTIDADES },
    'Quantidade do item 907 - Meia &lt;b><br> deve ser múltipla da quantidade: 6',
  ],
  [
    { item: { idProduto: COM_GRADE, itensGrade: tamanhos(4, 5) } },
    'O rateio da quantidade do item (1) na grade está inválido!',
  ],
  [{ item: { idProduto: COM_CAIXA } }, 'O rateio da quantidade do item (1) na grade fechada está inválido!'],
  [
    { item: { idProduto: COM_CURSO, curso: 0 } },
    'Curso do item 904 - Meia &lt;b><br> deve ser informada devido ao produto possuir indice informado',
  ],
  [{ item: { dataEntrega: dia(-1) } }, 'A data de entrega do item(1) não pode ser inferior a data atual'],
])('refuses %j', async (caso, recusa) => {
  expect(await recusaDe((await monta(caso)).validar())).toBe(recusa)
})

it.each<[string, Caso]>([
  ['a discount exactly on its limit', { item: { valorUnitarioPadrao: 5.9, valorUnitario: 5.31, quantidade: 100 } }],
  [
    "a discount on the company's own negative price",
    {
      item: { valorUnitarioPadrao: -5, valorDesconto: 1 },
      capa: { frete: 500 },
      configuracoes: { 'config.controlaDescontoMaximo': 2 },
    },
  ],
  [
    'the surcharge of a term, on a list without discounts',
    { item: { idProduto: SEM_DESCONTO, percentualDesconto: -2.5 } },
  ],
  [
    "an item at the customer's own price, beside a list on the header",
    {
      item: { idListaPrecoProduto: 0 },
      capa: { idListaPrecoProduto: 2, idRepresentante: SEM_LISTA },
      configuracoes: { 'config.tipoListaPreco': 2, 'config.bloqueiaAlteracaoListaPrecoItens': 1 },
    },
  ],
  [
    "a list on such an item, where the header can't have one",
    {
      capa: { idListaPrecoProduto: 0, idRepresentante: SEM_LISTA },
      configuracoes: { 'config.tipoListaPreco': 3, 'config.bloqueiaAlteracaoListaPrecoItens': 1 },
    },
  ],
  ['special discounts beyond it', { capa: { percentualDescontoEspecial: 30 } }],
  [
    'sizes that doubles add up badly',
    { item: { idProduto: COM_GRADE, quantidade: 0.3, itensGrade: tamanhos(0.1, 0.2) }, capa: { frete: 500 } },
  ],
  [
    'a value exactly on the minimum',
    { item: { valorUnitarioPadrao: 36.8, quantidade: 7, valorAcrescimo: 42.4 }, configuracoes: MINIMO },
  ],
  [
    'a bonus below the minimum',
    { item: { tipoTransacao: 3, quantidade: 4 }, capa: { tipoTransacao: 3 }, configuracoes: MINIMO },
  ],
  [
    "the product's limits where a list's line has none",
    { item: { idProduto: SEM_DESCONTO, valorUnitario: 70 }, configuracoes: { 'config.percentualDescontoItem': 3 } },
  ],
  [
    'a delivery early on the minimum day',
    { capa: { dataEntrega: new Date(dia(3).setHours(0, 1)), dataEntregaPadrao: dia(3) } },
  ],
])('lets %s pass', async (_, caso) => {
  expect(await recusaDe((await monta(caso)).validar())).toBeUndefined()
})

it('refuses a price below the list on a promotional list that only takes surcharges', async () => {
  await BaseDados.gravar('ListaPrecoValorFixo', { idListaPrecoProduto: 1 })
  onTestFinished(async () => void (await BaseDados.excluir('ListaPrecoValorFixo', { idListaPrecoProduto: 1 })))
  const pedido = await monta({
    capa: { percentualDescontoEspecial: 2 },
    configuracoes: { 'config.utilizaListaPrecoValorFixo': 3 },
  })
  expect(await recusaDe(pedido.validar())).toBe(`${FORA}Valor permitido R$: 50.00<br>Valor do item R$: 49.00<br>`)
})

it("in the product browser names the product and its row, and holds boxes against the choice's own quantity", async () => {
  const escolha = {
    idProduto: COM_CAIXA,
    indice: 'CMB903-2',
    itensGradeFechadaOriginal: tamanhos(6, 6, 12),
    quantidadeEscolhida: 24,
  }
  const [item] = (await monta({ item: escolha })).itens as [ObjetoItem]
  await item.validar(true)
  item.quantidadeEscolhida = 25
  const mensagem = 'O rateio da quantidade do item (Meia &lt;b>) na grade fechada está inválido!'
  await expect(item.validar(true)).rejects.toMatchObject({ mensagem, indice: 'CMB903-2' })
})

describe('the flexible limit', () => {
  async function comSaldo(saldoMobile: number, modo: number, valorDesconto: number) {
    await BaseDados.execute('UPDATE Representante SET Limite_Debito_Flexivel = 1000')
    await BaseDados.gravarOuRegravar('ControleFlex', { idRepresentante: 1, saldoBlv: -400, saldoMobile })
    return monta({ item: { quantidade: 100, valorDesconto }, configuracoes: { 'config.utilizaSaldoFlex': modo } })
  }

  it.each([
    [4, 100, undefined, undefined],
    [4, 100.01, true, 'Saldo flexível ultrapassa o limite permitido!'],
    [3, 100.01, false, undefined],
    [1, 100.01, undefined, undefined],
  ])('in mode %d, with 100 left, on a discount of %d', async (modo, desconto, bloqueia, recusa) => {
    const pedido = await comSaldo(-500, modo, desconto)
    expect((await ControleFlex.buscaExcesso(pedido))?.bloqueia).toBe(bloqueia)
    expect(await recusaDe(pedido.validar())).toBe(recusa)
  })

  it('counts a stored order once, and a missing row as 0', async () => {
    const pedido = await comSaldo(-500, 4, 100)
    await pedido.gravar()
    const reaberto = await Pedido.carregar(pedido.idGravado as number)
    await reaberto.validar()
    Object.assign(reaberto.itens[0] as object, { valorDesconto: 200 })
    reaberto.calculaValorTotal()
    const conta = {
      saldoInicial: -400,
      pedidosPendentes: -500,
      saldoFlexivel: -200,
      saldoAtual: -1100,
      limiteDebitoFlexivel: -1000,
    }
    expect(await ControleFlex.buscaExcesso(reaberto)).toMatchObject(conta)
    await BaseDados.excluirAll('ControleFlex')
    await reaberto.regravar()
    expect(await BaseDados.buscar('ControleFlex')).toEqual([])
  })
})

it.each([
  [{ idCombinacao: 0 }, 2, 'Produto já informado!<br>Produto:Meia &lt;b><br>Tipo de transação: Venda'],
  [{ idCombinacao: 4 }, 2, undefined],
  [{ tipoTransacao: 3 }, 2, undefined],
  [{ tipoTransacao: 3 }, 1, 'Produto já informado!<br>Produto:Meia &lt;b>'],
])('finds a product repeated by %j under setting %d', async (inserido, considera, recusa) => {
  const pedido = await monta({ configuracoes: { 'config.consideraOperacaoItensRepetidosPedido': considera } })
  expect(
    await recusaDe(ValidaItensRepetidos.valida(pedido, { idProduto: SIMPLES, tipoTransacao: 1, ...inserido })),
  ).toBe(recusa)
})

it.each([
  [8.9, 0, 'Item: 1 - Meia &lt;b><br>Valor unitário do item R$: 9.90<br>Preço promocional R$: 8.90<br>'],
  [8.9, -1, undefined],
  [9.9, 0, undefined],
  [0, 0, undefined],
])(
  'holds an item sold at 9.90 against a promotion of %d that ends in %d days',
  async (precoPromocional, dias, trecho) => {
    const pedido = await monta({ item: { valorUnitarioPadrao: 9.9, carregadoPrecoPromocional: true } })
    const chave = { idListaPrecoProduto: 1, idProduto: SIMPLES }
    await BaseDados.gravarOuRegravar('ItemListaPrecoProduto', { ...chave, dataValidadePromocao: dia(dias) })
    await BaseDados.gravarOuRegravar('FaixaListaPrecoProduto', {
      ...chave,
      sequencia: 1,
      faixa: 99,
      preco: 12,
      precoPromocional,
    })
    expect(await recusaDe(ValidaPrecoPromocionalItem.validaItens(pedido))).toEqual(
      trecho && expect.stringContaining(trecho),
    )
  },
)
