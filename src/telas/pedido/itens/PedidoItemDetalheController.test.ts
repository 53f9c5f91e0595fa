import type { ValoresConfiguracoes } from '@servidor/empresa/configuracoes'
import { LISTA } from '@servidor/empresa/geracao/precos'
import { CAMISETA, COM_GRADE, criaCamisetas } from '@testes/ferramentas/camiseta'
import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { falhaNaInstrucao } from '@testes/ferramentas/instrucoes'
import { iniciaVendas, novoPedido } from '@testes/ferramentas/pedidos'
import { aguardaDialogo } from '@testes/ferramentas/popups'
import { configura, defineTabela } from '@testes/ferramentas/tabelas'
import { afterAll, beforeAll, expect, it, onTestFinished } from 'vitest'
import { reactive } from 'vue'
import { dialogos } from '@/base/mensagem/dialogos'
import { navegacao } from '@/base/navegacao/navegacao'
import { BaseDados } from '@/dados/db/BaseDados'
import { TIPO_TRANSACAO_BONIFICACAO } from '@/dados/model/pedidos'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { adicionaQuantidadeGradeFechada, type LinhaCaixa } from '@/modulos/grade/GradeFechadaAceitacao'
import { adicionaQuantidadeGrade, type LinhaTamanho } from '@/modulos/grade/GradeNormalAceitacao'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import type { DadosDesconto } from '@/modulos/pedido/calculo/aceitacaoDesconto'
import type { DadosItem } from '@/modulos/pedido/ItemPedido'
import type { ObjetoItem } from '@/modulos/pedido/ObjetoItem'
import type { Observador } from '@/modulos/pedido/ObjetoPedido'
import { estadosPedido } from '../estados'
import { PedidoItemDetalheController } from './PedidoItemDetalheController'

let empresa: Awaited<ReturnType<typeof iniciaVendas>>
beforeAll(async () => {
  empresa = await iniciaVendas({ configuracoes: { 'config.sistema.mobile.calculaTributacao': '2' } })
  await criaCamisetas()
  await defineTabela('ListaPrecoValorFixo', [{ idListaPrecoProduto: LISTA.ATACADO }])
  navegacao.registra(estadosPedido)
})
afterAll(() => empresa.fecha())

type Campo = { disabled?: boolean; margem?: number; onChange(): unknown; acao(): unknown }
const LIQUIDO = { 'config.inicializaDescontoValorUnitarioLiquido': 1 }
const HISTORICO = { valorUnitario: 65, precoHistorico: 65 }
const BOTAO = { 'config.aceitaBotaoCalculo': 1 }

/** Ten pieces at 100, in a form that does what the page's does. */
async function abre(dados: DadosItem = {}, configuracoes: ValoresConfiguracoes = {}) {
  await configura(configuracoes)
  const pedido = await novoPedido([{ idProduto: CAMISETA, ...dados }], { observa: reactive as Observador })
  const item = pedido.itens[0] as ObjetoItem
  const tela = await PedidoItemDetalheController(item)
  const campo = (nome: string): Campo => Object.assign({}, ...tela.campos.value.filter(({ name }) => name === nome))
  async function digita(nome: string, valor?: number) {
    Object.assign(item, { [nome]: valor })
    await campo(nome).onChange()
  }
  return { pedido, item, tela, campo, digita }
}

function alertas() {
  const { textos, desfaz } = respondeDialogos()
  onTestFinished(desfaz)
  return textos
}

it('keeps a typed price within its range and takes that of another range, with weight and band', async () => {
  const { item, campo, digita } = await abre({ margemLucroEnquadramento: 1 })
  await digita('valorUnitario', 51)
  await digita('quantidade', 4)
  expect(item).toMatchObject({ valorTotalLiquido: 204, pesoLiquidoTotal: 2 })
  expect(campo('valorTotalLiquido').margem).toBe(4)
  await digita('quantidade', 20)
  expect(item).toMatchObject({ valorUnitario: 80, valorTotalLiquido: 1600, pesoLiquidoTotal: 10 })
})

it("prices a new quantity by its range in group-range mode too, and tells the group's limit", async () => {
  const limite = { idListaPreco: LISTA.PADRAO, idGrupoProduto: 1, sequencia: 1, faixa: 99 }
  await defineTabela('FaixaListaPrecoGrupoProduto', [{ ...limite, percentualAcrescimoDesconto: -5 }])
  const { item, digita } = await abre({ percentualDesconto: 10 }, { 'config.percentualDescontoItem': 7 })
  const textos = alertas()
  await digita('quantidade', 20)
  expect([item.valorTotalLiquido, ...textos()]).toEqual([1440, expect.stringContaining('Desconto maior')])
  await digita('quantidade', 4)
  expect(item.valorUnitario).toBe(100)
})

