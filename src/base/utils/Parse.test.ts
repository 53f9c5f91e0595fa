import { expect, test } from 'vitest'
import { Parse } from './Parse'

test.each([
  ['1.234,56', undefined, 1234.56],
  ['12,5', undefined, 12.5],
  ['12.5', undefined, 12.5],
  ['1.234', undefined, 1.23],
  ['1.2.3', undefined, 123],
  ['1,234.56', undefined, 1.23],
  ['1,2,3', undefined, Number.NaN],
  ['0x10', undefined, Number.NaN],
  ['', undefined, 0],
  [null, undefined, 0],
  [undefined, undefined, Number.NaN],
  ['2,567', 1, 2.6],
  [2.567, 0, 2.57],
  [1.005, 2, 1],
  [0.125, 2, 0.13],
])('Float reads %j with %j decimals as %d', (valor, casas, esperado) => {
  expect(Parse.Float(valor, casas)).toBe(esperado)
})

test.each([
  [12.345, undefined, 12],
  [12.345, 1, 12.3],
  [-2.5, undefined, -3],
  [-0.2, undefined, 0],
  ['1,5', undefined, Number.NaN],
  [undefined, 2, 0],
])('Quantidade reads %j with %j decimals as %d', (valor, casas, esperado) => {
  expect(Parse.Quantidade(valor, casas)).toBe(esperado)
})

test('Number and Empty replace only what is missing', () => {
  expect([undefined, '', 'null', 'undefined'].map((valor) => Parse.Number(valor))).toEqual([0, 0, 0, 0])
  expect([0, '0', null, '12.7'].map((valor) => Parse.Number(valor))).toEqual([0, '0', null, '12.7'])
  expect([Parse.Number('12.7', true), Parse.Number('12un', true)]).toEqual([12, 12])
  expect([undefined, '', 'null', null, 0].map((valor) => Parse.Empty(valor))).toEqual(['', '', '', null, 0])
})
