import { EXEMPLO } from '@servidor/empresa/geracao/exemplos'
import { contaInstrucoes, falhaNaInstrucao } from '@testes/ferramentas/instrucoes'
import { gravaPedido, idLocal, incluiItem, iniciaVendas, itensVendaveis, novoPedido } from '@testes/ferramentas/pedidos'
import { configura } from '@testes/ferramentas/tabelas'
import { addDays } from 'date-fns'
import { afterAll, beforeAll, describe, expect, it } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import { emTransacao } from '@/dados/db/emTransacao'
import { PedidoPosicao } from '@/dados/model/pedidos'
import { ControleFlexPedidosPendentes } from '@/modulos/controle-flex/ControleFlexPedidosPendentes'
import { ClienteBrowser } from '../condicoes/ClienteBrowser'
import type { ObjetoPedido } from '../ObjetoPedido'
import { Pedido } from '../Pedido'

let empresa: Awaited<ReturnType<typeof iniciaVendas>>
beforeAll(async () => {
  empresa = await iniciaVendas({ produtos: 260, configuracoes: { 'config.sistema.mobile.calculaTributacao': '2' } })
})
afterAll(() => empresa.fecha())

const ITENS = [
  { idProduto: 2, percentualDesconto: 3.9208, itensDesconto: [{ percentual: 2 }, {}, { percentual: 1.96 }] },
  { idProduto: 13, quantidade: 30 },
  { idProduto: 1, idCombinacao: 1, percentualAcrescimo: 1 },
]
const TABELAS = ['Pedido', 'ItemPedido', 'ItemPedidoGrade', 'ItemPedidoDesconto', 'PedidoDescontoAcrescimo'] as const

const linhasDe = (idPedido?: number) => Promise.all(TABELAS.map((tabela) => BaseDados.buscar(tabela, { idPedido })))
const saldo = async () => (await BaseDados.buscarPrimeiro('ControleFlex', { idRepresentante: 1 }))?.saldoMobile ?? 0
const quantos = async () => (await BaseDados.buscar('Pedido')).length

function figuras(pedido: ObjetoPedido) {
  const { valorTotal, valorDescontos, valorAcrescimos, valorIpi, margemLucro, saldoFlexivel, literalParcelas } = pedido
  const itens = pedido.itens.map(({ sequencia, valorTotalLiquido, margemLucro }) => [
    sequencia,
    valorTotalLiquido,
    margemLucro,
  ])
  return { valorTotal, valorDescontos, valorAcrescimos, valorIpi, margemLucro, saldoFlexivel, literalParcelas, itens }
}

it('takes an order through its life beside another one, and leaves balance and neighbour as they were', async () => {
  const vizinho = await gravaPedido(ITENS)
  const antes = { vizinho: await linhasDe(vizinho), saldo: await saldo() }

  const pedido = await novoPedido(ITENS)
  await ClienteBrowser.seleciona(pedido, await idLocal(EXEMPLO.DESCONTOS_ESPECIAIS))
  pedido.frete = '12,50' as unknown as number
  await pedido.gravar()
  const id = pedido.idGravado as number
  expect(pedido.saldoFlexivel).toBeLessThan(-1)
  expect(pedido.valorIpi).toBeGreaterThan(0)
  expect(pedido.margemLucro).toBeGreaterThan(0)
  expect(await saldo()).toBeCloseTo(antes.saldo + (pedido.saldoFlexivel as number), 8)

  const reaberto = await Pedido.carregar(id)
  expect(figuras(reaberto)).toEqual(figuras(pedido))
  expect(reaberto.frete).toBe(12.5)
  expect(reaberto.itens[2]?.combinacao?.descricao).toBeTruthy()
  reaberto.removeItem(reaberto.itens[0] as never)
  await reaberto.regravar()
  const [, itens, , descontos] = await linhasDe(id)
  expect(itens).toMatchObject([
    { sequencia: 1, idProduto: 13 },
    { sequencia: 2, idProduto: 1 },
  ])
  expect(descontos).toEqual([])
  expect(await saldo()).toBeCloseTo(antes.saldo + (reaberto.saldoFlexivel as number), 8)

  await Pedido.duplicar(id)
  expect(figuras(await Pedido.carregar(id + 1))).toEqual(figuras(reaberto))
  expect(await ControleFlexPedidosPendentes.getSaldoFlexivel()).toBeCloseTo(await saldo(), 8)

  await Pedido.excluir(id)
  await Pedido.excluir(id + 1)
  expect((await linhasDe(id)).flat()).toEqual([])
  expect(await saldo()).toBeCloseTo(antes.saldo, 8)
  expect(await linhasDe(vizinho)).toEqual(antes.vizinho)
  await expect(Pedido.excluir(id)).rejects.toThrow('Busca da entidade em processamento')
})