it('prices by the list chosen last, locks a fixed price, and refuses a list that it cannot read', async () => {
  const { item, campo, digita } = await abre()
  await Promise.all([digita('idListaPrecoProduto', LISTA.COMODATO), digita('idListaPrecoProduto', LISTA.ATACADO)])
  expect([item.valorTotalLiquido, campo('valorUnitario').disabled]).toEqual([700, true])

  const textos = alertas()
  ListaPrecoPedido.clearCache()
  await falhaNaInstrucao(1, () => digita('idListaPrecoProduto', LISTA.PADRAO), /FaixaListaPrecoProduto/)
  expect([item.idListaPrecoProduto, item.valorUnitario, textos().length]).toEqual([LISTA.ATACADO, 70, 1])
  await digita('idListaPrecoProduto', LISTA.PADRAO)
  expect([item.valorTotalLiquido, campo('valorUnitario').disabled]).toEqual([1000, false])
})

it('costs what the customer has agreed on once its list is taken off, even if that list asked the same', async () => {
  const { pedido, item, digita } = await abre({}, { 'config.tipoListaPreco': 4 })
  const acordo = { idCliente: pedido.idCliente, idProduto: CAMISETA, idCombinacao: 0 }
  await defineTabela('ItemListaPrecoCliente', [acordo])
  await defineTabela('FaixaListaPrecoCliente', [{ ...acordo, sequencia: 1, faixa: 999, preco: 100 }])
  await digita('idListaPrecoProduto')
  expect(item.valorUnitario).toBe(100)
  await digita('idListaPrecoProduto', LISTA.PADRAO)
  await digita('valorUnitario', 95)
  await digita('idListaPrecoProduto')
  expect(item.valorUnitario).toBe(95)
})

it('refuses a list whose discount it cannot read', async () => {
  const { item, digita } = await abre({}, { 'config.percentualDescontoItem': 5 })
  const textos = alertas()
  await falhaNaInstrucao(1, () => digita('idListaPrecoProduto', LISTA.ATACADO), /CondicaoListaPrecoProduto/)
  expect([item.idListaPrecoProduto, item.valorUnitario, textos().length]).toEqual([LISTA.PADRAO, 100, 1])
})

it('refuses a quantity whose price it cannot read: one piece must not stay at the price of twenty', async () => {
  const { item, digita } = await abre()
  await digita('quantidade', 20)
  const textos = alertas()
  ListaPrecoPedido.clearCache()
  await falhaNaInstrucao(1, () => digita('quantidade', 1), /FaixaListaPrecoProduto/)
  expect([item.quantidade, item.valorTotalLiquido, item.pesoLiquidoTotal, textos().length]).toEqual([20, 1600, 10, 1])
})

it('puts the sizes back with a quantity from the grid whose price it cannot read', async () => {
  const { item, campo } = await abre({ idProduto: COM_GRADE })
  const fim = campo('quantidade').acao()
  const { pagina, fecha } = await aguardaDialogo<{ linhas: LinhaTamanho[] }>('Grade')
  adicionaQuantidadeGrade(pagina.linhas[1] as LinhaTamanho)
  const { textos, desfaz } = respondeDialogos('Sim')
  onTestFinished(desfaz)
  ListaPrecoPedido.clearCache()
  fecha(true)
  await falhaNaInstrucao(1, async () => fim, /FaixaListaPrecoProduto/)
  expect(textos()).toHaveLength(2)
  expect(item).toMatchObject({ quantidade: 10, itensGrade: [{ itemGrade: 1, quantidade: 10 }] })
})

it('still prices a new quantity and locks a fixed price after its settings failed to load', async () => {
  const { item } = await abre({ quantidade: 20 })
  const abreSemAjustes = async () => {
    Configuracoes.clearConfiguracao()
    const { campos } = await falhaNaInstrucao(1, () => PedidoItemDetalheController(item), /FROM Configuracoes/)
    return campos.value
  }
  const quantidade = (await abreSemAjustes()).find(({ name }) => name === 'quantidade') as unknown as Campo
  item.quantidade = 1
  await quantidade.onChange()
  expect(item.valorTotalLiquido).toBe(100)
  item.idListaPrecoProduto = LISTA.ATACADO
  expect(await abreSemAjustes()).toContainEqual({ name: 'valorUnitario', disabled: true })
})

it("takes the discount that the order's term gives on a new list, none without a tie, and keeps a typed one", async () => {
  const { pedido, item, digita } = await abre({}, { 'config.percentualDescontoItem': 5 })
  const vinculo = { idCondicaoPagamento: pedido.idCondicaoPagamento, idListaPrecoProduto: LISTA.ATACADO }
  await defineTabela('CondicaoListaPrecoProduto', [{ ...vinculo, percentual: -10 }])
  await digita('idListaPrecoProduto', LISTA.ATACADO)
  expect(item).toMatchObject({ percentualDesconto: 10, valorTotalLiquido: 630 })

  await digita('idListaPrecoProduto', LISTA.PADRAO)
  expect(item.percentualDesconto).toBe(0)
  await digita('percentualDesconto', 4)
  await digita('idListaPrecoProduto', LISTA.ATACADO)
  expect(item.percentualDesconto).toBe(4)
})

