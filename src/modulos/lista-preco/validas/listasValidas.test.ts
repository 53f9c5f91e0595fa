import type { ValoresConfiguracoes } from '@servidor/empresa/configuracoes'
import { abreDadosEmpresa } from '@testes/ferramentas/dadosEmpresa'
import { falhaNaInstrucao } from '@testes/ferramentas/instrucoes'
import { configura, defineTabela } from '@testes/ferramentas/tabelas'
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest'
import type { ListaPrecoProduto } from '@/dados/model/precos'
import { trocaPorta } from '@/plataforma/porta'
import { relogio } from '@/plataforma/relogio'
import { CondicaoListaPrecoProduto } from '../CondicaoListaPrecoProduto'
import { ListaPreco } from '../ListaPreco'
import { ListaPrecoPedido } from '../ListaPrecoPedido'
import { ListaPrecoRepresentante } from '../ListaPrecoRepresentante'
import type { PedidoComLista, PedidoListas } from './listasValidas'

const TODO_FRETE = {
  tipoFretePago: true,
  tipoFreteApagar: true,
  tipoFreteSemTipo: true,
  tipoFreteRedespachoPago: true,
  tipoFreteRedespachoApagar: true,
  tipoFreteRedespachoSemTipo: true,
}
const [SO_PAGO, VENCIDA, INATIVA, APAGADA] = [3, 4, 5, 99]
const TODAS = [1, 2, SO_PAGO, VENCIDA, INATIVA]
const POR_CONDICAO: ValoresConfiguracoes = { 'config.utilizaListaPrecoCondicaoPagamento': 1 }
const POR_FRETE: ValoresConfiguracoes = { 'config.utilizaListaPrecoValidacaoListaPreco': 1 }
const POR_CAPA: ValoresConfiguracoes = { 'config.bloqueiaAlteracaoListaPrecoItens': 1 }
const ids = (listas: ListaPrecoProduto[] = []) => listas.map((lista) => lista.idListaPrecoProduto)
const permite = (listas: number[]) =>
  defineTabela(
    'ListaPrecoRepresentante',
    listas.map((idListaPrecoProduto) => ({ idRepresentante: 1, idListaPrecoProduto })),
  )

afterAll(trocaPorta(relogio, { agora: () => new Date(2026, 2, 10, 9) }))
beforeAll(async () => {
  await abreDadosEmpresa()
  await defineTabela('Configuracoes', [])
  const desvios: Record<number, Partial<ListaPrecoProduto>> = {
    // On its last day.
    [SO_PAGO]: { tipoFreteApagar: false, tipoFreteSemTipo: false, dataValidade: new Date(2026, 2, 10) },
    [VENCIDA]: { dataValidade: new Date(2026, 2, 9) },
    [INATIVA]: { ativo: 0, tipoFreteApagar: false },
  }
  await defineTabela(
    'ListaPrecoProduto',
    TODAS.map((id) => ({ idListaPrecoProduto: id, ativo: 1, ...TODO_FRETE, ...desvios[id] })),
  )
  await defineTabela('CondicaoListaPrecoProduto', [
    { idCondicaoPagamento: 1, idListaPrecoProduto: 2, percentual: -5 },
    { idCondicaoPagamento: 1, idListaPrecoProduto: VENCIDA, percentual: 0 },
    { idCondicaoPagamento: 2, idListaPrecoProduto: 1, percentual: 3 },
  ])
})
beforeEach(async () => {
  await defineTabela('ListasPrecoAdicionais', [])
  await permite([...TODAS, APAGADA])
})

it.each<[string, ValoresConfiguracoes, PedidoListas, number[]]>([
  ['those of his that are in force today', {}, {}, [1, 2, 3]],
  ["the customer's standard list alone", {}, { cliente: { idListaPreco: 2 } }, [2]],
  ['all his when the standard list is inactive', {}, { cliente: { idListaPreco: INATIVA } }, [1, 2, 3]],
  ['none when the standard list has expired', {}, { cliente: { idListaPreco: VENCIDA } }, []],
  ['all his when the standard list refuses the freight', {}, { cliente: { idListaPreco: 3 }, tipoFrete: 2 }, [1, 2, 3]],
  ['those that accept the freight', POR_FRETE, { tipoFrete: 2 }, [1, 2]],
  ['those tied to the term', POR_CONDICAO, { idCondicaoPagamento: 1 }, [2]],
  ['none before a term is chosen', POR_CONDICAO, { idCondicaoPagamento: 0 }, []],
  ['none for a term without ties', POR_CONDICAO, { idCondicaoPagamento: 7 }, []],
])('gives a restricted representative %s', async (_, configuracoes, pedido, esperadas) => {
  await configura(configuracoes)
  expect(ids((await ListaPrecoPedido.carregaListasValidas({ idRepresentante: 1, ...pedido })).pedido)).toEqual(
    esperadas,
  )
})

