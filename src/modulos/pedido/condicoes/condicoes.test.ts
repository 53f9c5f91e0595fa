import type { ValoresConfiguracoes } from '@servidor/empresa/configuracoes'
import { EXEMPLO } from '@servidor/empresa/geracao/exemplos'
import { LISTA } from '@servidor/empresa/geracao/precos'
import { falhaNaInstrucao } from '@testes/ferramentas/instrucoes'
import { idLocal, iniciaVendas, novoPedido } from '@testes/ferramentas/pedidos'
import { configura } from '@testes/ferramentas/tabelas'
import { differenceInCalendarDays } from 'date-fns'
import { afterAll, beforeAll, describe, expect, it } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Cliente } from '@/dados/model/clientes'
import { TIPO_TRANSACAO_BONIFICACAO, TipoFrete } from '@/dados/model/pedidos'
import type { ObjetoPedido } from '../ObjetoPedido'
import { Pedido } from '../Pedido'
import { ClienteBrowser } from './ClienteBrowser'
import { CondicaoPagamento } from './CondicaoPagamento'
import { CondicaoPagamentoAcrescimo } from './CondicaoPagamentoAcrescimo'

const CONDICAO = 50
const CLIENTE = 900
const VENDIDAS_A_PAGAR = [LISTA.PADRAO, LISTA.ATACADO, LISTA.PONTA_DE_ESTOQUE, LISTA.COMODATO, LISTA.ULTIMO_DIA]

let empresa: Awaited<ReturnType<typeof iniciaVendas>>
beforeAll(async () => {
  empresa = await iniciaVendas({ configuracoes: { 'config.sistema.mobile.calculaTributacao': '2' } })
  await BaseDados.gravar('CondicaoPagamento', {
    idCondicaoPagamento: CONDICAO,
    descricao: 'zz',
    ativo: 1,
    idLocalCobranca: 2,
  })
  await BaseDados.gravar('EspecieSaida', { idEspecieSaida: 50, tipoPedido: 1 })
  await BaseDados.gravar('EspecieSaida', { idEspecieSaida: 51 })
})
afterAll(() => empresa.fecha())

async function tabelaDaCondicao(...percentuais: (number | undefined)[]) {
  await BaseDados.excluirAll('CondicaoPagamentoAcrescimo', { idCondicaoPagamento: CONDICAO })
  for (const [i, percentual] of percentuais.entries()) {
    await BaseDados.gravar('CondicaoPagamentoAcrescimo', {
      idCondicaoPagamento: CONDICAO,
      sequencia: i + 1,
      percentual,
    })
  }
}

it.each<[number | undefined, ValoresConfiguracoes, Partial<ObjetoPedido>]>([
  [
    undefined,
    {},
    {
      tipoTransacao: 1,
      tipoPedido: 3,
      idTransportador: 1,
      tipoFrete: 1,
      idListaPrecoProduto: 1,
      idEspecieSaida: 1,
      idRepresentante: 1,
    },
  ],
  [1, { 'empresa.tipoPedido': 9, 'config.aceitaListaCapaPedido': 2 }, { tipoPedido: 2, idListaPrecoProduto: 0 }],
  [1, { 'config.descontoAcrescimoCondicaoPagamento': 4 }, { tipoPercentualCondicaoPagamento: 2 }],
  [
    5,
    { 'config.codListaPrecoPadraoComodato': 7 },
    { idListaPrecoProduto: 7, idCondicaoPagamento: expect.toSatisfy(Boolean) },
  ],
  [6, { 'config.especieSaidaPadraoEDI': 7 }, { idEspecieSaida: 5 }],
  [1, { 'config.especieSaidaPadraoEDI': 7 }, { idEspecieSaida: 7 }],
  [
    1,
    { 'config.aceitaDataEntregaPedido': 6, 'config.diasPrazoEntrega': 3 },
    { dataEntregaPadrao: expect.toSatisfy((data) => differenceInCalendarDays(data, new Date()) === 3) },
  ],
])('starts an order of type %s under %j', async (tipo, configuracoes, esperado) => {
  await configura(configuracoes)
  const pedido = Pedido.criar(tipo)
  await pedido.padroesLidos
  expect({ ...pedido }).toMatchObject(esperado)
})

