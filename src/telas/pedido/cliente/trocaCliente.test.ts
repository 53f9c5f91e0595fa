import { LISTA } from '@servidor/empresa/geracao/precos'
import { abreBrowser } from '@testes/ferramentas/browserProdutos'
import { abreNovoPedido, preparaVendas } from '@testes/ferramentas/capa'
import { falhaNaInstrucao } from '@testes/ferramentas/instrucoes'
import { gravaPedido, novoPedido } from '@testes/ferramentas/pedidos'
import { configura, defineTabela } from '@testes/ferramentas/tabelas'
import { startOfToday, startOfYesterday } from 'date-fns'
import { beforeAll, describe, expect, it } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import { TIPO_TRANSACAO_BONIFICACAO, TipoFrete } from '@/dados/model/pedidos'
import { createModel } from '@/modulos/pedido/gravacao/gravaPedido'
import type { DadosItem } from '@/modulos/pedido/ItemPedido'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'
import { Pedido } from '@/modulos/pedido/Pedido'
import { escolheCliente } from './escolheCliente'
import { PedidoBrowserClienteController } from './PedidoBrowserClienteController'

const dialogos = preparaVendas()

/** At 47.90 from 12 on in the standard list. Outside the lists its group adds 5 % to an agreed price or its own 49.90. */
const BOLSA = 13
const OUTRO = 2
const [COMUM, ATACADISTA, ACORDO, OUTRO_ACORDO, ACORDO_VENCIDO, COM_LISTA, OURO, FIEL] = [
  901, 902, 903, 904, 905, 906, 907, 908,
]
const ANTECIPADO = 9

beforeAll(async () => {
  const clientes = {
    [COMUM]: {},
    [ATACADISTA]: { idListaPreco: LISTA.ATACADO, idTransportadorRedespacho: 5, tipoFreteRedespacho: TipoFrete.PAGO },
    [ACORDO]: { idListaPreco: LISTA.PADRAO },
    [OUTRO_ACORDO]: {},
    [ACORDO_VENCIDO]: {},
    [COM_LISTA]: { idListaPreco: LISTA.PADRAO },
    [OURO]: { idDescontoEspecial: 2, idCondicaoPagamento: ANTECIPADO },
    [FIEL]: { idDescontoEspecial: 1 },
  }
  for (const [id, dados] of Object.entries(clientes)) {
    await BaseDados.gravar('Cliente', { idCliente: +id, idBlv: +id, situacao: 1, idCondicaoPagamento: 2, ...dados })
  }
  const acordos = [
    { idCliente: ACORDO, preco: 42 },
    // A last day comes as its midnight.
    { idCliente: OUTRO_ACORDO, preco: 44, dataValidade: startOfToday() },
    { idCliente: ACORDO_VENCIDO, preco: 30, dataValidade: startOfYesterday() },
  ].map((acordo) => ({ ...acordo, idProduto: BOLSA, idCombinacao: 0, sequencia: 1 }))
  await defineTabela('ItemListaPrecoCliente', acordos)
  await defineTabela('FaixaListaPrecoCliente', acordos)
  await defineTabela('ListaPrecoRepresentante', [])
})

const reaberto = async (itens: DadosItem[], idCliente: number) =>
  Pedido.carregar(await gravaPedido(itens, { idCliente }))
const descontos = ({ itens }: ObjetoPedido) => itens.map(({ percentualDesconto = 0 }) => percentualDesconto)

describe("the former customer's list and redispatch", () => {
  it('leave the header of a stored order, and the items keep their lists', async () => {
    const pedido = await reaberto([{ idProduto: BOLSA, quantidade: 24 }], ATACADISTA)
    await escolheCliente(pedido, COMUM)
    await pedido.regravar()
    const gravado = await Pedido.carregar(pedido.idPedido ?? 0)
    expect({ ...gravado }).toMatchObject({
      idListaPrecoProduto: LISTA.PADRAO,
      idTransportadorRedespacho: undefined,
      tipoFreteRedespacho: undefined,
      itens: [{ idListaPrecoProduto: LISTA.ATACADO, valorUnitario: 43.91 }],
    })
  })

  it('stay where others were chosen in their place', async () => {
    const pedido = await novoPedido([], { idCliente: ATACADISTA })
    const escolhidos = { idListaPrecoProduto: LISTA.REDE, idTransportadorRedespacho: 2, tipoFreteRedespacho: 1 }
    await escolheCliente(Object.assign(pedido, escolhidos), COMUM)
    expect({ ...pedido }).toMatchObject(escolhidos)
  })
})

