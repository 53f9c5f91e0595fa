/*
 * Checks how order items get their prices: from a list's range, a promotion, a customer's
 * agreement or the product itself. The tables are filled once, while the day and the price cache
 * are reset before each test. Most cases build an item with `criaItem`, reload its price and
 * compare the standard price with the one typed over it. The rest cover failed reads, changes
 * during a read, the number of statements and the choice of lists offered.
 */
import { abreDadosEmpresa } from '@testes/ferramentas/dadosEmpresa'
import { contaInstrucoes, falhaNaInstrucao } from '@testes/ferramentas/instrucoes'
import { configura, defineTabela } from '@testes/ferramentas/tabelas'
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import { trocaPorta } from '@/plataforma/porta'
import { relogio } from '@/plataforma/relogio'
import { ListaPrecoPedido } from '../ListaPrecoPedido'
import type { ItemPreco } from './recargaPrecos'

/**
 * Differs from every price in the ranges below, so a 12 in a result can only have come from the
 * product.
 */
const PRECO_PROPRIO = 12
/**
 * The promotion's last day is stored as midnight of the 10th, so at 23:59 it must still hold, and
 * one minute later it must not.
 */
const ULTIMO_DIA = new Date(2026, 2, 10, 23, 59)
const DIA_SEGUINTE = new Date(2026, 2, 11)
const pedido = { idCliente: 1 }
let agora: Date

// `trocaPorta` runs at once, and what it returns is the function that `afterAll` calls to put the
// clock back. The clock reads `agora` at each call, so a test can change the day; the fallback
// serves calls made before `beforeEach` has set it.
afterAll(trocaPorta(relogio, { agora: () => agora ?? ULTIMO_DIA }))
beforeAll(async () => {
  await abreDadosEmpresa()
  await defineTabela('Configuracoes', [])
  await BaseDados.execute('UPDATE Produto SET Preco = ?', [PRECO_PROPRIO])
  const listas = [1, 2, 3].map((idListaPrecoProduto) => ({ idListaPrecoProduto, ativo: 1 }))
  await defineTabela(
    'ListaPrecoProduto',
    listas.map((lista) => ({ ...lista, descricao: `Lista ${lista.idListaPrecoProduto}` })),
  )
  // List 3 has ranges for product 1 but no line here, and the line of list 4 is inactive.
  await defineTabela('ItemListaPrecoProduto', [
    {
      idListaPrecoProduto: 1,
      idProduto: 1,
      ativo: 1,
      precoSugeridoVenda: 20,
      dataValidadePromocao: new Date(2026, 2, 10),
    },
    { idListaPrecoProduto: 2, idProduto: 1, ativo: 1 },
    { idListaPrecoProduto: 4, idProduto: 1, ativo: 0 },
  ])
  // Stored out of sequence, so that a result can't depend on the order of rows. A promotional
  // price of 0, as in the first range of list 1, counts as none.
  await defineTabela('FaixaListaPrecoProduto', [
    { idListaPrecoProduto: 2, idProduto: 1, sequencia: 1, faixa: 0.3, preco: 0 },
    { idListaPrecoProduto: 2, idProduto: 1, sequencia: 2, faixa: 99, preco: 5, precoPromocional: 4 },
    { idListaPrecoProduto: 1, idProduto: 1, sequencia: 3, faixa: 100, preco: 8, precoPromocional: 7.5 },
    { idListaPrecoProduto: 1, idProduto: 1, sequencia: 1, faixa: 10, preco: 10, precoPromocional: 0 },
    { idListaPrecoProduto: 1, idProduto: 1, sequencia: 2, faixa: 50, preco: 9 },
    { idListaPrecoProduto: 3, idProduto: 1, sequencia: 1, faixa: 99, preco: 6, precoPromocional: 3 },
    { idListaPrecoProduto: 4, idProduto: 1, sequencia: 1, faixa: 99, preco: 10 },
  ])
  await defineTabela('ItemListaPrecoCliente', [
    { idCliente: 1, idProduto: 3, idCombinacao: 0, dataValidade: new Date(2026, 2, 9) },
  ])
  // Product 1 has ranges but no line with a last day, product 3 has an agreement that ended on the
  // 9th, and product 2 belongs to another customer.
  await defineTabela('FaixaListaPrecoCliente', [
    { idCliente: 1, idProduto: 1, idCombinacao: 0, sequencia: 2, faixa: 99, preco: 6 },
    { idCliente: 1, idProduto: 1, idCombinacao: 0, sequencia: 1, faixa: 1, preco: 7 },
    { idCliente: 1, idProduto: 3, idCombinacao: 0, sequencia: 1, faixa: 99, preco: 2 },
    { idCliente: 2, idProduto: 2, idCombinacao: 0, sequencia: 1, faixa: 99, preco: 1 },
  ])
})
beforeEach(() => {
  agora = ULTIMO_DIA
  ListaPrecoPedido.clearCache()
})