describe('picking a customer', () => {
  const ontem = new Date(Date.now() - 86_400_000)

  it.each<[string, Partial<Cliente>, Partial<ObjetoPedido>, ValoresConfiguracoes?]>([
    [
      'a freight type without a carrier',
      { tipoFrete: 2 },
      { idTransportador: 1, tipoFrete: 1, idCondicaoPagamento: 0 },
    ],
    [
      'both carriers',
      { idTransportador: 2, idTransportadorRedespacho: 3 },
      { idTransportador: 2, tipoFrete: 1, idTransportadorRedespacho: 3 },
    ],
    [
      'a freight type for which other lists are valid',
      { idTransportador: 2, tipoFrete: TipoFrete.A_PAGAR },
      { listasPreco: VENDIDAS_A_PAGAR.map((idListaPrecoProduto) => expect.objectContaining({ idListaPrecoProduto })) },
    ],
    ['a registration that ends today', { suframa: '1', dataValidadeSuframa: new Date() }, { zonaFranca: true }],
    ['one that ended yesterday', { suframa: '1', dataValidadeSuframa: ontem }, { zonaFranca: false }],
    ['one without a date', { suframa: '1' }, { zonaFranca: false }],
    [
      'a term, whose collection place prevails',
      { idCondicaoPagamento: CONDICAO, idLocalCobranca: 1, idListaPreco: 2 },
      {
        idCondicaoPagamento: CONDICAO,
        idLocalCobranca: 2,
        idListaPrecoProduto: 2,
        percentualDescontoAcrescimoCondPgto: 14.5,
        tipoPercentualCondicaoPagamento: 2,
      },
    ],
    ['a term that is not on offer', { idCondicaoPagamento: 77 }, { idCondicaoPagamento: 0 }],
    ['an order type', { tipoPedido: 2, idEspecieSaida: 51 }, { tipoPedido: 2, idEspecieSaida: 51 }],
    ['an outbound type with an order type of its own', { tipoPedido: 2, idEspecieSaida: 50 }, { tipoPedido: 1 }],
    [
      'both where the company fixes the type',
      { tipoPedido: 2, idEspecieSaida: 50 },
      { tipoPedido: 3 },
      { 'empresa.tipoPedido': 6 },
    ],
    [
      'special discounts',
      { idDescontoEspecial: 2, idDescontoEspecial2: 3 },
      { idDescontoEspecial: 2, idDescontoEspecial2: 3, segundoDescontoCumulativo: true },
    ],
    [
      'one that is gone',
      { idDescontoEspecial: 77, idDescontoEspecial2: 3 },
      { idDescontoEspecial: 0, idDescontoEspecial2: 3 },
    ],
    [
      'those that go into the items',
      { idDescontoEspecial: 2 },
      { percentualDescontoEspecial: 0 },
      { 'config.percentualDescontoItem': 4 },
    ],
  ])('with %s', async (_, cliente, esperado, configuracoes = {}) => {
    await configura(configuracoes)
    await tabelaDaCondicao(-10, -5)
    await BaseDados.gravarOuRegravar('Cliente', { idCliente: CLIENTE, ...cliente })
    expect({ ...(await novoPedido([], { idCliente: CLIENTE })) }).toMatchObject(esperado)
  })

  it("leaves nothing of the former customer's special discounts and IPI", async () => {
    const pedido = await novoPedido([{ idProduto: 13 }], { idCliente: await idLocal(EXEMPLO.DESCONTOS_ESPECIAIS) })
    expect(pedido.valorIpi).toBeGreaterThan(0)
    await ClienteBrowser.seleciona(pedido, await idLocal(EXEMPLO.SEM_IMPOSTOS))
    expect({ ...pedido }).toMatchObject({
      percentualDescontoEspecial: 0,
      percentualDescontoEspecial2: 0,
      segundoDescontoCumulativo: false,
      valorIpi: 0,
    })
  })

  it("leaves nothing of the former customer's price list, even while the freight rules it out", async () => {
    const pedido = await novoPedido()
    Object.assign(pedido, { idListaPrecoProduto: 0, listaRetirada: 2 })
    pedido.cliente.idListaPreco = 2
    await ClienteBrowser.seleciona(pedido, await idLocal(EXEMPLO.SEM_IMPOSTOS))
    expect(pedido.listaRetirada).toBe(0)
  })

  it('keeps what was typed when he is picked again, and the shipment term of a bonus order', async () => {
    const pedido = await novoPedido([], { tipoTransacao: 3 })
    const { idCondicaoPagamento } = pedido
    expect(idCondicaoPagamento).not.toBe(pedido.cliente.idCondicaoPagamento)
    pedido.idTransportador = 3
    await ClienteBrowser.seleciona(pedido, pedido.idCliente as number)
    expect({ ...pedido }).toMatchObject({ idTransportador: 3, idCondicaoPagamento })
  })

  it('changes nothing when he cannot be read, and lets the newer of two picks win', async () => {
    const pedido = await novoPedido()
    const antes = { ...pedido }
    const especial = await idLocal(EXEMPLO.DESCONTOS_ESPECIAIS)
    const escolhe = () => ClienteBrowser.seleciona(pedido, especial)
    await expect(falhaNaInstrucao(1, escolhe, /FROM CondicaoPagamento /)).rejects.toThrow()
    expect({ ...pedido }).toEqual(antes)

    // The second is done first: picking the same customer again reads no defaults.
    await Promise.all([escolhe(), ClienteBrowser.seleciona(pedido, antes.idCliente as number)])
    expect({ ...pedido }).toMatchObject({ idCliente: antes.idCliente, percentualDescontoEspecial: 0 })
  })

  it("lists the active customers or today's route, and marks a sale off the route", async () => {
    const [rota, inativo] = (await Promise.all([EXEMPLO.EM_ATRASO, EXEMPLO.INATIVO].map(idLocal))) as [number, number]
    const ids = async (...filtro: Parameters<typeof ClienteBrowser.busca>) =>
      (await ClienteBrowser.busca(...filtro)).map(({ idCliente }) => idCliente)
    expect(await ids(true, [rota, inativo])).toEqual([rota])
    expect(await ids(true, [])).toEqual(await ids(false, [rota]))
    const pedido = Pedido.criar()
    pedido.dadosRota.clientesHoje = [rota]
    await ClienteBrowser.seleciona(pedido, await idLocal(EXEMPLO.SEM_PROBLEMAS))
    expect(pedido.clienteForaRota).toBe(true)
  })
})

