import { abreBanco } from '@testes/ferramentas/banco'
import { afterEach, describe, expect, it } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosFiltro, FiltroCondicao } from '@/dados/db/BaseDadosFiltro'
import { ConfiguracaoFiltro } from './ConfiguracaoFiltro'
import { ConfiguracaoPesquisaProduto, PesquisaPalavra } from './ConfiguracaoPesquisaProduto'
import { HistoricoPesquisaProduto } from './HistoricoPesquisaProduto'
import { NavegacaoRapida } from './NavegacaoRapida'

const { TODAS, PRIMEIRA } = PesquisaPalavra
const pesquisa = (filtro: string, pesquisaPalavra: number = TODAS) => ({
  filtro,
  campos: ['A', 'B'],
  configuracao: { pesquisaPalavra },
})

describe('word by word search', () => {
  afterEach(() => NavegacaoRapida.carregaCondicaoFiltro(false))

  const DOIS = '(A LIKE ? OR B LIKE ?)'
  it.each([
    { modo: 'anywhere', inicio: false, palavra: TODAS, sql: DOIS, dados: ['%azul%', '%azul%'] },
    {
      modo: 'beginning a word',
      inicio: true,
      palavra: TODAS,
      sql: '(A LIKE ? OR A LIKE ? OR B LIKE ? OR B LIKE ?)',
      dados: ['azul%', '% azul%', 'azul%', '% azul%'],
    },
    { modo: 'beginning the field', inicio: true, palavra: PRIMEIRA, sql: DOIS, dados: ['azul%', 'azul%'] },
  ])('finds each word $modo', ({ inicio, palavra, sql, dados }) => {
    NavegacaoRapida.carregaCondicaoFiltro(inicio)
    const base = BaseDadosFiltro.create().addFiltro('Inativo', FiltroCondicao.IGUAL, 0).setLimit(50)
    const filtro = NavegacaoRapida.getFiltro(base, pesquisa('azul 10', palavra))
    expect(filtro.getSql()).toBe(`Inativo = ? AND ${sql} AND ${sql}`)
    expect(filtro.getDados()).toEqual([0, ...dados, ...dados.map((valor) => valor.replace('azul', '10'))])
    expect(filtro.getSqlLimit()).toBe(' LIMIT 50')
    expect(base.getSql()).toBe('Inativo = ?')
  })

  it('finds accented words in small letters and capitals, however they are typed', async () => {
    await abreBanco([{ nome: 'Peca', colunas: [{ nome: 'Nome', tipo: 'TEXT', pk: true }] }])
    const nomes = ['CALÇA JEANS', 'Calça jeans', 'ÓRGÃO', 'Órgão', 'órgão', 'LA']
    for (const nome of nomes) await BaseDados.execute('INSERT INTO Peca VALUES (?)', [nome])
    const acha = async (filtro: string) => {
      const procura = NavegacaoRapida.getFiltro(undefined, { ...pesquisa(filtro), campos: ['Nome'] })
      const linhas = await BaseDados.execute(`SELECT Nome FROM Peca WHERE ${procura.getSql()}`, procura.getDados())
      return linhas.map(({ Nome }) => Nome)
    }
    for (const digitado of ['calça', 'CALÇA', 'Calça j']) expect(await acha(digitado)).toEqual(nomes.slice(0, 2))
    for (const digitado of ['órgão', 'ÓRGÃO']) expect(await acha(digitado)).toEqual(nomes.slice(2, 5))
    expect(await acha('lã')).toEqual([])
  })

  it('leaves the filter as it is without a text', () => {
    expect(NavegacaoRapida.getFiltro(undefined, pesquisa('')).isPossuiFiltro()).toBe(false)
  })
})

describe('on the device', () => {
  it('options are completed with their defaults, each context on its own', () => {
    ConfiguracaoFiltro.saveCampos('a', 'exibicaoProdutos', 3)
    ConfiguracaoFiltro.saveCampos('a', 'quantidadeHistoricoProduto', 0)
    ConfiguracaoFiltro.getCampos('a').produtosVendidosAnteriormente.marcado = true
    const padroes = { produtosVendidosAnteriormente: { marcado: false }, quantidadeHistoricoProduto: 2 }
    expect(ConfiguracaoFiltro.getCampos('a')).toEqual({ ...padroes, exibicaoProdutos: 3 })
    expect(ConfiguracaoFiltro.getCampos('b')).toEqual({ ...padroes, exibicaoProdutos: 1 })
    ConfiguracaoPesquisaProduto.saveConfiguracaoPesquisa('c', 'pesquisaPalavra', PRIMEIRA)
    expect(ConfiguracaoPesquisaProduto.getConfiguracaoPesquisa('c')).toEqual({ pesquisaPalavra: PRIMEIRA })
  })

  it('the last five searches are kept, a repeated one in front', () => {
    for (const texto of ['q0', 'q3', 'q2', 'q1', 'abc', 'xyz', 'abc', '']) {
      const historico = HistoricoPesquisaProduto.getHistoricoPesquisa('h')
      HistoricoPesquisaProduto.saveHistoricoPesquisa(pesquisa(texto), 'h', historico)
    }
    const textos = HistoricoPesquisaProduto.getHistoricoPesquisa('h').map(({ filtro }) => filtro)
    expect(textos).toEqual(['abc', 'xyz', 'q1', 'q2', 'q3'])
  })
})
