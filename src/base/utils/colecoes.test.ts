import { expect, test } from 'vitest'
import { ArraySet } from './ArraySet'
import { chunk, sumGroupingBy } from './listas'
import { ReflectionUtils } from './ReflectionUtils'
import { SumMap } from './SumMap'
import { replaceAt, Texto } from './Texto'

test('ArraySet keeps the first value and the place of a key until it is deleted', () => {
  const conjunto = new ArraySet<number | string, string>().put(5, 'a').put('5', 'b').put(7, 'c').put(5, 'z')
  expect(conjunto.values).toEqual(['a', 'b', 'c'])
  expect([conjunto.putAndCheck(5, 'z'), conjunto.putAndCheck(9, 'd')]).toEqual([true, false])
  conjunto.putIfDefined(10, undefined)
  expect([conjunto.delete(5), conjunto.delete(5)]).toEqual([true, false])
  expect(conjunto.put(5, 'z').keys).toEqual(['5', 7, 9, 5])
  expect([conjunto.getIndex(5), conjunto.get(5), conjunto.get(10)]).toEqual([3, { key: 5, value: 'z' }, undefined])
  const antiga = conjunto.getArray()
  expect([conjunto.clear().keys.length, antiga.length]).toEqual([0, 4])
})

test('SumMap sums by key in the order of the first addition', () => {
  const somas = new SumMap<string>().putOrSum('b', 2).putOrSum('a', 1).putOrSum('b', 3)
  expect(somas.getArray()).toEqual([
    { key: 'b', value: 5 },
    { key: 'a', value: 1 },
  ])
  expect(somas.get('c')).toBe(0)
})

test('Texto fills zeros, turns line breaks and decodes Base64 of any block size', async () => {
  expect([Texto.zerosEsquerda('7', 4), Texto.zerosEsquerda(12345, 4), Texto.zerosEsquerda(0, 4)]).toEqual([
    '0007',
    '12345',
    0,
  ])
  expect(Texto.convertQuebraLinhaToHtml('umþdois\ntrês')).toBe('um<br>dois<br>três')
  expect(Texto.convertQuebraLinhaToText('um<br/>dois<br class="x">três<BR>')).toBe('um\ndois\ntrês<BR>')
  expect(Texto.removeTagsHtml('<b>Total</b> <> 5')).toBe('Total <> 5')
  const bytes = Uint8Array.from({ length: 1000 }, (_, indice) => indice % 256)
  const blob = Texto.base64paraBlob(Buffer.from(bytes).toString('base64'), 'application/pdf')
  expect([blob.type, new Uint8Array(await blob.arrayBuffer())]).toEqual(['application/pdf', bytes])
})

test('lists are cut into pieces and summed by group', () => {
  const lista = [1, 2, 3, 4, 5]
  expect(chunk(lista, 2)).toEqual([[1, 2], [3, 4], [5]])
  expect([5, 0, -1].map((maximo) => chunk(lista, maximo)[0])).toEqual([lista, lista, lista])
  const vendas = [
    { dia: 1, valor: 2 },
    { dia: 2, valor: 5 },
    { dia: 1, valor: 3 },
  ]
  const somadas = sumGroupingBy(vendas, 'valor', (grupo, venda) => grupo.dia === venda.dia)
  expect(somadas).toEqual([
    { dia: 1, valor: 5 },
    { dia: 2, valor: 5 },
  ])
  expect([replaceAt('abcd', 2, 'xyz'), replaceAt('abcd', 4, 'x'), replaceAt('abcd', -1, 'x')]).toEqual([
    'abxyz',
    'abcd',
    'abcd',
  ])
})

test('handlers named in a text run in order with values of the screen', async () => {
  const tela = { pedido: { soma: (a: number, b: number) => a + b }, quantidade: 4, recusa: () => Promise.reject('não') }
  expect(await ReflectionUtils.loadApplyAndExecFunctions(tela, 'pedido.soma(quantidade, 2);; ausente()')).toEqual([
    6,
    undefined,
  ])
  await expect(ReflectionUtils.loadApplyAndExecFunctions(tela, 'recusa()')).rejects.toBe('não')
  expect(ReflectionUtils.applyAndExecFunction(tela, 'pedido.soma.constructor', 'quantidade')).toBeUndefined()
})
