/*
 * Runs the list state and the wait for its rows without a page, on four customers whose names,
 * towns, limits and documents differ just enough to tell the rules apart. Rows enter through
 * `carrega` or by assignment to `linhas`, are sorted there once the user has changed the order,
 * and come out in `visiveis` after the search. Searches end asynchronously, so their results are
 * polled, whereas sorting can be checked at once. Overlapping reads and searches are provoked on
 * purpose, and the wait runs on fake timers.
 */
import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { effectScope, shallowRef } from 'vue'
import { Falha } from '@/base/utils/Falha'
import { ConfiguradorGrid } from '@/empresa/configurador/ConfiguradorGrid'
import { GridProcessadorExpressao } from '@/empresa/configurador/GridProcessadorExpressao'
import { esperaLinhas } from './esperaLinhas'
import { criaLista } from './Lista'
import { filtraLinhas } from './pesquisa/filtraLinhas'
import { recarregaLista } from './recarregaLista'

const linha = (nome: string, expressao: string, ...campos: string[]) => ({ nome, expressao, campos })
ConfiguradorGrid.add('Cliente', {
  tabela: 'Cliente',
  expressoes: [
    linha('Cliente', 'nome', 'nome'),
    linha('Cidade', 'cidade.nome', 'cidade.nome'),
    linha('Limite', "'<b>' + (limite | money) + '</b>'", 'limite'),
  ],
})

interface Cliente {
  nome?: string
  limite?: number
  inativo?: boolean
  tipoInscricao?: string
  cnpjCpf?: number
  cidade?: { nome: string; clientes?: Cliente[] }
}
const agua: Cliente = { nome: 'Água Viva', limite: 1200, inativo: false, cidade: { nome: 'Canoas' } }
/**
 * The number has ten digits and a CPF eleven, so it is found as 01604371977 only if the search
 * restores the zero.
 */
const banca: Cliente = {
  nome: 'BANCA central',
  limite: 20,
  tipoInscricao: 'F',
  cnpjCpf: 1604371977,
  cidade: { nome: 'Bagé' },
}
/**
 * Thirteen digits of a CNPJ's fourteen. Without a `limite`, this row also shows where missing
 * values go when sorting.
 */
const bazar: Cliente = { nome: 'Bazar', tipoInscricao: 'J', cnpjCpf: 1604371900138, cidade: { nome: 'Canoas' } }
const zelo: Cliente = { nome: 'Zelo', limite: 100, cidade: { nome: 'bagé' } }
// A record may point back to where it came from.
zelo.cidade = { nome: 'bagé', clientes: [zelo] }

const abre = (linhas: Cliente[]) => criaLista<Cliente>({ entidade: 'Cliente', busca: async () => linhas })
const nomes = (linhas?: readonly Cliente[] | null) => linhas?.map(({ nome }) => nome)

describe('searching the rows', () => {
  it.each([
    ['data in any case', 'ÁGUA', ['Água Viva']],
    ['a joined record', 'canoas', ['Água Viva', 'Bazar']],
    ['the text shown, as it is read', 'r$ 1.200', ['Água Viva']],
    ['a CNPJ with its leading zero', '01604371900138', ['Bazar']],
    ['a CPF with its leading zero', '01604371977', ['BANCA central']],
    ['no zero that a document lacks', '0016', []],
    ['no markup', 'b>', []],
    ['no hidden yes and no', 'false', []],
    ['everything again without a text', '', ['Água Viva', 'BANCA central', 'Bazar', 'Zelo']],
  ])('finds %s', async (_, pesquisa, achados) => {
    const lista = abre([agua, banca, bazar, zelo])
    await lista.carrega()
    // Assigning to `linhas` starts the search anew on the processed rows.
    lista.linhas = GridProcessadorExpressao.processaAoLer('Cliente', [...(lista.linhas ?? [])])
    // A first search narrows the list to one row, so that the next poll can't succeed on what was
    // visible before: without it, the case with the empty text would pass untested.
    lista.pesquisa = 'zelo'
    await expect.poll(() => nomes(lista.visiveis)).toEqual(['Zelo'])
    lista.pesquisa = pesquisa
    await expect.poll(() => nomes(lista.visiveis)).toEqual(achados)
  })

  it('shows the result of the last text, however long an earlier one takes', async () => {
    const lista = abre(Array.from({ length: 60_000 }, (_, i) => ({ nome: `Cliente ${i}`, cidade: { nome: 'Canoas' } })))
    await lista.carrega()
    // The watcher is synchronous, so each of these two assignments starts a search of its own; the
    // second makes the first outdated while it is still under way.
    lista.pesquisa = 'nobody has this name'
    lista.pesquisa = 'cliente 59999'
    await expect.poll(() => lista.visiveis.length).toBe(1)
    expect(nomes(lista.visiveis)).toEqual(['Cliente 59999'])
    lista.pesquisa = 'nobody has this name'
    lista.pesquisa = ''
    // Of two searches through the same rows the one that began first ends first.
    await filtraLinhas(lista.linhas ?? [], 'nobody has this name')
    // An empty text skips the filter and shows all rows at once. An outdated search that still
    // wrote its result would have left none.
    expect(lista.visiveis).toHaveLength(60_000)
  })
})

