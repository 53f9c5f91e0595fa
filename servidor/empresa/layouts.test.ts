/*
 * Checks the demonstration company's list and form layouts against its own data. One small company
 * is generated and opened as the app's database; every list is then queried and turned into texts
 * by the app's own classes, flat and by group. The forms need no query: their fields are compared
 * with the columns in the dictionary.
 */
import { abreDadosEmpresa } from '@testes/ferramentas/dadosEmpresa'
import { beforeAll, describe, expect, it } from 'vitest'
import { BaseDadosFiltro, FiltroCondicao, FiltroOperacao } from '@/dados/db/BaseDadosFiltro'
import { GridProcessadorExpressao } from '@/empresa/configurador/GridProcessadorExpressao'
import { VisaoDinamica } from '@/empresa/configurador/VisaoDinamica'
import { propriedade } from './dicionario'
import { criaEmpresa } from './index'
import type { Formulario, Listagem } from './layouts/formato'

/**
 * Built while the module loads, not in beforeAll, because it.each needs the lists before any test
 * runs. The fixed day (month 2 is March) keeps the generated data from shifting with the day of
 * the run.
 */
const empresa = criaEmpresa({ hoje: new Date(2026, 2, 10), clientes: 20, produtos: 60 })
const listagens = empresa.linhas('ConfiguradorMobileListagem') as unknown as Listagem[]

/**
 * Columns that the screens test in a list's query, written as they write them. Without the table's name they must be
 * of one table alone, whatever the layout joins.
 */
const COLUNAS_TESTADAS: Record<string, string[]> = {
  Cliente: ['Cliente.situacao'],
  ClienteBrowser: ['Cliente.id_Cliente', 'Cliente.situacao'],
  ContatoTelemarketingPeriodo: ['Data_Hora'],
  FaixaListaPrecoProduto: [
    'ItemListaPrecoProduto.id_Lista_Preco_Produto',
    'ItemListaPrecoProduto.Ativo',
    'ItemListaPrecoProduto.Data_Validade',
    'Produto.inativo',
  ],
  ItemNotaFiscal: ['Serie', 'Numero', 'ItemNotaFiscal.serie', 'ItemNotaFiscal.situacao', 'ItemNotaFiscal.id_Produto'],
  ItemPedidoDravik: ['PedidoDravik.Numero'],
  ListaPrecoProduto: ['id_Lista_Preco_Produto', 'Ativo', 'Data_Validade'],
  NotaFiscal: ['Id_Cliente', 'Data_Emissao'],
  Pedido: ['pedido.id_Pedido', 'pedido.posicao', 'pedido.id_Posicao_Pedido', 'pedido.id_Posicao_Bloqueio'],
  PedidosDiretos: ['Pedido_Dravik'],
  PedidosDiretosAgrupador: ['Pedido_Dravik', 'lido'],
  Produto: ['Inativo'],
  ProdutoBrowserCombinacao: ['combinacao.id_Produto', 'Ativo'],
  ProdutoBrowserItem: ['Produto.Inativo', 'Produto.Quantidade_Estoque', 'Produto.id_Produto'],
  ProdutoListaPreco: ['ItemListaPrecoProduto.id_Produto', 'ItemListaPrecoProduto.Ativo'],
}

beforeAll(() => abreDadosEmpresa(empresa))

describe('lists as the phones query and draw them', () => {
  it.each(listagens)('$nome shows each of its lines from the fields that it names', async ({ nome }) => {
    // The conditions put the screens' column names into the query. Joined by OR, they let a line
    // through as soon as one column differs from 'x'. A list without an entry gets an empty
    // filter.
    const filtro = BaseDadosFiltro.create()
    for (const coluna of COLUNAS_TESTADAS[nome] ?? []) {
      filtro.addFiltro(coluna, FiltroCondicao.DIFERENTE, 'x').addOperacao(FiltroOperacao.OR)
    }
    const textos = (await VisaoDinamica.buscar(nome, filtro)).map((linha) =>
      GridProcessadorExpressao.textos(nome, linha),
    )
    const deTudo = await VisaoDinamica.buscar(nome, filtro, undefined, true)
    expect(textos.length).toBeGreaterThan(0)
    // Sorted on both sides, so the order of the lines doesn't count, only their texts.
    expect(textos.sort()).toEqual(deTudo.map((linha) => GridProcessadorExpressao.textos(nome, linha)).sort())
    // One answer for each position in a line, true if it is blank in all lines: ['A', '&nbsp;']
    // and ['B', 'C'] give false twice, since one filled line is enough.
    const vazias = textos[0].map((_, posicao) => textos.every((linha) => linha[posicao] === '&nbsp;'))
    expect(vazias).not.toContain(true)
  })

  it('group products on every level', async () => {
    for (const { nome, agrupadores = [] } of listagens) {
      for (const { tabela } of agrupadores) {
        const grupos = await VisaoDinamica.buscar(nome, undefined, tabela)
        const textos = grupos.map((linha) => GridProcessadorExpressao.textos(nome, linha, tabela)[0])
        expect(textos.length, `${nome} ${tabela}`).toBeGreaterThan(2)
        // Two groups with the same text would make the set smaller than the list.
        expect(new Set(textos).size).toBe(textos.length)
      }
    }
  })
})

it('forms edit columns of their record', () => {
  // Forms named otherwise than the entity they edit; the rest are looked up by their own name.
  const registros: Record<string, string> = {
    ClienteManutencao: 'Cliente',
    ProdutoCombinacao: 'Combinacao',
    PedidoAdicionais: 'Pedido',
  }
  for (const { nome, campos } of empresa.linhas('ConfiguradorMobileFormulario') as unknown as Formulario[]) {
    const entidade = empresa.dicionario.entidades.find((outra) => outra.nome === (registros[nome] ?? nome))
    const colunas = entidade?.colunas.map((coluna) => propriedade(coluna.nome))
    // Fields without a name are passed over. If the entity isn't found, every named field counts
    // as unknown, so a wrong form name fails here too. Comparing with an empty list makes the
    // failure show the fields concerned.
    expect(campos.filter(({ name }) => name && !colunas?.includes(name))).toEqual([])
  }
})
