/*
 * Checks which price lists and ranges are offered on a given day, against a real table set and a
 * clock held at late evening on 10 March 2026. Before each test the lists are rebuilt so that each
 * differs in one respect: 1 and 5 have no end, 2 ends today, 3 ended yesterday and 4 is inactive.
 * The representative starts without lists of his own, and tests that need a restriction assign
 * them.
 */
import { abreDadosEmpresa } from '@testes/ferramentas/dadosEmpresa'
import { defineTabela } from '@testes/ferramentas/tabelas'
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosFiltro, FiltroCondicao } from '@/dados/db/BaseDadosFiltro'
import { doServidor } from '@/dados/db/Entidades'
import type { ListaPrecoProduto as RegistroLista } from '@/dados/model/precos'
import { trocaPorta } from '@/plataforma/porta'
import { relogio } from '@/plataforma/relogio'
import { ProdutoListaPreco } from '../produto/ProdutoListaPreco'
import { FaixaListaPrecoProduto } from './FaixaListaPrecoProduto'
import { ListaPrecoProduto } from './ListaPrecoProduto'
import { ListaPrecoVisaoDinamica } from './ListaPrecoVisaoDinamica'

/**
 * Late in the day on purpose: list 2 expires on the 10th at midnight, so comparing times instead
 * of days would already drop it.
 */
const HOJE = new Date(2026, 2, 10, 23, 30)
const dia = (numero: number) => new Date(2026, 2, numero)
let devolveRelogio: () => void
let idRepresentante: number

beforeAll(async () => {
  devolveRelogio = trocaPorta(relogio, { agora: () => HOJE })
  const { perfil } = await abreDadosEmpresa()
  idRepresentante = perfil.idRepresentante as number
})
afterAll(() => devolveRelogio())

beforeEach(async () => {
  for (const tabela of ['ListaPrecoProduto', 'ItemListaPrecoProduto', 'FaixaListaPrecoProduto'])
    await BaseDados.excluirAll(doServidor(tabela))
  await BaseDados.excluirAll('ListaPrecoRepresentante')
  const listas: [id: number, ativo: number, dataValidade?: Date][] = [
    [1, 1],
    [2, 1, dia(10)],
    [3, 1, dia(9)],
    [4, 0],
    [5, 1],
  ]
  for (const [idListaPrecoProduto, ativo, dataValidade] of listas) {
    // The same state goes into the list and into its product line, because some searches check the
    // one and some the other.
    const cabeca = { idListaPrecoProduto, ativo, dataValidade }
    await BaseDados.gravar('ListaPrecoProduto', { ...cabeca, descricao: `Lista ${idListaPrecoProduto}` })
    await BaseDados.gravar('ItemListaPrecoProduto', { ...cabeca, idProduto: 1, preco: 10 })
    // Ranges come in any order.
    for (const sequencia of [2, 1]) {
      await BaseDados.gravar('FaixaListaPrecoProduto', { idListaPrecoProduto, idProduto: 1, sequencia, preco: 10 })
    }
  }
})
/**
 * The default is read at each call, so it sees the id that `beforeAll` has set by then.
 */
const atribui = (idListaPrecoProduto: number, id = idRepresentante) =>
  BaseDados.gravar('ListaPrecoRepresentante', { idRepresentante: id, idListaPrecoProduto })
/**
 * Sorted because the order of rows doesn't matter here. The sort compares as text, which is right
 * only for ids of one digit.
 */
const ids = (linhas: object[]) => linhas.map((linha) => (linha as RegistroLista).idListaPrecoProduto).sort()

it('offers the lists in force, through their last day, and only his own to whoever has some', async () => {
  // A list given to somebody else must not restrict this representative.
  await atribui(5, idRepresentante + 1)
  expect(ids(await ListaPrecoProduto.buscaVisaoDinamica())).toEqual([1, 2, 5])
  expect(ids(await ProdutoListaPreco.busca(1))).toEqual([1, 2, 5])
  expect(await ProdutoListaPreco.busca(2)).toEqual([])

  // Of these only 2 remains: 3 has expired and 4 is inactive. Lists 1 and 5 drop out because he
  // now has lists of his own.
  for (const lista of [2, 3, 4]) await atribui(lista)
  expect(ids(await ListaPrecoProduto.buscaVisaoDinamica())).toEqual([2])
  expect(ids(await ProdutoListaPreco.busca(1))).toEqual([2])
})