it('sorts by the panel once the user has changed it, also what is read later', async () => {
  const lista = abre([zelo, bazar, banca, agua])
  await lista.carrega()
  // A move to the same place returns early and leaves `isOrdenada` false, so the next read keeps
  // the order in which the rows came.
  lista.moveOrdem(1, 1)
  await lista.carrega()
  expect(nomes(lista.linhas)).toEqual(['Zelo', 'Bazar', 'BANCA central', 'Água Viva'])
  // Names descending happen to give the order of reading; the second reversal makes the change
  // visible.
  lista.inverteOrdem(0)
  expect(nomes(lista.linhas)).toEqual(['Zelo', 'Bazar', 'BANCA central', 'Água Viva'])
  lista.inverteOrdem(0)
  expect(nomes(lista.linhas)).toEqual(['Água Viva', 'BANCA central', 'Bazar', 'Zelo'])
  // Same town but for its case: the next key decides.
  lista.moveOrdem(1, 0)
  expect(nomes(lista.linhas)).toEqual(['BANCA central', 'Zelo', 'Água Viva', 'Bazar'])
  // The limit becomes the first key and is then reversed: 1200, 100, 20, and last the row without
  // one. Compared as text, 20 would come before 1200.
  lista.moveOrdem(2, 0)
  lista.inverteOrdem(0)
  expect(nomes(lista.linhas)).toEqual(['Água Viva', 'Zelo', 'BANCA central', 'Bazar'])
  await lista.carrega()
  expect(nomes(lista.visiveis)).toEqual(['Água Viva', 'Zelo', 'BANCA central', 'Bazar'])
  lista.linhas = [bazar, zelo]
  expect(nomes(lista.visiveis)).toEqual(['Zelo', 'Bazar'])
})

