import { abreBanco } from '@testes/ferramentas/banco'
import { beforeEach, describe, expect, it } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import { doServidor } from '@/dados/db/Entidades'
import { VornComboBox } from './VornComboBox'
import { VornComboBoxProcessador } from './VornComboBoxProcessador'
import { VornComboBoxProcessadorExpressao } from './VornComboBoxProcessadorExpressao'

describe('a combo expression', () => {
  it.each([
    ['idTipoFrete as descricao for TipoFrete', {}],
    ['idTipoFrete as descricao for TipoFrete status Ativo', { statusCampo: 'Ativo' }],
    [
      'idTipoFrete as descricao for TipoFrete status Situacao:A|I where Tipo = 3',
      { statusCampo: 'Situacao', statusAtivo: 'A', statusInativo: 'I', where: 'Tipo = 3' },
    ],
    [
      'idTipoFrete as descricao for TipoFrete where x in (select a as b for c)',
      { where: 'x in (select a as b for c)' },
    ],
    ['idTipoFrete as descricao for TipoFrete status Ativo:10|20', { statusCampo: 'Ativo:10|20' }],
    ['idTipoFrete  as descricao for TipoFrete', { chave: 'idTipoFrete ' }],
  ])('%s', (texto, partes) => {
    const basicas = { chave: 'idTipoFrete', valor: 'descricao', entidade: 'TipoFrete' }
    expect(VornComboBoxProcessadorExpressao.parser(texto)).toEqual({ ...basicas, ...partes })
  })

  it.each(['idTipoFrete', 'id AS nome FOR Rep', 'id as nome'])('is refused as malformed: %s', (texto) => {
    expect(() => VornComboBoxProcessadorExpressao.parser(texto)).toThrow('Expressão em formatado incorreto!')
  })
})

describe('options read from the database', () => {
  beforeEach(async () => {
    const colunas = [
      { nome: 'id_Representante', tipo: 'INTEGER', pk: true },
      { nome: 'Descricao', tipo: 'VARCHAR(60)' },
      { nome: 'Situacao', tipo: 'VARCHAR(1)' },
      { nome: 'Tipo', tipo: 'INTEGER' },
    ]
    await abreBanco([{ nome: 'Representante', colunas }])
    const linhas = ['bruno A 3', 'Ágata A 3', 'Carla I 3', 'Davi A 4', 'Elisa I 4', 'fabio A 1']
    for (const [indice, linha] of linhas.entries()) {
      const [descricao, situacao, tipo] = linha.split(' ')
      await BaseDados.gravar(doServidor('Representante'), {
        idRepresentante: indice + 1,
        descricao,
        situacao,
        tipo: Number(tipo),
      })
    }
    await BaseDados.gravar(doServidor('Representante'), { idRepresentante: 9, situacao: 'A', tipo: 3 })
  })

  const BASE = 'idRepresentante as descricao for Representante'
  it.each([
    ['all rows with a text, sorted whatever the case', BASE, false, 'Ágata bruno Carla Davi Elisa fabio'],
    ['only active ones', `${BASE} status Situacao:A|I`, false, 'Ágata bruno Davi fabio'],
    ['inactive ones too in a locked field', `${BASE} status Situacao:A|I where Tipo = 3`, true, 'Ágata bruno Carla'],
    [
      'only active ones among alternatives',
      `${BASE} status Situacao:A|I where Tipo = 3 OR Tipo = 4`,
      false,
      'Ágata bruno Davi',
    ],
  ])('lists %s', async (_, expressao, disabled, textos) => {
    const opcoes = await VornComboBoxProcessador.carrega(expressao, disabled)
    expect(opcoes.map(({ valor }) => valor).join(' ')).toBe(textos)
  })

  it('takes tables and status columns from the dictionary alone and never writes', async () => {
    const recusadas = [
      'a as b for sqlite_master',
      `${BASE} status Situacao=Situacao OR 1`,
      `${BASE} status Situacao:A|I where 1=1; DELETE FROM Representante`,
    ]
    for (const expressao of recusadas) await expect(VornComboBoxProcessador.carrega(expressao)).rejects.toThrow()
    await VornComboBoxProcessador.carrega(`${BASE} where 1=1; DELETE FROM Representante`).catch(() => {})
    expect(await BaseDados.buscar('Representante')).toHaveLength(7)
  })
})

it('puts the entry for no choice first without touching the list of the page', () => {
  const lista = [{ chave: null, valor: 'Nada' }]
  expect(VornComboBox.carregaOpcoesDefault(lista)).toEqual([{ valor: 'Selecione uma opção' }, ...lista])
  expect(lista).toHaveLength(1)
  const comTodos = [{ chave: 1, valor: 'Um' }, { valor: 'Todos' }]
  expect(VornComboBox.carregaOpcoesDefault(comTodos, 'Outro')).toBe(comTodos)
})
