/*
 * Checks the limits that a price list puts on order items: the percentage allowed on a product
 * group, the smallest quantity sold, and the fixed prices of promotional lists. The rows are
 * stored once and shared, so the cases depend on their exact numbers. Group cases go through
 * `validaGrupos`, which puts each item in list 1 and group 1 and numbers it by position, unless
 * the case says otherwise.
 */
import { abreDadosEmpresa } from '@testes/ferramentas/dadosEmpresa'
import { contaInstrucoes, falhaNaInstrucao } from '@testes/ferramentas/instrucoes'
import { configura, defineTabela } from '@testes/ferramentas/tabelas'
import { beforeAll, expect, it } from 'vitest'
import { ListaPreco } from '../ListaPreco'
import { type ItemGrupo, ListaPrecoGrupoProduto } from './ListaPrecoGrupoProduto'
import { ListaPrecoValidaQuantidadeMinima } from './ListaPrecoValidaQuantidadeMinima'
import { ListaPrecoValorFixo, ListaPrecoValorFixoValidacao } from './ListaPrecoValorFixo'

beforeAll(async () => {
  await abreDadosEmpresa()
  // Pairs of upper bound and limit. Up to 0.3 nothing is allowed, up to 10 a discount of at most
  // 10%, up to 20 a surcharge of at most 5%, and up to 30 there is a range but no limit.
  const faixas = [
    [0.3, 0],
    [10, -10],
    [20, 5],
    [30, undefined],
  ]
  await defineTabela(
    'FaixaListaPrecoGrupoProduto',
    faixas.map(([faixa, percentualAcrescimoDesconto], i) => ({
      idListaPreco: 1,
      idGrupoProduto: 1,
      sequencia: i + 1,
      faixa,
      percentualAcrescimoDesconto,
    })),
  )
  await defineTabela('ItemListaPrecoProduto', [
    { idListaPrecoProduto: 1, idProduto: 1, quantidadeMinimaPedido: 2.5 },
    { idListaPrecoProduto: 2, idProduto: 1, quantidadeMinimaPedido: 0 },
  ])
  await defineTabela('ListaPrecoValorFixo', [{ idListaPrecoProduto: 2 }])
})

const validaGrupos = (itens: ItemGrupo[]) =>
  ListaPrecoGrupoProduto.executaValidacaoPercentualDescontoItemFaixaPrecoGrupoProduto(
    itens.map((item, indice) => ({ idListaPrecoProduto: 1, produto: { idGrupoProduto: 1 }, indice, ...item })),
  )

// In the first case, 5.31 instead of 5.90 is a 10% discount computed in floating point, and the
// surcharge of 30 passes because a limit of -10 caps only discounts. A quantity of 0 takes the
// first range, whose limit is 0: there '' counts as 0, and -2.5 doesn't exceed it. In the last
// case list 2 decides for the whole group.
it.each<[string, ItemGrupo[]]>([
  [
    'a discount on the limit',
    [{ quantidade: 10, percentualDesconto: 100 - (5.31 * 100) / 5.9, percentualAcrescimo: 30 }],
  ],
  ['a surcharge on the limit', [{ quantidade: 11, percentualAcrescimo: 5, percentualDesconto: 30 }]],
  ['empty percentages where none is allowed', [{ quantidade: 0, percentualDesconto: '' }]],
  ['the surcharge of list and term where none is allowed', [{ quantidade: 0, percentualDesconto: -2.5 }]],
  ['anything in a range without a limit', [{ quantidade: 30, percentualDesconto: 90 }]],
  ['anything above every range', [{ quantidade: 31, percentualDesconto: 90 }]],
  ["anything when the first item's list has no range", [{ idListaPrecoProduto: 2 }, { percentualDesconto: 90 }]],
])('the limits of a group let pass %s', (_, itens) => validaGrupos(itens))

