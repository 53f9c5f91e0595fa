import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { Sessao } from '@/base/sessao/Sessao'
import { avaliaExpressao } from './avaliaExpressao'
import { ConfiguradorGrid } from './ConfiguradorGrid'
import { GridProcessadorExpressao, type LinhaProcessada } from './GridProcessadorExpressao'
import type { Expressao } from './layouts'

class Pedido {
  numero = 7
  getTitulo() {
    return `Pedido ${this.numero}`
  }
}

describe('display expressions', () => {
  const cliente = { cnpjCpf: '11144477735', tipoInscricao: 'F', logradouro: 'Rua A', numero: 5, bairro: 'Centro' }
  it.each([
    ['nome', { nome: 'Ana' }, 'Ana'],
    ["'Usuário: ' + usuario", { usuario: undefined }, 'Usuário: '],
    ['url + contexto', { url: 'http://a/', contexto: 'loja' }, 'http://a/loja'],
    ['valorFatura | money', { valorFatura: 1234.5 }, 'R$ 1.234,50'],
    ['preco | money:produto.casas', { preco: 1.2345, produto: { casas: 3 } }, 'R$ 1,235'],
    ['getObject() | cnpjCpf', cliente, '111.444.777-35'],
    ['getObject() | endereco', cliente, 'Rua A, 5, Centro'],
    ['cliente.cidade.nome', {}, undefined],
    ["numero > 5 ? getTitulo() : '-'", new Pedido(), 'Pedido 7'],
    ['nome.constructor', { nome: 'Ana' }, undefined],
    ["nome.trim['constructor']('return 7')() || constructor('x')", { nome: 'Ana' }, undefined],
    ['CONFIG.senhaDemonstracao', {}, undefined],
  ])('%s', (texto, registro, esperado) => {
    expect(avaliaExpressao(texto, registro)).toBe(esperado)
  })

  it('may be long', () => {
    expect(avaliaExpressao(Array(200).fill('nome').join(' + '), { nome: 'x' })).toBe('x'.repeat(200))
  })

  it('see the logged profile without its password', () => {
    Sessao.define({ nome: 'Rui', contexto: 'loja', senha: 'segredo' } as never)
    expect(avaliaExpressao("perfilLogado.nome + contexto + (perfilLogado.senha || '')", {})).toBe('Ruiloja')
    Sessao.define(undefined)
  })
})

describe('row texts', () => {
  const expressao = (texto: string, extra: Partial<Expressao> = {}) => ({
    nome: texto,
    expressao: texto,
    campos: [],
    ...extra,
  })
  const layout = (...expressoes: Expressao[]) => ConfiguradorGrid.add('Produto', { tabela: 'Produto', expressoes })
  const erros = vi.spyOn(console, 'error')
  beforeEach(() => void erros.mockReset().mockImplementation(() => {}))
  afterEach(() => ConfiguradorGrid.clear())

  it('are evaluated for the rows that somebody reads', () => {
    let lidas = 0
    const linhas: LinhaProcessada[] = Array.from({ length: 100 }, (_, indice) => ({
      get nome() {
        lidas++
        return `Produto ${indice}`
      },
    }))
    layout(expressao('nome'), expressao('estoque', { dinamica: true }))
    GridProcessadorExpressao.processaAoLer('Produto', linhas)
    expect(linhas[3]).toMatchObject({ expressao_numero: 2, expressao_1: 'Produto 3' })
    expect(Object.assign({}, linhas[3])).toHaveProperty('expressao_1', 'Produto 3')
    expect(lidas).toBeLessThan(5)
  })

  it('follow what screens change only where the layout says so', () => {
    layout(expressao('nome'), expressao('estoque', { dinamica: true }), expressao('quantidade'))
    const [linha] = GridProcessadorExpressao.processa('Produto', [{ nome: 'Camisa', estoque: 1, quantidade: 0 }])
    Object.assign(linha, { nome: 'Calça', estoque: 2 })
    expect(GridProcessadorExpressao.textos('Produto', linha)).toEqual(['Camisa', '2', '0'])
  })

  it('of a broken expression stay empty, the others show, and the log names the layout once', () => {
    layout(...['nome', 'nome +', 'nome | inexistente', "nome = 'x'", 'nome'].map((texto) => expressao(texto)))
    const linhas = GridProcessadorExpressao.processaAoLer('Produto', [{ nome: 'A' }, { nome: 'B' }])
    expect(linhas.map((linha) => GridProcessadorExpressao.textos('Produto', linha))).toEqual([
      ['A', '&nbsp;', '&nbsp;', '&nbsp;', 'A'],
      ['B', '&nbsp;', '&nbsp;', '&nbsp;', 'B'],
    ])
    expect(erros).toHaveBeenCalledTimes(3)
    expect(JSON.stringify(erros.mock.calls[1])).toMatch(/Produto.*inexistente/)
  })

  it('of a screen without layout are one blank heading', () => {
    expect(GridProcessadorExpressao.textos('Outra', {})).toEqual(['&nbsp;'])
    expect(erros).toHaveBeenCalledOnce()
  })

  it('apply by level, the first one as heading', () => {
    const porMarca = expressao('marca', { agrupador: 'Marca' })
    const proprio = expressao('grupo', { agrupador: 'Produto' })
    layout(porMarca, expressao('nome'), proprio, expressao('preco'))
    const nomes = (agrupador?: string | Record<string, never>) =>
      ConfiguradorGrid.get('Produto')
        .getExpressoes(agrupador)
        .map(({ nome }) => nome)
    expect(nomes()).toEqual(['nome', 'preco'])
    expect(nomes('Marca')).toEqual(['marca'])
    expect(nomes('Produto')).toEqual(['nome', 'grupo', 'preco'])
    expect(nomes({})).toEqual([])
  })
})

it.each([
  ['nome | limitTo:3 | uppercase', 'BOL'],
  ['nome | lowercase | limitTo:-2', 'sa'],
  ["(cores | orderBy:'-nome')[0].nome", 'Verde'],
  ["(cores | filter:'AZ')[0].nome", 'azul'],
  ["(cores | filter:{ nome: '!az' } | orderBy:'nome' | limitTo:1)[0].nome", 'Rosa'],
  ["dia | date:'hh:mm a'", '03:07 PM'],
  [`dia | date:"EEE d/M/yy 'às' H'h'"`, 'qui 5/3/26 às 15h'],
  ["dia | date:'fullDate'", 'quinta-feira, 5 de março de 2026'],
  ['preco | money:-1', 'R$ 3'],
  ["nome.length > 3 && nome ? nome.substring(0, 3).toUpperCase() + '...' : nome", 'BOL...'],
  ["(-preco * 2 % 3).toFixed(2).replace('.', ',')", '-2,20'],
  ["this.nome.concat(' ', dia.getDate(), '/', dia.getMonth() + 1)", 'Bolsa 5/3'],
  ["[cores[1]['no' + 'me'], ausente - 1, preco == '2.6', !preco].join()", 'Verde,,true,false'],
])('a layout may say %s', (expressao, texto) => {
  const cores = [{ nome: 'Rosa' }, { nome: 'Verde' }, { nome: 'azul' }]
  expect(avaliaExpressao(expressao, { nome: 'Bolsa', cores, dia: new Date(2026, 2, 5, 15, 7), preco: 2.6 })).toBe(texto)
})