describe('an agreed price', () => {
  const acordado = { idProduto: BOLSA, quantidade: 24, idListaPrecoProduto: 0, valorUnitarioPadrao: 42 }
  const digitado = { idProduto: OUTRO, valorUnitarioPadrao: 100, valorUnitario: 101 }

  it.each([
    [2, OUTRO_ACORDO, 46.2, 0],
    [2, COMUM, 0, 0],
    [2, ACORDO_VENCIDO, 0, 0],
    [3, OUTRO_ACORDO, 46.2, 0],
    [3, COMUM, 52.39, 0],
    [3, ACORDO_VENCIDO, 52.39, 0],
    [4, OUTRO_ACORDO, 46.2, 0],
    [4, COM_LISTA, 47.9, LISTA.PADRAO],
    [4, COMUM, 0, 0],
  ])('with lists of kind %i becomes for customer %i %d in list %i, and he is told', async (tipo, id, preco, lista) => {
    await configura({ 'config.tipoListaPreco': tipo })
    const pedido = await reaberto([{ ...acordado, percentualDesconto: 2 }, acordado, digitado], ACORDO)
    await escolheCliente(pedido, id)
    const novo = { valorUnitario: preco, valorUnitarioPadrao: preco, idListaPrecoProduto: lista }
    expect(pedido.itens).toMatchObject([{ ...novo, percentualDesconto: 2 }, novo, digitado])
    expect(dialogos.textos()).toEqual([
      `O preço destes produtos foi atualizado para o novo cliente:<br><br>${pedido.itens[0]?.produto?.descricao}`,
    ])
    if (!preco) await expect(pedido.regravar()).rejects.toThrow('O valor unitário do item (1) não foi informado!')
  })

  it("of the new customer takes the place of the list's", async () => {
    await configura({ 'config.tipoListaPreco': 4 })
    const pedido = await novoPedido([{ idProduto: BOLSA }], { idCliente: COM_LISTA })
    await escolheCliente(pedido, ACORDO)
    expect(pedido.itens).toMatchObject([{ valorUnitario: 44.1, idListaPrecoProduto: 0 }])
  })

  it('that a customer picked by mistake has left at 0 is priced for the next one', async () => {
    await configura({ 'config.tipoListaPreco': 4 })
    const pedido = await novoPedido([acordado], { idCliente: ACORDO })
    await escolheCliente(pedido, COMUM)
    await escolheCliente(pedido, COM_LISTA)
    expect(pedido.itens).toMatchObject([{ valorUnitario: 47.9, idListaPrecoProduto: LISTA.PADRAO }])
  })

  it.each([
    ['the company prices by product lists', 1, ACORDO, 42],
    ['both customers pay the same', 3, ACORDO_VENCIDO, 52.39],
  ])('changes no typed price and brings no alert when %s', async (_, tipo, idCliente, valorUnitarioPadrao) => {
    await configura({ 'config.tipoListaPreco': tipo })
    const pedido = await novoPedido([{ ...acordado, valorUnitarioPadrao, valorUnitario: 51 }], { idCliente })
    await escolheCliente(pedido, COMUM)
    expect([pedido.itens[0]?.valorUnitario, dialogos.textos()]).toEqual([51, []])
  })

  it.each([
    [OUTRO_ACORDO, 46.2],
    [ACORDO_VENCIDO, 52.39],
  ])('holds through its last day: the product browser gives customer %i %d', async (cliente, preco) => {
    const { browser } = await abreBrowser({ configuracoes: { 'config.tipoListaPreco': 3 }, cliente })
    expect((await browser.fichas.busca(BOLSA)).escolha.valorUnitario).toBe(preco)
  })
})

describe("an item's discount", () => {
  const com = (percentualDesconto: number, outros?: DadosItem) => ({ idProduto: BOLSA, percentualDesconto, ...outros })

  it("that is the customer's special one becomes the next customer's; a typed one stays", async () => {
    await configura({ 'config.percentualDescontoItem': 4, 'config.sistema.mobile.tipoTransacaoUnicaPedido': 2 })
    const bonificado = com(0, { tipoTransacao: TIPO_TRANSACAO_BONIFICACAO })
    const pedido = await reaberto([com(5, { itensDesconto: [{ percentual: 5 }] }), com(3), bonificado], OURO)
    await escolheCliente(pedido, FIEL)
    expect([descontos(pedido), pedido.itens[0]?.itensDesconto[0]?.percentual]).toEqual([[3, 3, 0], 3])
    await escolheCliente(pedido, COMUM)
    expect(descontos(pedido)).toEqual([0, 3, 0])
    await escolheCliente(pedido, OURO)
    expect(descontos(pedido)).toEqual([5, 3, 0])
  })

  it('that is tied to the term follows the term that a customer brings', async () => {
    await configura({ 'config.percentualDescontoItem': 5 })
    const pedido = await reaberto([com(5), com(4)], OURO)
    await escolheCliente(pedido, COMUM)
    expect(descontos(pedido)).toEqual([0, 4])
  })
})

it.each([
  [{}, /FROM CondicaoPagamentoAcrescimo\b/],
  [{}, /FROM DescontoEspecial\b/],
  [{ 'config.percentualDescontoItem': 4 }, /FROM DescontoEspecial\b/],
  [{ 'config.tipoListaPreco': 3 }, /FROM GrupoProduto\b/],
])(
  'under %j a failed read %s leaves the order with the former customer, and says so',
  async (configuracoes, leitura) => {
    await configura(configuracoes)
    const { moldura, pedido } = await abreNovoPedido([{ idProduto: BOLSA, valorUnitarioPadrao: 42 }], ACORDO)
    const antes = JSON.stringify(createModel(pedido))
    const tela = PedidoBrowserClienteController(moldura)
    await falhaNaInstrucao(1, () => tela.selecionarCliente({ idCliente: OURO }), leitura)
    expect(JSON.stringify(createModel(pedido))).toBe(antes)
    expect(dialogos.textos()).toEqual([expect.stringContaining('Não foi possível concluir a seleção do cliente!')])
  },
)
