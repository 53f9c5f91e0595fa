import { expect, it } from 'vitest'
import { BaseDadosFormatValue } from './BaseDadosFormatValue'
import { Entidade } from './Entidade'

const entidade = new Entidade({
  nome: 'ItemVenda',
  colunas: [
    { nome: 'id_Produto', tipo: 'INTEGER', pk: true },
    { nome: 'id_Combinacao', tipo: 'INT', pk: true },
    { nome: 'Valor', tipo: 'DECIMAL(15,4)' },
    { nome: 'id_Grade', tipo: 'INT' },
    { nome: 'Ativo', tipo: 'TINYINT' },
    { nome: 'Data', tipo: 'DATETIME' },
  ],
  foreignKey: [
    { colunas: ['id_Grade'], reference: { tabela: 'Grade', colunas: ['id_Grade'] } },
    { colunas: ['id_Combinacao'], reference: { tabela: 'Combinacao', colunas: ['id_Combinacao'] } },
  ],
})

it.each([
  ['id_Cliente', 'idCliente'],
  ['Data_Ultima_Alteracao', 'dataUltimaAlteracao'],
  ['ID_CLIENTE', 'idCliente'],
  ['_Id__Cliente_', 'idCliente'],
  ['Fone_2', 'fone2'],
  ['IdCliente', 'idcliente'],
])('the column %s is the property %s', (nome, variavel) => {
  expect(new Entidade({ nome: 'X', colunas: [{ nome }] }).getColuna(nome.toLowerCase())?.variavel).toBe(variavel)
})

it('joins the key in the order of its columns, with nothing for a missing part', () => {
  expect(entidade.formataPk({ idCombinacao: 3, idProduto: 12 })).toBe('12_3')
  expect(entidade.formataPk({ idProduto: 12 })).toBe('12_')
})

it.each([
  ['Ativo', true, 1, true],
  ['Ativo', 1, 1, true],
  ['Ativo', '1', 0, false],
  ['Ativo', null, null, undefined],
  ['id_Grade', 0, null, undefined],
  ['id_Combinacao', 0, 0, 0],
  ['id_Produto', 0, 0, 0],
  ['Valor', 0.1, 0.1, 0.1],
  // São Paulo is three hours behind.
  ['Data', '2020-05-17T10:20:30', '2020-05-17T13:20:30.000Z', new Date('2020-05-17T13:20:30Z')],
  ['Data', '2020-05-17', '2020-05-17T00:00:00.000Z', new Date('2020-05-17T00:00:00Z')],
  ['Data', new Date(7), '1970-01-01T00:00:00.007Z', new Date(7)],
  ['Data', '9999-12-31T23:59:59', '9999-12-31T23:59:59.999Z', new Date('9999-12-31T23:59:59.999Z')],
])('%s: %o is stored as %o', (nome, valor, gravado, lido) => {
  const coluna = entidade.getColuna(nome) as NonNullable<ReturnType<Entidade['getColuna']>>
  expect(BaseDadosFormatValue.unformat(coluna, valor)).toBe(gravado)
  expect(BaseDadosFormatValue.format(coluna, gravado)).toEqual(lido)
})

it.each([
  ['Data', ''],
  ['Data', 5],
  ['Data', new Date(Number.NaN)],
  ['Valor', {}],
])('%s refuses %o', (nome, valor) => {
  const coluna = entidade.getColuna(nome) as NonNullable<ReturnType<Entidade['getColuna']>>
  expect(() => BaseDadosFormatValue.unformat(coluna, valor)).toThrow(/inválid/)
})