/** Priced at 10 and typed up to 11. */
function criaItem(dados: Partial<ItemPreco> = {}) {
  // `total` starts at 0, so a right total afterwards shows that the reload called
  // `calculaValorTotal`.
  return {
    idListaPrecoProduto: 1,
    idProduto: 1,
    quantidade: 5,
    valorUnitarioPadrao: 10,
    valorUnitario: 11,
    total: 0,
    calculaValorTotal() {
      this.total = this.valorUnitario * this.quantidade
    },
    ...dados,
  }
}

// List 1 has bounds of 10, 50 and 100: 10.001 already costs 9, and 101 fits nowhere and costs 0.
// At 100 the promotion gives 7.5, and a day later the normal 8. In list 2, 0.1 + 0.2 still counts
// as 0.3 and gets that range's price of 0.
it.each([
  [1, undefined, ULTIMO_DIA, 10, false],
  [1, 10, ULTIMO_DIA, 10, false],
  [1, 10.001, ULTIMO_DIA, 9, false],
  [1, 100, ULTIMO_DIA, 7.5, true],
  [1, 100, DIA_SEGUINTE, 8, false],
  [1, 101, ULTIMO_DIA, 0, false],
  [2, 0.1 + 0.2, ULTIMO_DIA, 0, false],
  // A promotional price without a last day, and one whose product has no line in the list.
  [2, 1, ULTIMO_DIA, 5, false],
  [3, 1, ULTIMO_DIA, 6, false],
  [0, 1, ULTIMO_DIA, 0, false],
])('in list %i, prices the quantity %s on %s at %d', async (idLista, quantidade, dia, preco, isPromocional) => {
  agora = dia
  // Above every range the suggested price is 0 too, although the line of list 1 has one.
  const precoSugeridoVenda = idLista === 1 && preco ? 20 : 0
  expect(await ListaPrecoPedido.buscaPreco(idLista, 1, quantidade)).toEqual({
    preco,
    isPromocional,
    precoSugeridoVenda,
  })
})

// A typed 11 survives only while the standard price stays the same. At a quantity of 10 the list
// still gives 10, so 11 stays; at 11 it gives 9, which replaces both. A promotion replaces the
// typed price even when the standard was 7.5 already. With a customer's agreement the first range
// in sequence counts, whatever the quantity: 5 units cost 7, not the 6 of the range that covers
// them.
it.each<[string, number, Partial<ItemPreco>, number, number]>([
  ['keeps a typed price within its range', 1, { quantidade: 10 }, 10, 11],
  ['replaces it in the next range', 1, { quantidade: 11 }, 9, 9],
  ['replaces it during a promotion', 1, { quantidade: 60, valorUnitarioPadrao: 7.5 }, 7.5, 7.5],
  ["takes the product's price above every range", 1, { quantidade: 101 }, PRECO_PROPRIO, PRECO_PROPRIO],
  ['keeps the price of a line that has ended since', 1, { idListaPrecoProduto: 4 }, 10, 11],
  [
    "keeps a price typed over the product's own where the line has ended",
    1,
    { idListaPrecoProduto: 4, valorUnitarioPadrao: PRECO_PROPRIO },
    PRECO_PROPRIO,
    11,
  ],
  ['has no price without a list', 1, { idListaPrecoProduto: 0 }, 0, 0],
  ['has no price for a product that is gone', 1, { idProduto: 9999 }, 0, 0],
  ["takes the customer's first range in place of a promotion", 2, { carregadoPrecoPromocional: true }, 7, 7],
  ["keeps a price typed over the customer's", 2, { valorUnitarioPadrao: 7 }, 7, 11],
  ['has no price where the customer has none', 2, { idProduto: 2 }, 0, 0],
  ["takes the product's price where such products are sold", 3, { idProduto: 2 }, PRECO_PROPRIO, PRECO_PROPRIO],
  ["takes the product's price after the agreement's last day", 3, { idProduto: 3 }, PRECO_PROPRIO, PRECO_PROPRIO],
  ['prices by the list where the customer has a standard list', 4, { quantidade: 11 }, 9, 9],
])('a reload %s', async (_, tipoListaPreco, dados, valorUnitarioPadrao, valorUnitario) => {
  await configura({ 'config.tipoListaPreco': tipoListaPreco })
  const item = criaItem(dados)
  await ListaPrecoPedido.carregaValorListaItem(item, pedido, true)
  expect(item).toMatchObject({ valorUnitarioPadrao, valorUnitario, total: valorUnitario * item.quantidade })
  // 7.5 is the only promotional price in these cases, so the flag must be set there and cleared
  // elsewhere, even if the item came in with it.
  expect(!!item.carregadoPrecoPromocional).toBe(valorUnitario === 7.5)
})

it("gives an item without a list the product's price when the representative has no lists", async () => {
  // With true as the last argument, the reload above leaves an item without a list at 0; with
  // false it falls back to the product's price.
  expect(await ListaPrecoPedido.getPrecoItem({ idProduto: 1 }, undefined, false)).toMatchObject({
    preco: PRECO_PROPRIO,
  })
})