// The second item is the culprit in each case. 6 + 5 = 11 gets the limit of 5. 0.1 + 0.2 lands
// slightly above 0.3 in floating point, but must stay in the first range, since the next would
// accept 0.5%. In the last case the 50 belongs to group 2; added to group 1, it would pass every
// range and lift the limit.
it.each<[string, ItemGrupo[], string]>([
  ['by the total of the group', [{ quantidade: 6 }, { quantidade: 5, percentualAcrescimo: 5.01 }], 'Acréscimo maior'],
  [
    'a total on a bound by that range',
    [{ quantidade: 0.1 }, { quantidade: 0.2, percentualDesconto: 0.5 }],
    'Não é permitido',
  ],
  [
    "by the first item's list",
    [{ quantidade: 1 }, { idListaPrecoProduto: 2, percentualDesconto: 11 }],
    'Desconto maior',
  ],
  [
    'after a group without a range',
    [{ idGrupoProduto: 2, quantidade: 50 }, { quantidade: 1, percentualDesconto: 10.5 }, { percentualDesconto: 50 }],
    'Desconto maior',
  ],
])('the limits of a group judge %s', async (_, itens, inicio) => {
  await expect(validaGrupos(itens)).rejects.toMatchObject({ indice: 1, mensagem: expect.stringContaining(inicio) })
})

it('reads the limits of any number of groups in one statement', async () => {
  const itens = Array.from({ length: 2000 }, (_, i) => ({ idGrupoProduto: i + 1 }))
  expect(await contaInstrucoes(() => validaGrupos(itens))).toHaveLength(1)
})

it("refuses a sale below its list's minimum, and nothing else", async () => {
  const item = { idListaPrecoProduto: 1, idProduto: 1, tipoTransacao: 1, quantidade: 2, indice: 'CMB11' }
  const valida = (dados = {}) =>
    ListaPrecoValidaQuantidadeMinima.valida({ ...item, produto: { descricao: 'Fita <b>' }, ...dados })
  await expect(valida()).rejects.toMatchObject({
    mensagem: 'Quantidade do item 1 - Fita &lt;b><br> é inferior a quantidade mínima: 2.5',
    indice: 'CMB11',
  })
  // In turn: exactly the minimum, not a sale, a product without a line in the list, a list whose
  // minimum is 0, and no list.
  const passam = [
    { quantidade: 2.5 },
    { tipoTransacao: 3 },
    { idProduto: 2 },
    { idListaPrecoProduto: 2 },
    { idListaPrecoProduto: 0 },
  ]
  for (const dados of passam) await valida(dados)
})

it("a line that can't be read fails the minimum, but sets no limit of discount", async () => {
  const item = { idListaPrecoProduto: 1, idProduto: 1, tipoTransacao: 1, quantidade: 9 }
  await expect(falhaNaInstrucao(1, () => ListaPrecoValidaQuantidadeMinima.valida(item))).rejects.toThrow()
  // A failed read gives an empty object and a missing line gives undefined, so callers can tell
  // them apart.
  expect(await falhaNaInstrucao(1, () => ListaPreco.buscaItemLista(1, 1))).toEqual({})
  expect(await ListaPreco.buscaItemLista(1, 2)).toBeUndefined()
})

it.each([
  [1, 2, true],
  [1, 1, false],
  [3, 2, false],
])('with the setting %i, the price in list %i is fixed: %s', async (utilizaListaPrecoValorFixo, idLista, isFixo) => {
  await configura({ 'config.utilizaListaPrecoValorFixo': utilizaListaPrecoValorFixo })
  expect(await ListaPrecoValorFixoValidacao.isListaValorFixo(idLista)).toBe(isFixo)
  // This lookup ignores the setting: list 2 is found even under 3, where its price isn't fixed.
  const promocionais = await ListaPrecoValorFixo.buscaListasPromocionais([{ idListaPrecoProduto: idLista }, {}])
  expect(promocionais.has(idLista)).toBe(idLista === 2)
})
