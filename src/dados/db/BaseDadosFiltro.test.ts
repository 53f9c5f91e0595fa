import { expect, it } from 'vitest'
import { BaseDadosFiltro, type Filtro, FiltroCondicao, FiltroOperacao } from './BaseDadosFiltro'

const { IGUAL, DIFERENTE, MAIOR, MENOR, IS, CONTEM, CONTEM_INICIO } = FiltroCondicao
const { AND, OR } = FiltroOperacao

it.each<[string, (filtro: Filtro) => unknown, unknown[]]>([
  ['', (f) => f, []],
  ['a = ? AND b = ?', (f) => f.addFiltro('a', IGUAL, 1).addFiltro('b', IGUAL, 'x'), [1, 'x']],
  [
    'Fim > ? AND Fim < ?',
    // Late in the evening it is already the next day in UTC.
    (f) =>
      f
        .addFiltro('Fim', MAIOR, new Date(2020, 4, 1, 23, 30))
        .addOperacao(AND)
        .addFiltro('Fim', MENOR, '2020-06-01'),
    ['2020-05-01', '2020-06-01'],
  ],
  ['a = ? OR a IS NULL', (f) => f.addFiltro('a', IGUAL, 0).addOperacao(OR).addFiltro('a', IS, null), [0]],
  ['a IS NULL AND b = ?', (f) => f.addFiltro('a', DIFERENTE, null).addFiltro('b', IGUAL, undefined), [null]],
  [
    '(Nome LIKE ? OR Referencia LIKE ?) AND (Nome LIKE ? OR Referencia LIKE ?) AND Inativo = ?',
    (f) => {
      for (const palavra of ['ab', 5]) {
        f.beginExpression().addFiltro('Nome', CONTEM, palavra).addOperacao(OR)
        f.addFiltro('Referencia', CONTEM_INICIO, palavra).addOperacao(OR).endExpression().addOperacao(AND)
      }
      f.addFiltro('Inativo', IGUAL, '0')
    },
    ['%ab%', 'ab%', '%5%', '5%', '0'],
  ],
  ['Tipo = 3 AND Situacao = ?', (f) => f.setFiltroSql('Tipo = 3').addFiltro('Situacao', IGUAL, 'A'), ['A']],
  ['Tipo = 3 ', (f) => f.setFiltroSql('Tipo = 3'), []],
  [
    '(a = ? OR b = ?) AND (c = ?) AND d = ? AND (e = ?)',
    (f) => {
      f.beginExpression().addFiltro('a', IGUAL, 1).addOperacao(AND).addOperacao(OR).addFiltro('b', IGUAL, 2)
      f.endExpression().beginExpression().addFiltro('c', IGUAL, 3).endExpression().addFiltro('d', IGUAL, 4)
      f.beginExpression().addFiltro('e', IGUAL, 5).endExpression().addOperacao(OR)
    },
    [1, 2, 3, 4, 5],
  ],
])('writes the condition "%s", and a value for each of its marks', (sql, monta, dados) => {
  const filtro = BaseDadosFiltro.create()
  monta(filtro)
  expect([filtro.getSql(), filtro.getDados(), filtro.isPossuiFiltro()]).toEqual([sql, dados, sql !== ''])
})

it('copies a filter, so that the copy can be extended alone, and ignores a key record', () => {
  const filtro = BaseDadosFiltro.create().addFiltro('a', IGUAL, 1).setOrderBySql('a DESC').setLimit(10)
  const copia = BaseDadosFiltro.create(filtro).addFiltro('b', IGUAL, 2)
  expect(copia.getSql() + copia.getSqlOrderBy() + copia.getSqlLimit()).toBe('a = ? AND b = ? ORDER BY a DESC LIMIT 10')
  expect(filtro.getSql()).toBe('a = ?')
  expect(BaseDadosFiltro.create({ idCliente: 1 }).isPossuiFiltro()).toBe(false)
})
