/*
 * Calls the display filters by name with a list of arguments and compares the exact result, type
 * included, so that a number handed back untouched differs from its text. The list filters are
 * tested apart, on which entries stay and in which order.
 */
import { expect, test } from 'vitest'
import { filtros } from './filtros'

// A count of 0 is kept by `money` (`??`) but becomes 2 in `valorUnitario` (`||`). The text
// "20260305" counts as milliseconds, about 5.6 hours after the start of 1970, not as a day in
// 2026. Zeros are restored before the marks are set: 12345678 becomes 00012345678, then
// 000.123.456-78.
test.each([
  ['money', [1234.5], 'R$ 1.234,50'],
  ['money', [1.005], 'R$ 1,01'],
  ['money', [1234.5, 0], 'R$ 1.235'],
  ['money', [-12], '-R$ 12,00'],
  ['money', [-0.001], 'R$ 0,00'],
  ['money', [undefined], 'R$ 0,00'],
  ['money', [null], ''],
  ['money', ['12.5'], 'R$ 12,50'],
  ['money', ['12,5'], ''],
  ['valorUnitario', [2.5, 0], 'R$ 2,50'],
  ['valorUnitario', [2.5, 4], 'R$ 2,5000'],
  ['quantidade', [12], '12,000'],
  ['quantidade', [1234.5678, 2], '1.234,57'],
  ['porcentagem', [7], '7 %'],
  ['porcentagem', [7.125, 2], '7,13 %'],
  ['porcentagem', [{}], ' %'],
  ['data', [new Date(2026, 2, 5, 23)], '05/03/2026'],
  ['data', ['2026-03-05'], '05/03/2026'],
  ['data', ['20260305'], '01/01/1970'],
  ['data', [null], ''],
  ['data', ['Nunca'], 'Nunca'],
  ['dataHora', ['2026-03-05T08:09:10'], '05/03/2026 08:09:10'],
  ['cep', [1234567], '01234-567'],
  ['cep', [0], 0],
  ['cpf', [12345678], '000.123.456-78'],
  ['cnpj', [1122233300018], '01.122.233/3000-18'],
  ['telefone', [1133334444], '(11) 3333-4444'],
  ['telefone', [11933334444], '(11) 93333-4444'],
  ['telefone', [119333344445], '(11) 93333-44445'],
  ['telefone', [0], ''],
  ['cnpjCpf', [{ cliente: { tipoInscricao: 'F', cnpjCpf: 12345678 } }], '000.123.456-78'],
  ['cnpjCpf', [{ tipoInscricao: 'J', cnpjCpf: '11222333000181' }], '11.222.333/0001-81'],
  ['cnpjCpf', [{ cnpjCpf: '11222333000181' }], ''],
  [
    'endereco',
    [{ logradouro: 'Rua A', numero: 5, complemento: 'Fundos', bairro: 'Centro' }],
    'Rua A, 5/Fundos, Centro',
  ],
  ['endereco', [{ logradouro: 'Rua A', complemento: 'Fundos' }], 'Rua A, '],
  ['produtorRural', [{ produtorRural: true }], 'Sim'],
  ['produtorRural', [{ produtorRural: 2 }], 'Não'],
  ['situacaoApuracao', [2], 'Oficial'],
  ['situacaoApuracao', ['2'], '2'],
  ['tipoTituloAberto', ['o'], 'o'],
  ['emptyNbsp', [''], '&nbsp;'],
  ['emptyNbsp', [0], 0],
] as const)('%s of %j', (nome, argumentos, esperado) => {
  // The cast is needed because the filters' signatures differ and the name varies from row to row.
  expect((filtros[nome] as (...valores: unknown[]) => unknown)(...argumentos)).toBe(esperado)
})

test('list filters keep the entries in their order', () => {
  const lista = [{ tipo: 1 }, { tipo: 2 }, { tipo: 21 }, {}]
  // An entry matches when its value contains the text, so 1 also finds 21.
  expect(filtros.tipoPedido(lista, 1)).toEqual([{ tipo: 1 }, { tipo: 21 }])
  expect(filtros.tipoPedido(lista, '!1')).toEqual([{ tipo: 2 }, {}])
  expect(filtros.tipoPedido(lista)).toBe(lista)
  const combinacoes = [{ descricao: 'XABC' }, { quantidade: 0, descricao: '' }, { codigo: 210 }]
  expect(filtros.combinacao(combinacoes, 'ab')).toEqual([combinacoes[0]])
  // A quantity of 0 is skipped, while 210 contains the typed 0.
  expect(filtros.combinacao(combinacoes, '0')).toEqual([combinacoes[2]])
})