it('leaves the stored version whole, whichever statement of a save fails', async () => {
  const id = await gravaPedido(ITENS)
  const estado = async () => ({ linhas: await linhasDe(id), saldo: await saldo() })
  const antes = await estado()
  const pedido = await Pedido.carregar(id)
  pedido.removeItem(pedido.itens[0] as never)
  await incluiItem(pedido, { idProduto: 5, percentualDesconto: 2 })

  // A check that does without its read lets the save go on: only the transaction's statements are failed here.
  const daGravacao = /^(?!SELECT)|json_each.*(WHERE|LIMIT).*value ->>|FROM Pedido /s
  let falhas = 0
  while (await falhaNaInstrucao(falhas + 1, () => pedido.regravar(), daGravacao).then(() => false, Boolean)) {
    falhas++
    expect(await estado(), `statement ${falhas}`).toEqual(antes)
  }
  expect(falhas).toBeGreaterThan(8)
  expect(figuras(await Pedido.carregar(id))).toEqual(figuras(pedido))
  expect(await saldo()).toBeCloseTo(await ControleFlexPedidosPendentes.getSaldoFlexivel(), 8)
})

it('deletes nothing of an order and moves no balance, whichever write of its deletion fails', async () => {
  const id = await gravaPedido(ITENS)
  const estado = async () => ({ linhas: await linhasDe(id), saldo: await saldo() })
  const antes = await estado()

  const escrita = /^(?!SELECT)/
  let falhas = 0
  while (await falhaNaInstrucao(falhas + 1, () => Pedido.excluir(id), escrita).then(() => false, Boolean)) {
    falhas++
    expect(await estado(), `write ${falhas}`).toEqual(antes)
  }
  expect(falhas).toBeGreaterThan(TABELAS.length)
  expect((await linhasDe(id)).flat()).toEqual([])
  expect(await saldo()).not.toBe(antes.saldo)
})

it('makes one order of one object, however often and however early it is saved again', async () => {
  const antes = await quantos()
  const pedido = await novoPedido(ITENS)
  await expect(falhaNaInstrucao(1, () => pedido.gravar(), /^COMMIT/)).rejects.toThrow('disk is full')
  await Promise.all([pedido.gravar(), pedido.gravar()])
  await pedido.gravar()
  expect(await quantos()).toBe(antes + 1)
  expect(await saldo()).toBeCloseTo(await ControleFlexPedidosPendentes.getSaldoFlexivel(), 8)
})

it('stores the totals of the items as they are, each under a number of its own', async () => {
  const pedido = await novoPedido(ITENS)
  for (const item of pedido.itens) Object.assign(item, { sequencia: 1, percentualDesconto: '' })
  await pedido.gravar()
  const itens = await BaseDados.buscar('ItemPedido', { idPedido: pedido.idGravado })
  const gravado = await BaseDados.buscarPrimeiro('Pedido', { idPedido: pedido.idGravado })
  expect(itens.map(({ percentualDesconto }) => percentualDesconto)).toEqual([0, 0, 0])
  expect(gravado?.valorMercadorias).toBe(itens.reduce((soma, item) => soma + (item.valorTotalLiquido ?? 0), 0))
})

