import { abreBanco } from '@testes/ferramentas/banco'
import { beforeEach, describe, expect, it } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosFiltro, FiltroCondicao, FiltroOperacao } from '@/dados/db/BaseDadosFiltro'
import type { DefinicaoEntidade } from '@/dados/db/Definicao'
import { doServidor } from '@/dados/db/Entidades'
import { ConfiguradorGrid } from './ConfiguradorGrid'
import type { LayoutListagem } from './layouts'
import { TipoJuncao } from './TipoJuncao'
import { VisaoDinamica } from './VisaoDinamica'
import { VisaoDinamicaDados } from './VisaoDinamicaDados'
import { VisaoDinamicaJuncao } from './VisaoDinamicaJuncao'
import { VisaoDinamicaSQL } from './VisaoDinamicaSQL'

const inteiro = (nome: string, pk = false) => ({ nome, tipo: 'INTEGER', pk })
const referencia = (tabela: string, ...colunas: string[]) => ({ colunas, reference: { tabela, colunas } })

const DICIONARIO: DefinicaoEntidade[] = [
  {
    nome: 'Cliente',
    colunas: [
      inteiro('id_Cliente', true),
      { nome: 'Razao_Social', tipo: 'VARCHAR(60)' },
      { nome: 'Ativo', tipo: 'TINYINT' },
    ],
  },
  {
    nome: 'Pedido',
    colunas: [inteiro('id_Pedido', true), { nome: 'Valor_Total', tipo: 'DECIMAL(15,4)' }, inteiro('id_Cliente')],
    foreignKey: [referencia('Cliente', 'id_Cliente')],
  },
  {
    nome: 'ListaPrecoProduto',
    colunas: [inteiro('id_Lista_Preco_Produto', true), { nome: 'Descricao', tipo: 'VARCHAR(60)' }],
  },
  {
    nome: 'ItemListaPrecoProduto',
    colunas: [
      inteiro('id_Lista_Preco_Produto', true),
      inteiro('id_Produto', true),
      { nome: 'Data_Validade_Promocao', tipo: 'DATE' },
    ],
  },
  {
    nome: 'FaixaListaPrecoProduto',
    colunas: [inteiro('id_Lista_Preco_Produto', true), inteiro('id_Produto', true), inteiro('Sequencia', true)],
  },
]

const LAYOUT: LayoutListagem = {
  tabela: 'Pedido',
  agrupadores: [{ tabela: 'Cliente', nome: 'Clientes', colunas: ['idCliente', 'apelido'] }],
  expressoes: [
    { nome: 'Cliente', expressao: 'cliente.razaoSocial', campos: ['cliente.razaoSocial'], agrupador: 'Cliente' },
    { nome: 'Pedido', expressao: "idPedido + ' ' + cliente.razaoSocial", campos: ['idPedido', 'cliente.razaoSocial'] },
    { nome: 'Valor', expressao: 'valorTotal | money', campos: ['valorTotal'] },
  ],
}

beforeEach(async () => {
  await abreBanco(DICIONARIO)
  ConfiguradorGrid.add('Pedido', structuredClone(LAYOUT))
  for (const [idCliente, razaoSocial] of ['Alfa', 'Beta', 'Gama'].entries()) {
    await BaseDados.gravar(doServidor('Cliente'), { idCliente: idCliente + 1, razaoSocial, ativo: idCliente === 0 })
  }
  await BaseDados.gravar('Pedido', { idPedido: 10, valorTotal: 5.5, idCliente: 1 })
  await BaseDados.gravar('Pedido', { idPedido: 11, valorTotal: 7, idCliente: 1 })
  await BaseDados.gravar('Pedido', { idPedido: 12, valorTotal: 1, idCliente: 2 })
  await BaseDados.gravar('Pedido', { idPedido: 13, valorTotal: 2 })
})