describe('reading the rows', () => {
  it('never replaces a newer answer by an older one', async () => {
    const respostas: ((linhas: Cliente[]) => void)[] = []
    const lista = criaLista<Cliente>({ entidade: 'Cliente', busca: () => new Promise((r) => respostas.push(r)) })
    // Both calls reach `busca` before either is answered, so `respostas` holds the older read at 0
    // and the newer at 1.
    const leituras = [lista.carrega(), lista.carrega()]
    respostas[1]?.([banca])
    // The older answer comes last and is dropped, since its number is no longer the latest; its
    // promise resolves all the same.
    respostas[0]?.([agua])
    await Promise.all(leituras)
    expect(lista.linhas).toEqual([banca])
  })

  it('keeps the rows when reading them again fails, and says why', async () => {
    let falha: unknown
    const lista = criaLista<Cliente>({
      entidade: 'Cliente',
      async busca() {
        if (falha) throw falha
        return [agua]
      },
    })
    const { textos, desfaz } = respondeDialogos('OK', 'OK', 'OK')
    await recarregaLista(lista.carrega)
    // The loop assigns the outer `falha`, which `busca` throws on its next call. The first reload
    // ran while it was still undefined and supplied the row that must survive.
    for (falha of [new Falha(' Sem espaço.'), new Falha(' Sem banco.'), new TypeError('x is undefined')]) {
      await recarregaLista(lista.carrega)
    }
    desfaz()
    expect(lista.linhas).toEqual([agua])
    const inicio = 'Não foi possível recarregar dados!'
    // The message of a `Falha` is appended to the opening words; that of a `TypeError` is left
    // out.
    expect(textos()).toEqual([`${inicio} Sem espaço.`, `${inicio} Sem banco.`, inicio])
  })

  it('shows the first rows of a long list before the others, and asks a short one once', async () => {
    // Each entry pairs the limit asked for with the number of rows on show at that moment.
    const vistas: [limite?: number, mostradas?: number][] = []
    const le = async (linhas: Cliente[]) => {
      const lista = criaLista<Cliente>({
        entidade: 'Cliente',
        primeiras: 2,
        async busca(limite) {
          vistas.push([limite, lista.linhas?.length])
          return linhas.slice(0, limite)
        },
      })
      await lista.carrega()
      return lista
    }
    const longa = await le([agua, banca, bazar])
    await longa.carrega()
    await le([agua])
    // The long list is asked for 2 rows, then for all while those 2 are shown. Its reload, with 3
    // rows there, skips the limited read. The short list answers 1 row to a limit of 2, which
    // proves it complete, so no second read follows.
    expect(vistas).toEqual([
      [2, undefined],
      [undefined, 2],
      [undefined, 3],
      [2, undefined],
    ])
  })
})

describe('waiting for the first rows', () => {
  beforeEach(() => void vi.useFakeTimers())
  afterEach(() => void vi.useRealTimers())

  it.each([
    { quando: 'there from the start', inicial: [], chega: undefined, esperas: ['encerrada', 'encerrada', 'encerrada'] },
    // A tick above the list has them read again.
    {
      inicial: [],
      some: 100,
      chega: 400,
      esperas: ['encerrada', 'encerrada', 'encerrada'],
    },
    { quando: 'gone for long', inicial: [], some: 400, chega: 5000, esperas: ['encerrada', 'recente', 'encerrada'] },
    { quando: 'soon', inicial: undefined, chega: 300, esperas: ['recente', 'encerrada', 'encerrada'] },
    { quando: 'late', inicial: undefined, chega: 5000, esperas: ['recente', 'lenta', 'encerrada'] },
    { quando: 'never', inicial: undefined, chega: undefined, esperas: ['recente', 'lenta', 'encerrada'] },
  ])('shows a spinner only while it is long: rows $quando', ({ inicial, some, chega, esperas }) => {
    const linhas = shallowRef<unknown>(inicial)
    // `esperaLinhas` registers its clean-up with the active scope, which a component would
    // otherwise provide.
    const escopo = effectScope()
    const espera = escopo.run(() => esperaLinhas(() => linhas.value))
    if (some) setTimeout(() => Object.assign(linhas, { value: undefined }), some)
    if (chega) setTimeout(() => Object.assign(linhas, { value: [] }), chega)
    // The steps add up to 0, 500 and 20,000 ms: the start, the moment a wait turns slow, and the
    // moment it is given up. Rows gone at 400 are thus only 100 ms late at the second look, hence
    // `recente`.
    const vistas = [0, 500, 19_500].map((tempo) => {
      vi.advanceTimersByTime(tempo)
      return espera?.value
    })
    expect(vistas).toEqual(esperas)
    escopo.stop()
  })
})

it('brings back a search bar that was scrolled out of sight instead of hiding it', () => {
  const lista = criaLista({ entidade: 'Cliente' })
  const pagina = { posicao: 900 }
  lista.rolagem = {
    posicao: () => pagina.posicao,
    inicio: () => Object.assign(pagina, { posicao: 0 }),
    fim() {},
    centraliza() {},
    fechaAcoes() {},
  }
  lista.exibePesquisa = true
  // At 900 the open bar is out of sight, so it stays open and the content goes to the top; at 0
  // the next call really hides it.
  lista.alternaPesquisa()
  expect([lista.exibePesquisa, pagina.posicao]).toEqual([true, 0])
  lista.alternaPesquisa()
  expect(lista.exibePesquisa).toBe(false)
})