it.each([
  [1, /FROM FaixaListaPrecoProduto/],
  [1, /FROM ItemListaPrecoProduto/],
  [1, /FROM Produto/],
  [3, /FROM FaixaListaPrecoCliente/],
  [3, /FROM Produto/],
])(
  'with lists of kind %i, a failed read %s leaves all prices alone until the next try',
  async (tipoListaPreco, leitura) => {
    await configura({ 'config.tipoListaPreco': tipoListaPreco })
    const itens = [criaItem({ quantidade: 11 }), criaItem({ idProduto: 2 })]
    const recarrega = () => ListaPrecoPedido.carregaValorListaItens(itens, pedido, true)
    await expect(falhaNaInstrucao(1, recarrega, leitura)).rejects.toThrow()
    // Neither item may change, not even one whose own data had been read before the failure.
    expect(itens).toMatchObject(Array(2).fill({ valorUnitarioPadrao: 10, valorUnitario: 11 }))
    await recarrega()
    // The second try also shows that a failed read isn't cached as an empty result: the first item
    // gets 9 from its list or 7 from the agreement, and the second has neither and gets 12.
    expect(itens.map((item) => item.valorUnitario)).toEqual([tipoListaPreco === 1 ? 9 : 7, PRECO_PROPRIO])
  },
)

it('drops the price of a list that the item has left meanwhile', async () => {
  // Prices list 2 beforehand, so its ranges are already cached when the item moves there.
  await ListaPrecoPedido.buscaPreco(2, 1)
  const item = criaItem({ quantidade: 11 })
  const recarrega = () => ListaPrecoPedido.carregaValorListaItem(item, pedido, true)
  const { buscar } = BaseDados
  const desfaz = trocaPorta(BaseDados, {
    async buscar(...argumentos) {
      // Put back first, so that the reload started below uses the real `buscar` and doesn't land
      // here again.
      desfaz()
      item.idListaPrecoProduto = 2
      // This inner reload finishes with list 2 while the outer one is still waiting for list 1.
      // The outer result of 9 then belongs to a list the item has left, and must not overwrite the
      // 5.
      await recarrega()
      return buscar(...argumentos)
    },
  })
  await recarrega()
  expect(item.valorUnitario).toBe(5)
})

it('prices thousands of items in three statements, and a changed quantity in none', async () => {
  const itens = Array.from({ length: 3000 }, (_, i) => criaItem({ idProduto: i + 1, idListaPrecoProduto: (i % 3) + 1 }))
  // Runs outside the count, so whatever a first reload reads once isn't among the three
  // statements.
  await ListaPrecoPedido.carregaValorListaItens([], pedido, true)
  expect(await contaInstrucoes(() => ListaPrecoPedido.carregaValorListaItens(itens, pedido, true))).toHaveLength(3)
  // In list 1, 60 units fall in another range than the 5 priced before, so all ranges of a product
  // must be cached, not just the one used.
  expect(
    await contaInstrucoes(() => ListaPrecoPedido.buscaPrecos(itens.map((item) => ({ ...item, quantidade: 60 })))),
  ).toEqual([])
})

// Only an item loaded at a promotional price can report a change, and only while a promotion still
// applies: 9.9 against today's 7.5 counts, but not on the day after, when the list is back to 8.
it.each([
  [9.9, true, ULTIMO_DIA, true],
  [7.5, true, ULTIMO_DIA, false],
  [9.9, true, DIA_SEGUINTE, false],
  [9.9, false, ULTIMO_DIA, false],
])(
  'an item at %d, promotional %s, has a changed promotion on %s: %s',
  async (valorUnitarioPadrao, carregadoPrecoPromocional, dia, mudou) => {
    agora = dia
    const itens = [criaItem(), criaItem({ quantidade: 60, valorUnitarioPadrao, carregadoPrecoPromocional })]
    expect(await ListaPrecoPedido.verificaAlteracaoPrecosPromocionais(itens)).toBe(mudou)
  },
)

it("offers each list that has the product once, with its first price in the product's decimals", async () => {
  const listas = [3, 2, 1].map((idListaPrecoProduto) => ({ idListaPrecoProduto }))
  const produto = { idProduto: 1, casasDecimaisPreco: 3 }
  const [opcoes, nenhuma] = await ListaPrecoPedido.montaListas(listas, [produto, { idProduto: 2 }])
  // List 3 is left out because product 1 has no line in it. List 2 shows 5 because its first range
  // has a price of 0 and is passed over. The comma is the decimal sign, so 10,000 is ten with
  // three decimals.
  expect(opcoes?.map(({ chave, valor }) => [chave, valor.replace(/\s/g, ' ')])).toEqual([
    [1, 'Lista 1 (R$ 10,000)'],
    [2, 'Lista 2 (R$ 5,000)'],
  ])
  expect(nenhuma).toEqual([])
  // A failed read leaves the choice empty instead of raising an error.
  expect(await falhaNaInstrucao(1, () => ListaPrecoPedido.montaLista(listas, produto))).toEqual([])
})
