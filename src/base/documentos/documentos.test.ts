/*
 * Pins which documents the validators accept, and runs the CPF and CNPJ tables through the choice
 * by registration type as well, so both paths must agree.
 */
import { expect, test } from 'vitest'
import { Cnpj } from './Cnpj'
import { CnpjCpf } from './CnpjCpf'
import { Cpf } from './Cpf'
import { InscricaoEstadual } from './InscricaoEstadual'

// 191 is padded to 00000000191: 1 * 2 = 2 gives the digit 9, then 1 * 3 + 9 * 2 = 21 gives 1.
test.each([
  ['52998224725', true],
  [52998224725, true],
  ['52998224724', false],
  ['529.982.247-25', false],
  [191, true],
  ['11111111111', true],
  ['052998224725', false],
  ['0', true],
  [0, false],
  ['', false],
  [undefined, false],
])('CPF %j: %j', (valor, valido) => {
  expect(Cpf.valida(valor)).toBe(valido)
  expect(CnpjCpf.valida('F', valor)).toBe(valido)
})

test.each([
  ['11222333000181', true],
  ['11222333000182', false],
  ['11.222.333/0001-81', false],
  [191, true],
  ['00000000000000', true],
  ['11111111111111', false],
  ['1122233300018a', false],
  [0, false],
])('CNPJ %j: %j', (valor, valido) => {
  expect(Cnpj.valida(valor)).toBe(valido)
  expect(CnpjCpf.valida('J', valor)).toBe(valido)
  expect(CnpjCpf.valida('j', valor)).toBe(false)
})

// Eight digits or marks in a row suffice: "SP-110.042.490" passes on "-110.042".
test.each([
  ['ISENTO', true],
  ['isento', false],
  [' ISENTO', false],
  ['1234567', false],
  ['12345678', true],
  ['SP-110.042.490', true],
  [110042490, true],
  [undefined, false],
])('state registration %j: %j', (valor, valido) => {
  expect(InscricaoEstadual.valida(valor)).toBe(valido)
})
