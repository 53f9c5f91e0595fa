import { linha } from '@servidor/empresa/layouts/formato'
import { abreDadosEmpresa } from '@testes/ferramentas/dadosEmpresa'
import { gravaNotasFiscais } from '@testes/ferramentas/notasFiscais'
import { beforeAll, expect, it, vi } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import { ConfiguradorGrid } from '@/empresa/configurador/ConfiguradorGrid'
import { GridProcessadorExpressao } from '@/empresa/configurador/GridProcessadorExpressao'
import { NotaFiscal } from './NotaFiscal'

beforeAll(async () => {
  await abreDadosEmpresa()
  await gravaNotasFiscais()
})

it("reads a customer's billed items in one statement, newest invoice first, with their products", async () => {
  const consulta = vi.spyOn(BaseDados, 'consulta')
  const itens = await NotaFiscal.buscaItensNotaFiscal(1)
  expect(consulta).toHaveBeenCalledTimes(1)
  consulta.mockRestore()

  expect(itens.map(({ numero }) => numero)).toEqual([14, 13, 11, 11, 11, 10, 10])
  expect(itens[1]).toMatchObject({ dataEmissaoOrdenacao: new Date(2026, 4, 31, 22, 30), produto: { idProduto: 1 } })
  expect(await NotaFiscal.buscaItensNotaFiscal(3)).toEqual([])
})

it('knows the history of one product, and which products were sold and not returned', async () => {
  expect((await NotaFiscal.buscaItensNotaFiscal(1, 1)).map(({ valorFatura }) => valorFatura)).toEqual([40, 10, 100.1])
  expect(await NotaFiscal.buscaItensNotaFiscal(1, 3)).toEqual([])
  expect((await NotaFiscal.buscaIdsProdutosVendidos(1)).sort()).toEqual([1, 2, 99_999])
})

it('lists returned items with their invoice, but none of another situation', async () => {
  expect((await NotaFiscal.buscaItens('1', 10)).map(({ idProduto }) => idProduto).sort()).toEqual([1, 2, 3])
})

it('loads an item whose product is gone, and nothing for a key that is incomplete or unknown', async () => {
  expect((await NotaFiscal.carregarItem('1', 10, 2))?.produto?.idProduto).toBe(2)
  expect(await NotaFiscal.carregarItem('1', 14, 1)).toMatchObject({ valorFatura: 7, produto: undefined })
  expect(await NotaFiscal.carregarItem('1', 10, 0)).toBeUndefined()
  expect(await NotaFiscal.carregar('2', 11)).toBeUndefined()
})

it('serves a layout that joins the invoice itself', async () => {
  const expressoes = [linha('Cliente', "'Cliente ' + notaFiscal.idCliente", 'notaFiscal.idCliente')]
  ConfiguradorGrid.add('ItemNotaFiscal', { tabela: 'ItemNotaFiscal', expressoes })
  const itens = await NotaFiscal.buscaItensNotaFiscal(2)
  expect(itens.map((item) => GridProcessadorExpressao.textos('ItemNotaFiscal', item))).toEqual([['Cliente 2']])
})