it.each([
  { caso: 'a withdrawn discount', dados: {}, desconto: 0 },
  { caso: 'a bonus among sales', dados: { tipoTransacao: TIPO_TRANSACAO_BONIFICACAO }, vinculo: 0, desconto: 0 },
  { caso: "a former sale's price that stays", dados: { ...HISTORICO, valorUnitarioPadrao: 70 }, desconto: 0 },
  { caso: "a former sale's price that the list's replaces", dados: HISTORICO, desconto: 10 },
])('on a new list with a tie, $caso ends with a discount of $desconto', async ({ dados, vinculo = -5, desconto }) => {
  const { pedido, item, digita } = await abre(dados, {
    'config.percentualDescontoItem': 5,
    'config.sistema.mobile.tipoTransacaoUnicaPedido': 2,
  })
  const { idCondicaoPagamento } = pedido
  await defineTabela('CondicaoListaPrecoProduto', [
    { idCondicaoPagamento, idListaPrecoProduto: LISTA.PADRAO, percentual: vinculo },
    { idCondicaoPagamento, idListaPrecoProduto: LISTA.ATACADO, percentual: -10 },
  ])
  await digita('idListaPrecoProduto', LISTA.ATACADO)
  expect(item.percentualDesconto ?? 0).toBe(desconto)
})

it.each([
  { caso: 'a typed price', dados: {}, preco: 70 },
  { caso: "a former sale's price", dados: HISTORICO, preco: 65 },
  { caso: 'a stored one where former prices are not taken over', dados: { idPedido: 1 }, preco: 70 },
  { caso: 'a stored one that may be a former price', dados: { idPedido: 1 }, historico: 2, preco: 65 },
])('on a list with fixed prices, $caso becomes $preco', async ({ dados, historico = 1, preco }) => {
  const { item, digita } = await abre(
    { valorUnitario: 65, valorUnitarioPadrao: 70, ...dados },
    { 'config.sistema.mobile.inicializaPrecoListaItemHistorico': historico },
  )
  await digita('idListaPrecoProduto', LISTA.ATACADO)
  expect(item.valorUnitario).toBe(preco)
})

it.each([
  { caso: 'the net price is typed', dados: {}, configuracoes: LIQUIDO },
  { caso: 'it is promotional', dados: { carregadoPrecoPromocional: true }, configuracoes: {} },
])('locks the gross price of an ordinary list where $caso', async ({ dados, configuracoes }) => {
  expect((await abre(dados, configuracoes)).campo('valorUnitario').disabled).toBe(true)
})

it('turns a surcharge in money into its percentage and back, and keeps the money when the quantity changes', async () => {
  const { item, digita } = await abre(
    { percentualAcrescimo: 2 },
    { 'config.sistema.mobile.geraPercentualAcrescimoValor': 1 },
  )
  expect(item.valorAcrescimoVirtual).toBe(20)
  await digita('valorAcrescimoVirtual', 150)
  expect(item).toMatchObject({ percentualAcrescimo: 15, valorTotalLiquido: 1150 })
  await digita('percentualAcrescimo', 5)
  await digita('quantidade', 5)
  expect(item).toMatchObject({ valorAcrescimoVirtual: 50, percentualAcrescimo: 10, valorTotalLiquido: 550 })
  await digita('valorAcrescimoVirtual', undefined)
  expect(item.valorTotalLiquido).toBe(500)
})

it.each([
  { liquido: 90, ok: true, valorUnitario: 100, percentualDesconto: 10, primeiro: 10 },
  { liquido: 120, ok: true, valorUnitario: 120, percentualDesconto: undefined, primeiro: 0 },
  { liquido: 90, ok: false, valorUnitario: 100, percentualDesconto: 5, primeiro: undefined },
  { liquido: undefined, ok: true, valorUnitario: 100, percentualDesconto: 5, primeiro: undefined },
])('a net price of $liquido, confirmed $ok, leaves a discount of $percentualDesconto', async (caso) => {
  const { liquido, ok, primeiro, ...esperado } = caso
  const { item, campo } = await abre({ percentualDesconto: 5 }, { ...LIQUIDO, ...BOTAO })
  const fim = campo('valorUnitarioLiquido').acao()
  const { pagina, fecha } = await aguardaDialogo<{ data: DadosDesconto; onChange(): void }>('Valor unitário Líquido')
  pagina.data.valorUnitarioLiquido = liquido
  pagina.onChange()
  fecha(ok)
  await fim
  expect(item).toMatchObject({ ...esperado, valorUnitarioLiquido: (ok && liquido) || 95 })
  expect(item.itensDesconto[0]?.percentual).toBe(primeiro)
})