it("doesn't give him a standard list that isn't one of his", async () => {
  await permite([1, 3])
  expect(ids(await ListaPrecoRepresentante.carregaListasValidas({ idRepresentante: 1 }, { idListaPreco: 2 }))).toEqual([
    1, 3,
  ])
})

it.each`
  mix  | doCliente    | doRepresentante | padrao     | pedido       | documento
  ${2} | ${[]}        | ${[]}           | ${2}       | ${[]}        | ${TODAS}
  ${2} | ${[3]}       | ${[1, 2, 3]}    | ${2}       | ${[2, 3, 1]} | ${[2, 3, 1]}
  ${2} | ${[3]}       | ${[]}           | ${0}       | ${TODAS}     | ${TODAS}
  ${1} | ${[]}        | ${[]}           | ${2}       | ${[2]}       | ${[2]}
  ${1} | ${[]}        | ${[]}           | ${APAGADA} | ${[]}        | ${TODAS}
  ${1} | ${[]}        | ${[1]}          | ${APAGADA} | ${[1]}       | ${[1]}
  ${1} | ${[3]}       | ${[1]}          | ${0}       | ${[3, 1]}    | ${[3, 1]}
  ${1} | ${[APAGADA]} | ${[]}           | ${0}       | ${[]}        | ${[]}
  ${1} | ${[]}        | ${[1]}          | ${0}       | ${TODAS}     | ${TODAS}
`(
  'follows the grants $doCliente and $doRepresentante, with the mix setting $mix and the standard list $padrao',
  async ({ mix, doCliente, doRepresentante, padrao, pedido, documento }) => {
    await permite([])
    await configura({ 'config.sistema.mobile.utilizaMixProdutos': mix })
    const concede = (tipo: string, idEntidade: number, listas: number[]) =>
      listas.map((idListaPreco) => ({ tipo, idEntidade, idListaPreco }))
    // Customer 1 and representative 7 are others, whose ids happen to be those of the order's two.
    const alheias = [...concede('1', 1, [INATIVA]), ...concede('2', 7, [INATIVA])]
    await defineTabela('ListasPrecoAdicionais', [
      ...concede('1', 7, doCliente),
      ...concede('2', 1, doRepresentante),
      ...alheias,
    ])
    const cliente = { idCliente: 7, idListaPreco: padrao }
    expect(ids((await ListaPrecoPedido.carregaListasValidas({ idRepresentante: 1, cliente })).pedido)).toEqual(pedido)
    expect(ids((await ListaPrecoPedido.carregaListaPrecoValidasMix(1, cliente)).adicionais)).toEqual(documento)
  },
)

it('leaves the order with the lists of its last change, and with its old ones after a failed read', async () => {
  await configura(POR_CONDICAO)
  const pedido: PedidoListas & { listasPreco?: ListaPrecoProduto[] } = { idRepresentante: 1, idCondicaoPagamento: 1 }
  let libera = () => {}
  const atraso = new Promise<void>((resolve) => {
    libera = resolve
  })
  const { buscaLista } = CondicaoListaPrecoProduto
  const desfaz = trocaPorta(CondicaoListaPrecoProduto, { buscaLista: (id) => atraso.then(() => buscaLista(id)) })
  const primeira = ListaPrecoPedido.atualizaListasValidas(pedido)
  desfaz()
  pedido.idCondicaoPagamento = 2
  await ListaPrecoPedido.atualizaListasValidas(pedido)
  libera()
  await primeira
  expect(ids(pedido.listasPreco)).toEqual([1])

  pedido.idCondicaoPagamento = 1
  await expect(falhaNaInstrucao(1, () => ListaPrecoPedido.atualizaListasValidas(pedido))).rejects.toThrow()
  expect(ids(pedido.listasPreco)).toEqual([1])
})

