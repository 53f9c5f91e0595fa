/*
 * Checks when `buscaExcesso` returns an account and which stored orders it counts as pending. The
 * terms and orders are stored once and shared by all tests, while the limit setting is written
 * anew before each. The pending amounts differ, so that a sum tells which orders went into it.
 */
import { abreDadosEmpresa } from '@testes/ferramentas/dadosEmpresa'
import { falhaNaInstrucao } from '@testes/ferramentas/instrucoes'
import { configura, defineTabela } from '@testes/ferramentas/tabelas'
import { beforeAll, beforeEach, expect, it } from 'vitest'
import { LimiteCredito } from './LimiteCredito'

const [A_PRAZO, A_VISTA, APAGADA] = [1, 2, 99]
/** Leaves 399.40 for the orders on the phone. */
const credito = { limiteCredito: 1000, valorDividaErp: 300.1, valorPedidosPendente: 200.2, valorDivida: 100.3 }
const cliente = { idCliente: 1, limiteCredito: credito }

beforeAll(async () => {
  await abreDadosEmpresa()
  await defineTabela('Configuracoes', [])
  // APAGADA gets no row, so an order with that term can't count as cash: the cash-only case gives
  // 10, not 50.
  await defineTabela(
    'CondicaoPagamento',
    [A_PRAZO, A_VISTA].map((id) => ({ idCondicaoPagamento: id, tipoVencimento: id })),
  )
  const pendente = { idCliente: 1, posicao: 1, idCondicaoPagamento: A_VISTA }
  // Customer 1 has 10 + 20 + 40 = 70 pending. The orders of 500 drop out by position or by
  // customer.
  await defineTabela('Pedido', [
    { ...pendente, idPedido: 1, valorTotal: 10 },
    { ...pendente, idPedido: 2, valorTotal: 20, idCondicaoPagamento: A_PRAZO },
    { ...pendente, idPedido: 3, valorTotal: 40, idCondicaoPagamento: APAGADA },
    { ...pendente, idPedido: 4, valorTotal: 500, posicao: 2 },
    { ...pendente, idPedido: 5, valorTotal: 500, posicao: 3 },
    { ...pendente, idPedido: 6, valorTotal: 500, idCliente: 2 },
  ])
})
beforeEach(() => configura({ 'config.bloqueiaLimiteCredito': 2 }))

it('lets an order use up the limit, and gives the whole account one cent beyond', async () => {
  // 399.40 - 70 - 329.40 leaves 0, which is still within the limit.
  expect(await LimiteCredito.buscaExcesso({ cliente, valorTotal: 329.4 })).toBeUndefined()
  expect(await LimiteCredito.buscaExcesso({ cliente, valorTotal: 329.41 })).toEqual({
    ...credito,
    valorPedidosPendentesKnd: 70,
    valorTotal: 329.41,
    saldoLimiteCredito: expect.closeTo(-0.01, 6),
  })
})

it.each([
  ['a changed order once', {}, { idPedido: 2 }, 50],
  ['a new order once after its first save', {}, { idGravado: 2 }, 50],
  ['only cash orders where the company says so', { 'config.consideraVendasAVista': 1 }, {}, 10],
])('counts %s', async (_, configuracoes, ids, pendentes) => {
  await configura({ 'config.bloqueiaLimiteCredito': 3, ...configuracoes })
  // 400 is more than what is left in each case, so an account always comes back to read the sum
  // from.
  const conta = await LimiteCredito.buscaExcesso({ cliente, ...ids, valorTotal: 400 })
  expect(conta?.valorPedidosPendentesKnd).toBe(pendentes)
})

it('warns of old debts before the order has an item, unless nobody set or watches a limit', async () => {
  const excesso = (limiteCredito?: number) =>
    LimiteCredito.buscaExcesso({ cliente: { idCliente: 1, limiteCredito: { limiteCredito, valorDividaErp: 50 } } })
  // 100 - 50 - 70 = -20; the missing amounts count as 0.
  expect(await excesso(100)).toMatchObject({ valorTotal: 0, valorDivida: 0, saldoLimiteCredito: -20 })
  expect([await excesso(0), await excesso()]).toEqual([undefined, undefined])
  await configura({ 'config.bloqueiaLimiteCredito': null })
  expect(await excesso(100)).toBeUndefined()
})

it("fails when the pending orders can't be read", async () => {
  // Taken for an empty list, a failed read would leave 399.40 and pass as a limit that holds.
  await expect(falhaNaInstrucao(1, () => LimiteCredito.buscaExcesso({ cliente }), /FROM Pedido/)).rejects.toThrow()
})