it.each([
  ['Cálculo Desconto', 'percentualDesconto'],
  ['Valor unitário Líquido', 'valorUnitarioLiquido'],
])('in a consulted order "Ok" in "%s" takes nothing over', async (titulo, nome) => {
  const { item } = await abre({ percentualDesconto: 5 }, { ...LIQUIDO, ...BOTAO })
  const antes = { ...item }
  const { campos } = await PedidoItemDetalheController(item, true)
  const fim = (campos.value as Partial<Campo & { name: string }>[])
    .find(({ name, acao }) => acao && name === nome)
    ?.acao?.()
  const { pagina, fecha } = await aguardaDialogo<{ data: DadosDesconto; onChange?(): void }>(titulo)
  Object.assign(pagina.data, { valorUnitarioLiquido: 90, itensDesconto: [{ percentual: 10 }] })
  pagina.onChange?.()
  fecha(true)
  await fim
  expect({ ...item }).toEqual(antes)
})

it('takes a discount that came without steps as the first of them', async () => {
  const { item, campo } = await abre({ percentualDesconto: 10 }, BOTAO)
  const fim = campo('percentualDesconto').acao()
  const { pagina, fecha } = await aguardaDialogo<{ data: DadosDesconto }>('Cálculo Desconto')
  pagina.data.itensDesconto[1] = { percentual: 10 }
  fecha(true)
  await fim
  expect(item).toMatchObject({ percentualDesconto: 19, valorTotalLiquido: 810 })
  expect(item.itensDesconto.map(({ percentual }) => percentual)).toEqual([10, 10, 0, 0, 0, 0])
})

it.each([
  [10, [10, 0, 0, 0, 0, 0]],
  [undefined, [0, 0, 0, 0, 0, 0]],
  [7.85, [5, 3, 0, 0, 0, 0]],
])('a discount of %s typed over the steps 5 and 3 leaves the steps %j', async (digitado, passos) => {
  const itensDesconto = [{ percentual: 5 }, { percentual: 3 }]
  const { item, digita } = await abre({ percentualDesconto: 7.85, itensDesconto }, BOTAO)
  await digita('percentualDesconto', digitado)
  expect(item.itensDesconto.map(({ percentual = 0 }) => percentual)).toEqual(passos)
  expect(item.valorUnitarioLiquido).toBeCloseTo(100 - (digitado ?? 0))
})

it('takes the quantity of a boxed item from its boxes alone, at the price of its range, and stores the sizes', async () => {
  await defineTabela('GradeFechada', [{ idGradeFechada: 5, idProduto: COM_GRADE, idGrade: 90, gradeFechada: 'A' }])
  await defineTabela('GradeFechadaItem', [{ idGradeFechada: 5, sequencia: 2, quantidade: 10 }])
  const dados = { idProduto: COM_GRADE, idGradeFechada: 5, itensGrade: [{ itemGrade: 2, quantidade: 10 }] }
  const { pedido, item, campo } = await abre(dados, { 'config.aceitaGradeFechada': 'true' })
  expect(campo('quantidade').disabled).toBe(true)
  const fim = campo('quantidade').acao()
  const { pagina, fecha } = await aguardaDialogo<{ linhas: LinhaCaixa[] }>('Grade Fechada')
  adicionaQuantidadeGradeFechada(pagina.linhas)
  fecha(true)
  ;(await aguardaDialogo('Confirmação')).fecha(true)
  await fim
  expect(item).toMatchObject({ quantidade: 20, quantidadeCaixa: 2, valorTotalLiquido: 1600 })
  pedido.calculaValorTotal()
  await pedido.gravar()
  const gravados = await BaseDados.buscar('ItemPedidoGrade', { idPedido: pedido.idGravado })
  expect(gravados).toMatchObject([{ itemGrade: 2, quantidade: 20 }])
})

it('returns to the list only with a valid item, and keeps the changes of a refused one', async () => {
  const { item, tela, digita } = await abre()
  navegacao.vai('home-menu-lateral.pedido-manutencao.item', {}, { novaHistoria: true })
  navegacao.vai('home-menu-lateral.pedido-manutencao.item-detalhe', { sequencia: 1 })
  const textos = alertas()
  await digita('quantidade', 0)
  await tela.prosseguir()
  expect(textos()).toEqual(['A quantidade do item (1) não foi informada!'])
  expect([item.valorTotalLiquido, navegacao.historia.telas.length]).toEqual([0, 2])
  await digita('quantidade', 3)
  await tela.prosseguir()
  expect([navegacao.historia.telas.length, dialogos.abertos]).toEqual([1, []])
})