it("doesn't save an order that hasn't loaded whole, nor one that was deleted meanwhile", async () => {
  const id = await gravaPedido(ITENS)
  const antes = await linhasDe(id)
  const pedido = Pedido.criar()
  await expect(falhaNaInstrucao(1, () => pedido.carregarPedido(id), /FROM Produto /)).rejects.toThrow('disk is full')
  await expect(pedido.regravar()).rejects.toThrow('não foi carregado por completo')
  expect(await linhasDe(id)).toEqual(antes)

  const aberto = await Pedido.carregar(id)
  await Pedido.excluir(id)
  await expect(aberto.regravar()).rejects.toThrow('não existe mais')
  expect((await linhasDe(id)).flat()).toEqual([])
})

it('reopens an order with its stored values, not with the defaults of a new one', async () => {
  const pedido = await novoPedido(ITENS, { idCliente: await idLocal(EXEMPLO.VENCIMENTOS_INFORMADOS) })
  Object.assign(pedido, { idTransportador: 2, idEspecieSaida: 0, idListaPrecoProduto: 0, ordemCompra: 'OC/7' })
  pedido.listaDescontoAcrescimo = [{}, { percentual: 2 }, {}, { percentual: 1 }, {}, {}]
  pedido.listaCondicaoPagamento[3] = { valor: 45 }
  await pedido.gravar()
  await BaseDados.execute('UPDATE Pedido SET Ordem_Compra = NULL')

  const reaberto = await Pedido.carregar(pedido.idGravado as number)
  expect(reaberto).toMatchObject({ idTransportador: 2, idEspecieSaida: undefined, ordemCompra: 'OC/7' })
  expect(reaberto.idListaPrecoProduto).toBe(pedido.itens[0]?.idListaPrecoProduto)
  expect(reaberto.listaDescontoAcrescimo).toEqual([{ percentual: 2 }, { percentual: 1 }, {}, {}, {}, {}])
  expect(reaberto.listaCondicaoPagamento).toEqual([{ valor: 45 }, {}, {}, {}, {}, {}])
  expect(reaberto.listaCondicoesPagamento).toEqual(pedido.listaCondicoesPagamento)
  expect(JSON.parse(JSON.stringify(reaberto)).itens[0]).not.toHaveProperty('pedido')
})

it.each([true, false])(
  'keeps a second special discount with cumulative = %s where no column says so',
  async (cumulativo) => {
    const pedido = await novoPedido(ITENS, { idCliente: await idLocal(EXEMPLO.DESCONTOS_ESPECIAIS) })
    pedido.segundoDescontoCumulativo = cumulativo
    await pedido.gravar()
    await BaseDados.execute('UPDATE Pedido SET Segundo_Desconto_Cumulativo = NULL')
    expect(figuras(await Pedido.carregar(pedido.idGravado as number))).toEqual(figuras(pedido))
  },
)