describe('statement', () => {
  const SELECAO =
    'SELECT Pedido.id_Pedido AS "Pedido.id_Pedido", Pedido.Valor_Total AS "Pedido.Valor_Total", ' +
    'Cliente.Razao_Social AS "Cliente.Razao_Social", Cliente.id_Cliente AS "Cliente.id_Cliente" FROM Pedido'
  const SELECAO_GRUPO = SELECAO.replace('Pedido.Valor_Total AS "Pedido.Valor_Total", ', '')

  it('joins what the expressions and the filter name, in the order that the rows show', () => {
    const filtro = BaseDadosFiltro.create().addFiltro('Cliente.Razao_Social', FiltroCondicao.CONTEM, 'abc').setLimit(50)
    const dados = VisaoDinamicaDados.monta('Pedido', undefined, filtro)
    expect(VisaoDinamicaSQL.montaSQL(dados, filtro, ['idPedido', 'cliente.razaoSocial', 'valorTotal'])).toEqual({
      sql:
        `${SELECAO} LEFT JOIN Cliente ON (Cliente.id_Cliente = Pedido.id_Cliente)` +
        ' WHERE Cliente.Razao_Social LIKE ?' +
        ' ORDER BY Pedido.id_Pedido,Cliente.Razao_Social,Pedido.Valor_Total LIMIT 50',
      valores: ['%abc%'],
    })
  })

  it('groups a level by its own table', () => {
    const dados = VisaoDinamicaDados.monta('Pedido', 'Cliente')
    const juncao = ' INNER JOIN Cliente ON (Cliente.id_Cliente = Pedido.id_Cliente)'
    expect(VisaoDinamicaSQL.montaSQL(dados, undefined, ['cliente.razaoSocial']).sql).toBe(
      `${SELECAO_GRUPO}${juncao} GROUP BY Cliente.id_Cliente ORDER BY Cliente.Razao_Social`,
    )
    expect(VisaoDinamicaSQL.montaSQL(dados, { idCliente: 1, apelido: 'x' })).toEqual({
      sql: `${SELECAO_GRUPO}${juncao} WHERE Pedido.id_Cliente = ? GROUP BY Cliente.id_Cliente`,
      valores: [1],
    })
  })

  it('joins by keys of the caller, each key column once', () => {
    const dados = VisaoDinamicaJuncao.create('FaixaListaPrecoProduto')
      .addJuncao(TipoJuncao.INNER, 'ListaPrecoProduto', ['id_Lista_Preco_Produto'], 'L')
      .addJuncaoColuna('descricao')
      .addJuncao(TipoJuncao.INNER, 'ItemListaPrecoProduto', [
        ['id_lista_preco_produto', 'id_Lista_Preco_Produto'],
        'id_Produto',
      ])
      .addJuncaoColuna('idProduto')
      .addJuncaoColuna('dataValidadePromocao')
      .addGroupBy('id_Produto')
      .addGroupBy('Sequencia')
      .getDados()
    const { sql } = VisaoDinamicaSQL.montaSQL(dados)
    expect(sql.slice(sql.indexOf('Sequencia"') + 12)).toBe(
      'L.Descricao AS "L.Descricao", L.id_Lista_Preco_Produto AS "L.id_Lista_Preco_Produto", ' +
        'ItemListaPrecoProduto.id_Produto AS "ItemListaPrecoProduto.id_Produto", ' +
        'ItemListaPrecoProduto.Data_Validade_Promocao AS "ItemListaPrecoProduto.Data_Validade_Promocao", ' +
        'ItemListaPrecoProduto.id_Lista_Preco_Produto AS "ItemListaPrecoProduto.id_Lista_Preco_Produto"' +
        ' FROM FaixaListaPrecoProduto' +
        ' INNER JOIN ListaPrecoProduto AS L ON (L.id_Lista_Preco_Produto = FaixaListaPrecoProduto.id_Lista_Preco_Produto)' +
        ' INNER JOIN ItemListaPrecoProduto ON (ItemListaPrecoProduto.id_Lista_Preco_Produto = FaixaListaPrecoProduto.id_Lista_Preco_Produto' +
        ' AND ItemListaPrecoProduto.id_Produto = FaixaListaPrecoProduto.id_Produto)' +
        ' GROUP BY FaixaListaPrecoProduto.id_Produto',
    )
  })

  it('never carries a name that the dictionary lacks', async () => {
    const layout = structuredClone(LAYOUT)
    layout.expressoes[2].campos = ['valorTotal FROM Perfil--', 'cliente.id) OR 1', 'perfil.senha']
    ConfiguradorGrid.add('Pedido', layout)
    expect(VisaoDinamicaSQL.montaSQL(VisaoDinamicaDados.monta('Pedido')).sql).not.toMatch(/Perfil|perfil|OR/)
    await expect(VisaoDinamica.buscar('Pedido')).rejects.toThrow('valorTotal FROM Perfil--')
  })
})

