import { LISTA } from '@servidor/empresa/geracao/precos'
import { CAMISETA, COM_GRADE, criaCamisetas } from '@testes/ferramentas/camiseta'
import { iniciaVendas, novoPedido } from '@testes/ferramentas/pedidos'
import { defineTabela } from '@testes/ferramentas/tabelas'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { reactive } from 'vue'
import type { Lista } from '@/componentes/lista/Lista'
import type { Observador } from '@/modulos/pedido/ObjetoPedido'
import { PedidoItemComposicaoController, PedidoItemFaixaListaPreco, PedidoItemHistoricoController } from './consultas'
import { PedidoItemInformacoesFiscaisController } from './PedidoItemInformacoesFiscaisController'

const produto = { idProduto: CAMISETA, casasDecimaisPreco: 3, casasDecimaisQuantidade: 0 }
let empresa: Awaited<ReturnType<typeof iniciaVendas>>
beforeAll(async () => {
  empresa = await iniciaVendas({ configuracoes: { 'config.sistema.mobile.calculaTributacao': '2' } })
  await criaCamisetas()
})
afterAll(() => empresa.fecha())

async function le<T extends object>(lista: Lista<T>) {
  await lista.carrega()
  return lista.visiveis
}

it('shows the components of the base combination, each with the stock of all its combinations', async () => {
  await defineTabela('ItemCombinacao', [
    { idProduto: CAMISETA, idCombinacao: 0, idItem: COM_GRADE },
    { idProduto: CAMISETA, idCombinacao: 7, idItem: 1 },
  ])
  const estoques = [0, 7].map((idCombinacao) => ({
    idProduto: COM_GRADE,
    idCombinacao,
    idLocalEstoque: 1,
    quantidade: 4,
  }))
  await defineTabela('Estoque', estoques)
  const composicoes = await le(PedidoItemComposicaoController(produto))
  expect(composicoes).toMatchObject([{ titulo: '9002 - Camiseta <b>', estoque: '8,000' }])
})

it("shows the ranges of the order's lists, and of all lists for an order without any", async () => {
  const limites = async (...ids: number[]) => {
    const listas = ids.map((idListaPrecoProduto) => ({ idListaPrecoProduto }))
    const blocos = await le(PedidoItemFaixaListaPreco(produto, listas))
    return blocos.map(({ faixas }) => faixas.map(([, limite]) => limite?.valor))
  }
  expect(await limites(LISTA.ATACADO)).toEqual([['999']])
  expect(await limites()).toEqual([['10', '999'], ['999']])
})

it("shows the customer's own last sale, and none to a customer whom the ERP doesn't know yet", async () => {
  const venda = { dataEmissao: new Date(2026, 2, 9), precoVendaItem: 9.125, quantidadeVendida: 3 }
  await defineTabela('PrecoVenda', [{ idErp: 5, idProduto: CAMISETA, ...venda }])
  const valores = { 'Preço:': expect.stringContaining('9,125'), 'Quantidade:': '3' }
  expect(await le(PedidoItemHistoricoController(produto, 5))).toEqual([{ titulo: '09/03/2026', valores }])
  expect(await le(PedidoItemHistoricoController(produto, undefined))).toEqual([])
})

it('words the taxes of an item, follows those that come late, and shows zeros for an item that is gone', async () => {
  const pedido = await novoPedido([{ idProduto: CAMISETA }], { observa: reactive as Observador })
  const secoes = PedidoItemInformacoesFiscaisController(pedido, 1)
  await expect.poll(() => secoes.value.ICMS?.['Tributação ICMS']).toBe('Não tributado')
  expect(secoes.value.IPI).toMatchObject({ '% IPI': '10,00 %', 'Cliente com IPI suspenso': false })
  Object.assign(pedido.itens[0] ?? {}, { idSituacaoTributariaIcms: 8 })
  await expect.poll(() => secoes.value.ICMS?.['Tributação ICMS']).toBe('Diferido')
  const { IPI } = PedidoItemInformacoesFiscaisController(pedido, 2).value
  expect(IPI).toMatchObject({ 'Tributação IPI': 'NÃO INFORMADO', '% IPI': '0,00 %' })
})