describe('duplicating and resending', () => {
  const enviado = { posicao: PedidoPosicao.SINCRONIZADO, idPedidoBlv: 900, idPedidoErp: 77, idPosicaoPedido: 31 }
  async function gravaEnviado(itens: Parameters<typeof novoPedido>[0]) {
    await configura({ 'config.sistema.mobile.tipoTransacaoUnicaPedido': 2 })
    const pedido = Object.assign(await novoPedido(itens), enviado, { enviaEmail: true })
    await pedido.gravar()
    return pedido.idGravado as number
  }

  it('copies the sale items into a pending order that has nothing of the server or the ERP', async () => {
    const depois = addDays(new Date(), 20)
    const id = await gravaEnviado([
      { idProduto: 5, tipoTransacao: 3 },
      { ...ITENS[0], dataEntrega: depois, idPosicaoPedido: 31 },
      { idProduto: 13, quantidade: 30 },
    ])
    const origem = await Pedido.duplicar(id)
    expect(origem.itens[1]).toMatchObject({ sequencia: 2, dataEntrega: depois, idPosicaoPedido: 31 })
    const copia = await Pedido.carregar(id + 1)
    const vazios = { idPedidoBlv: undefined, idPedidoErp: undefined, idPosicaoPedido: undefined }
    expect(copia).toMatchObject({ ...vazios, posicao: PedidoPosicao.PENDENTE, enviaEmail: false })
    expect(copia.itens).toMatchObject([
      { sequencia: 1, idProduto: 2, dataEntrega: undefined, idPosicaoPedido: undefined },
      { sequencia: 2, idProduto: 13, dataEntrega: undefined },
    ])
    expect(copia.itens[0]?.itensDesconto.slice(0, 2)).toMatchObject([{ percentual: 2 }, { percentual: 1.96 }])
  })

  it("dates a copy's items like the copy where new ones have the order's date", async () => {
    await configura({ 'config.aceitaDataEntregaItem': 3 })
    const id = await gravaEnviado([{ ...ITENS[0], dataEntrega: addDays(new Date(), 20) }])
    await Pedido.duplicar(id)
    const { itens, dataEntrega } = await Pedido.carregar(id + 1)
    expect(itens).toMatchObject([{ dataEntrega }])
  })

  it.each([
    [{ carregadoPrecoPromocional: true }, 'Não é permitido a duplicação de itens carregados com preço promocional.'],
    [{}, 'Pedido não possui um item com tipo de transação venda definido!'],
  ])('refuses a copy of a bonus item with %o', async (dados, recusa) => {
    const id = await gravaEnviado([{ idProduto: 13, quantidade: 30, tipoTransacao: 3, ...dados }])
    const antes = await quantos()
    await expect(Pedido.duplicar(id)).rejects.toThrow(recusa)
    expect(await quantos()).toBe(antes)
  })

  it('resends an order from the company with the purchase order number that only its header has', async () => {
    const id = await gravaEnviado(ITENS)
    await BaseDados.execute("UPDATE Pedido SET Ordem_Compra = 'OC/9' WHERE id_Pedido = ?", [id])
    await Pedido.reenviar(id)
    const [pedido, itens] = await linhasDe(id)
    const numerado = expect.objectContaining({ ordemCompra: 'OC/9' })
    expect([pedido, itens]).toEqual([[numerado], ITENS.map(() => numerado)])
  })

  it('marks an order for resending only while it passes the checks, and moves no balance', async () => {
    const id = await gravaEnviado(ITENS)
    const antes = await saldo()
    const posicao = async () => (await BaseDados.buscarPrimeiro('Pedido', { idPedido: id }))?.posicao
    await configura({ 'config.valorMinimoParcela': 1e6 })
    await expect(Pedido.reenviar(id)).rejects.toThrow('Valor de parcela inferior ao valor mínimo')
    expect(await posicao()).toBe(PedidoPosicao.SINCRONIZADO)
    await configura({ 'config.valorMinimoParcela': 50 })
    await Pedido.reenviar(id)
    expect(await posicao()).toBe(PedidoPosicao.AGUARDANDO_REENVIO)
    expect(await saldo()).toBe(antes)
  })
})

it('recounts the balance from the pending orders alone, and writes nothing when they cannot be read', async () => {
  const pendentes = await Pedido.buscaPedidosPendentes()
  await ControleFlexPedidosPendentes.carregaSaldoPedidos(pendentes)
  const carregados = await Promise.all(pendentes.map(({ idPedido }) => Pedido.carregar(idPedido)))
  expect(pendentes.map((linha) => linha.saldoFlexivel)).toEqual(
    carregados.map((pedido) => expect.closeTo(pedido.saldoFlexivel as number, 8)),
  )
  await BaseDados.execute('UPDATE ControleFlex SET Saldo_Mobile = 999')
  const reconta = () => emTransacao((conexao) => ControleFlexPedidosPendentes.grava(1, conexao))
  await expect(falhaNaInstrucao(1, reconta, /FROM ItemPedido/)).rejects.toThrow()
  expect(await saldo()).toBe(999)
  await reconta()
  expect(await saldo()).toBeCloseTo(
    carregados.reduce((soma, pedido) => soma + (pedido.saldoFlexivel ?? 0), 0),
    8,
  )
})

it('opens, checks and saves 200 products in no more statements than 5', async () => {
  const itens = await itensVendaveis()
  await configura({ 'config.controlaDescontoMaximo': 2 })
  const instrucoes = async (quantidade: number) => {
    const id = await gravaPedido(itens.slice(0, quantidade))
    return (await contaInstrucoes(async () => (await Pedido.carregar(id)).regravar())).length
  }
  expect(itens.length).toBeGreaterThanOrEqual(200)
  expect(await instrucoes(200)).toBeLessThanOrEqual(await instrucoes(5))
})