it.each([
  [[], [], 0],
  [[2, -1], [2, 1], 2],
  [[0], [0], 2],
  [[-1, undefined], [1], 1],
  [[1, 2, 3, 4, 5, 6, -7], [1, 2, 3, 4, 5, 6], 2],
])("takes a term's table %j as %j of type %d", async (tabela, percentuais, tipoPercentualCondicaoPagamento) => {
  await tabelaDaCondicao(...tabela)
  expect(await CondicaoPagamentoAcrescimo.carregaDados(CONDICAO)).toEqual({
    descontos: Array.from({ length: 6 }, (_, i) => ({ percentual: percentuais[i] })),
    tipoPercentualCondicaoPagamento,
    idLocalCobranca: 2,
  })
})

describe('the payment terms on offer', () => {
  const chaves = async (listas: number[], doCliente?: number) =>
    (
      await CondicaoPagamento.montaListaCondicoes(
        listas.map((idListaPrecoProduto) => ({ idListaPrecoProduto })),
        doCliente,
      )
    ).map(({ chave }) => chave)

  it("are the cash terms and the customer's own where the company says so", async () => {
    expect(await CondicaoPagamento.isSomenteLeitura([])).toBeUndefined()
    await configura({ 'config.aceitaCondicaoPagamento': 6 })
    const aVista = await BaseDados.buscar('CondicaoPagamento', { tipoVencimento: 2, ativo: 1 })
    expect(await chaves([])).toHaveLength(aVista.length)
    // By plain comparison "zz" comes before "À vista".
    expect(await chaves([], CONDICAO)).toEqual([9, CONDICAO, 1])
    expect(await CondicaoPagamento.isSomenteLeitura([{ chave: 1 }])).toBe(true)
  })

  it('keep the shipment term that a bonus order started with', async () => {
    await configura({ 'config.aceitaCondicaoPagamento': 6 })
    const { idCondicaoPagamento, listaCondicoesPagamento } = await novoPedido([], {
      tipoTransacao: TIPO_TRANSACAO_BONIFICACAO,
    })
    expect(listaCondicoesPagamento?.map(({ chave }) => chave)).toContain(idCondicaoPagamento)
  })

  it("are those tied to the representative's lists, or all when he has none", async () => {
    const todas = await chaves([])
    await configura({ 'config.utilizaListaPrecoCondicaoPagamento': 1 })
    await BaseDados.gravar('CondicaoListaPrecoProduto', { idCondicaoPagamento: CONDICAO, idListaPrecoProduto: 70 })
    expect(await Promise.all([chaves([]), chaves([70]), chaves([71])])).toEqual([todas, [CONDICAO], []])
  })
})