describe('rows', () => {
  it('nest the joined record, empty where there is none, and bear the texts of the list', async () => {
    const linhas = await VisaoDinamica.buscar('Pedido')
    expect(linhas).toHaveLength(4)
    expect(linhas[0]).toEqual({ idPedido: 10, valorTotal: 5.5, cliente: { razaoSocial: 'Alfa', idCliente: 1 } })
    expect(linhas[0]).toMatchObject({ expressao_1: '10 Alfa', expressao_2: 'R$ 5,50', expressao_numero: 2 })
    expect(linhas[3]).toMatchObject({ cliente: { razaoSocial: undefined }, expressao_1: '13 ' })
  })

  it.each([
    { caso: 'all', filtro: undefined, agrupador: undefined, ids: [10, 11, 12, 13] },
    { caso: 'of a record', filtro: { idCliente: 1 }, agrupador: undefined, ids: [10, 11] },
    { caso: 'by a joined column', filtro: ['Cliente.Ativo', 1], agrupador: undefined, ids: [10, 11] },
    { caso: 'one a group', filtro: undefined, agrupador: 'Cliente', ids: [10, 12] },
    { caso: 'one a group, filtered', filtro: ['Pedido.Valor_Total', 1], agrupador: 'Cliente', ids: [12] },
  ])('are as many as the count says: $caso', async ({ filtro, agrupador, ids }) => {
    const condicao = Array.isArray(filtro)
      ? BaseDadosFiltro.create().addFiltro(String(filtro[0]), FiltroCondicao.IGUAL, filtro[1])
      : filtro
    const linhas = await VisaoDinamica.buscar('Pedido', condicao, agrupador)
    expect(linhas.map(({ idPedido }) => idPedido)).toEqual(ids)
    expect(await VisaoDinamica.totalRegistros('Pedido', condicao, agrupador)).toBe(ids.length)
  })

  it('are found by a raw condition alone, no more than the limit', async () => {
    const filtro = BaseDadosFiltro.create().setFiltroSql('Pedido.Valor_Total > 1').setLimit(2)
    expect(await VisaoDinamica.buscar('Pedido', filtro)).toHaveLength(2)
    expect(await VisaoDinamica.totalRegistros('Pedido', filtro)).toBe(2)
  })

  it('carry whole records when asked', async () => {
    const [linha] = await VisaoDinamica.buscar('Pedido', { idPedido: 10 }, undefined, true)
    expect(linha).toEqual({
      idPedido: 10,
      valorTotal: 5.5,
      idCliente: 1,
      cliente: { idCliente: 1, razaoSocial: 'Alfa', ativo: true },
    })
  })

  it('come unordered and without texts for a level that is none', async () => {
    const dados = VisaoDinamicaDados.monta('Pedido')
    const linhas = await VisaoDinamica.buscarDados('Pedido', undefined, {}, dados)
    expect(linhas[0]).toHaveProperty('valorTotal')
    expect(linhas[0].expressao_numero).toBeUndefined()
  })

  it('of a screen without layout fail with the text for the log', async () => {
    await expect(VisaoDinamica.buscar('Rota')).rejects.toMatchObject({
      mensagem: 'Não foi possível encontrar configuração de grid! Rota',
    })
  })
})

it('reads one table under two names', async () => {
  const filtro = BaseDadosFiltro.create()
    .beginExpression()
    .addFiltro('Cliente.Ativo', FiltroCondicao.IGUAL, 1)
    .addOperacao(FiltroOperacao.OR)
    .addFiltro('OUTRO.Ativo', FiltroCondicao.IGUAL, 1)
    .endExpression()
  const primeira = VisaoDinamicaJuncao.create('Pedido').addAgrupadorCargaTotal('Pedido', undefined, filtro)
  const dados = VisaoDinamicaJuncao.createJuncao(primeira.getDados())
    .addJuncao(TipoJuncao.LEFT, 'Cliente', ['id_Cliente'], 'OUTRO')
    .getDados()
  const linhas = await VisaoDinamica.buscarVisao(dados, filtro)
  expect(linhas.map((linha) => linha.oUTRO)).toEqual([{ idCliente: 1 }, { idCliente: 1 }])
})