it('takes a representative with more lists than a chain of conditions can hold', async () => {
  // The ids run from 2 to 1201. List 1 isn't among them, and nothing above 5 exists, so 2 and 5
  // are left, with two ranges each.
  const listas = Array.from({ length: 1200 }, (_, i) => ({ idRepresentante, idListaPrecoProduto: i + 2 }))
  await defineTabela('ListaPrecoRepresentante', listas)
  expect(ids(await ListaPrecoProduto.buscaVisaoDinamica())).toEqual([2, 5])
  expect(ids(await ListaPrecoVisaoDinamica.buscar(listas, { idProduto: 1 }))).toEqual([2, 2, 5, 5])
})

it('joins its conditions to those that a filter already has', async () => {
  const filtro = BaseDadosFiltro.create().addFiltro('id_Produto', FiltroCondicao.IGUAL, 7)
  expect(ListaPrecoProduto.adicionaFiltroListaAtiva(filtro, 'Item')).toBe(filtro)
  // The brackets matter: without them the OR would let in any row with a later date, whatever its
  // product or state.
  expect(filtro.getSql()).toBe(
    'id_Produto = ? AND Item.Ativo = ? AND (Item.Data_Validade IS NULL OR Item.Data_Validade >= ?)',
  )
  // The values follow the order of the question marks, and today is passed as a day without its
  // time.
  expect(filtro.getDados()).toEqual([7, 1, '2026-03-10'])
})

it('keeps expired lists for orders that have them, but no inactive one', async () => {
  expect(ids(await ListaPrecoProduto.busca())).toEqual([1, 2, 3, 5])
  expect(await ListaPrecoProduto.carrega(4)).toEqual([])
})

it('gives the ranges of several lists in order, as long as the product is in force there', async () => {
  const ordem = async (listas: number[]) =>
    (
      await ListaPrecoVisaoDinamica.buscar(
        listas.map((idListaPrecoProduto) => ({ idListaPrecoProduto })),
        { idProduto: 1 },
      )
    )
      .map(({ idListaPrecoProduto, sequencia }) => `${idListaPrecoProduto}.${sequencia}`)
      .join(' ')
  // Lists 3 and 4 fall out through their product lines. The rest come by list and then by
  // sequence, although they were asked for and stored in another order.
  expect(await ordem([5, 2, 3, 4])).toBe('2.1 2.2 5.1 5.2')
  // No lists means no restriction by list, not an empty result.
  expect(await ordem([])).toBe('1.1 1.2 2.1 2.2 5.1 5.2')

  // The list's own head doesn't count.
  await BaseDados.regravar('ListaPrecoProduto', { idListaPrecoProduto: 5, ativo: 0, descricao: 'Velha' })
  const [faixa] = await ListaPrecoVisaoDinamica.buscar([{ idListaPrecoProduto: 5 }], { idProduto: 1 })
  expect(faixa?.listaPrecoProduto).toMatchObject({ descricao: 'Velha', idListaPrecoProduto: 5 })
})

it('gives ranges with the line of their list, and without one where there is none', async () => {
  await BaseDados.excluir('ItemListaPrecoProduto', { idListaPrecoProduto: 5, idProduto: 1 })
  const linhas = [...(await FaixaListaPrecoProduto.busca(1, 1)), ...(await FaixaListaPrecoProduto.busca(5, 1))]
  // Two ranges for each list. Those of list 5 survive the loss of its product line, so callers
  // must cope with an undefined `itemListaPreco`.
  expect(linhas.map(({ itemListaPreco }) => itemListaPreco?.idListaPrecoProduto)).toEqual([1, 1, undefined, undefined])
  expect(await FaixaListaPrecoProduto.buscaVisaoDinamica(1)).toHaveLength(2)

  // `beforeEach` doesn't restore the product, so a test added below this one would find product 1
  // inactive.
  await BaseDados.execute('UPDATE Produto SET Inativo = 1 WHERE id_Produto = 1')
  expect(await FaixaListaPrecoProduto.buscaVisaoDinamica(1)).toEqual([])
})