it.each<[string, ValoresConfiguracoes, number[], Partial<PedidoComLista>, number[]]>([
  ['stays where none restricts the order', {}, [], {}, [SO_PAGO]],
  ['gives way to any other where it refuses the freight', POR_FRETE, [], { tipoFrete: 2 }, [1, 2]],
  ['does so when it is inactive or deleted', {}, [], { idListaPrecoProduto: INATIVA }, [1, 2, SO_PAGO]],
  ['goes where items are priced by customer', { 'config.tipoListaPreco': 3 }, [], {}, []],
  ['goes where items must have it too, and have none', POR_CAPA, [], { itens: [{ idListaPrecoProduto: 0 }] }, []],
  [
    'may be that of the items after it was lost',
    POR_CAPA,
    [],
    { idListaPrecoProduto: 0, itens: [{ idListaPrecoProduto: 2 }] },
    [2],
  ],
  ['goes where lists restrict the order and none is valid', {}, [VENCIDA], {}, []],
  ['stays until a term is chosen', POR_CONDICAO, [1], { idCondicaoPagamento: 0 }, [SO_PAGO]],
  ['goes when the term has no list', POR_CONDICAO, [1], {}, []],
])("the header's list %s", async (_, configuracoes, listas, dados, esperadas) => {
  await configura(configuracoes)
  await permite(listas)
  const pedido = { idRepresentante: 1, idCondicaoPagamento: 7, idListaPrecoProduto: SO_PAGO, itens: [], ...dados }
  expect(ids((await ListaPrecoPedido.preparaListasCapa(pedido))())).toEqual(esperadas)
})

it.each([
  [2, 2, {}, 'não permite tipo de frete a pagar'],
  [1, 2, {}, 'não permite tipo de frete pago'],
  [0, 2, {}, 'não permite tipo de frete de redespacho a pagar'],
  [1, 1, { tipoFretePago: 1 }, 'não permite tipo de frete de redespacho pago'],
  [0, undefined, {}, 'obriga informar o tipo de frete de redespacho'],
  [undefined, 0, { tipoFreteRedespachoSemTipo: true }, 'obriga informar o tipo de frete'],
])('tells the first refusal of the freight types %s and %s', (tipoFrete, tipoFreteRedespacho, aceita, recusa) => {
  const valida = (lista: object) => () =>
    ListaPreco.validaTipoFrete({ tipoFrete, tipoFreteRedespacho }, { idListaPrecoProduto: 1, ...lista })
  expect(valida(aceita)).toThrow(new RegExp(`^Lista de preços ${recusa}$`))
  expect(valida(TODO_FRETE)).not.toThrow()
})

it("tests an item's list against the freight only when the company asks for it and the list is active", async () => {
  const valida = (idLista: number) => ListaPrecoPedido.validaTransportePedidoListaPreco({ tipoFrete: 2 }, idLista)
  await valida(SO_PAGO)
  await configura(POR_FRETE)
  await expect(valida(SO_PAGO)).rejects.toThrow('frete a pagar')
  for (const idLista of [0, 1, INATIVA]) await valida(idLista)
})

it.each([
  [{}, [VENCIDA], true],
  [{}, [], false],
  [POR_CONDICAO, [], true],
  [{ 'config.tipoListaPreco': 2 }, [1], false],
])('with the settings %o and his lists %o, restricts the products: %s', async (configuracoes, listas, esperado) => {
  await configura(configuracoes)
  await permite(listas)
  expect(await ListaPrecoPedido.consideraListaPreco(1)).toBe(esperado)
})

it.each([
  [{}, 1, [9, 9, 9], 9],
  [{ 'config.percentualDescontoItem': 5 }, 1, [9, 5, 0], 9],
  [{ 'config.percentualDescontoItem': 5 }, 2, [-3, 9, 9], 9],
  [{ 'config.percentualDescontoItem': 5 }, 0, [9, 9, 9], 9],
  [{ 'config.percentualDescontoItem': 5, 'config.aceitaBotaoCalculo': 1 }, 1, [9, 5, 0], 5],
])(
  'with the settings %o, term %i gives the discounts %o',
  async (configuracoes, idCondicaoPagamento, descontos, entrada) => {
    await configura(configuracoes)
    const itens = [1, 2, VENCIDA].map((id) => ({
      idListaPrecoProduto: id,
      percentualDesconto: 9,
      itensDesconto: [{ percentual: 9 }],
    }))
    await CondicaoListaPrecoProduto.inicializaPercentualItens(itens, { idCondicaoPagamento })
    expect(itens.map((item) => item.percentualDesconto)).toEqual(descontos)
    expect(itens[1]?.itensDesconto).toEqual([{ percentual: entrada }])
  },
)
