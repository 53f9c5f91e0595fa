/*
 * Checks which screen a product listing opens on, and with which parameters. Each test starts from
 * 'inicio', defines a layout and sometimes settings, calls `RedirecionaListagem`, then reads the
 * outcome back through `aberta`. Layouts and settings are shared state that the steps of a test
 * replace as they go, so their order matters.
 */
import { abreBanco } from '@testes/ferramentas/banco'
import { navegacaoLivre as navegacao } from '@testes/ferramentas/navegacao'
import { configura } from '@testes/ferramentas/tabelas'
import { beforeAll, beforeEach, expect, it } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidadeCarregador } from '@/dados/db/BaseDadosEntidadeCarregador'
import type { Filtro } from '@/dados/db/BaseDadosFiltro'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { ConfiguradorGrid } from '@/empresa/configurador/ConfiguradorGrid'
import { RedirecionaListagem } from './RedirecionaListagem'

const PRODUTOS = 'home-menu-lateral.produto-listagem'
const PEDIDO = 'home-menu-lateral.pedido-manutencao.produto-browser-item'
const GRUPO = { tabela: 'GrupoProduto', nome: 'Grupos', colunas: ['idGrupoProduto'] }

beforeAll(() => abreBanco(BaseDadosEntidadeCarregador.getEntidadeDefault()))
beforeEach(() => {
  const estados = ['inicio', PRODUTOS, `${PRODUTOS}-detalhe`, PEDIDO, `${PEDIDO}-detalhe`]
  navegacao.registra(Object.fromEntries(estados.map((estado) => [estado, {}])))
  navegacao.vai('inicio', {}, { novaHistoria: true })
})

function defineLayout(nome: string, agrupadores: (typeof GRUPO)[], quantidadeLinhasGrid?: number) {
  ConfiguradorGrid.add(nome, { tabela: 'Produto', expressoes: [], agrupadores, quantidadeLinhasGrid })
}
/**
 * Flattens the current state and its parameters, with the filter reduced to its row limit.
 * `toEqual` ignores undefined keys, so a screen without a filter can be compared by its state
 * alone.
 */
const aberta = () => {
  const { estado, parametros } = navegacao.atual ?? {}
  const { filtro, ...outros } = parametros ?? {}
  return { estado, ...outros, limite: (filtro as Filtro | undefined)?.getLimit() }
}

it('opens the products by groups, as a plain list, or as a quick search, as layout and settings ask', async () => {
  defineLayout('Produto', [GRUPO], 6)
  await RedirecionaListagem.produto()
  expect(aberta()).toEqual({ estado: PRODUTOS })

  // Without a first group the list opens directly, and the missing row count falls back to the
  // default of 4.
  defineLayout('Produto', [])
  await RedirecionaListagem.produto()
  expect(aberta()).toMatchObject({ estado: `${PRODUTOS}-detalhe`, quantidadeLinhasGrid: 4, limite: undefined })

  await configura({ 'config.sistema.mobile.modoBuscaProdutos': '2' })
  // The layout has groups again, yet quick search is tested before them and wins.
  defineLayout('Produto', [GRUPO], 6)
  await RedirecionaListagem.produto()
  expect(aberta()).toEqual({
    estado: `${PRODUTOS}-detalhe`,
    navegacaoRapida: true,
    quantidadeLinhasGrid: 6,
    limite: 50,
  })
})

it("goes past the groups for an order made from the customer's history", async () => {
  defineLayout('ProdutoBrowserItem', [GRUPO])
  // A history without a customer id doesn't count, so the groups still open.
  const pedido = { dadosHistorico: {} }
  await RedirecionaListagem.produtoBrowserItem(pedido)
  expect(aberta()).toMatchObject({ estado: PEDIDO, parametro: pedido })
  await RedirecionaListagem.produtoBrowserItem({ dadosHistorico: { idCliente: 7 } })
  expect(aberta()).toMatchObject({ estado: `${PEDIDO}-detalhe` })
})

it('opens the groups where the layout or the settings are missing', async () => {
  // With no layout, the groups open before the settings are even asked.
  ConfiguradorGrid.clear('Produto')
  await RedirecionaListagem.produto()
  expect(aberta()).toEqual({ estado: PRODUTOS })

  defineLayout('Produto', [GRUPO])
  // The groups are already open from the step above; without leaving them, the last check would
  // pass even if nothing navigated.
  navegacao.vai('inicio', {}, { novaHistoria: true })
  // The failed reading is logged and taken as "no quick search", so the layout's groups decide.
  await BaseDados.execute('DROP TABLE Configuracoes')
  Configuracoes.clearConfiguracao()
  await RedirecionaListagem.produto()
  expect(aberta()).toEqual({ estado: PRODUTOS })
})
