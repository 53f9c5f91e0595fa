import { EXEMPLO } from '@servidor/empresa/geracao/exemplos'
import { abreNovoPedido, abrePedido, type PedidoAberto, preparaVendas, telaAtual } from '@testes/ferramentas/capa'
import { falhaNaInstrucao } from '@testes/ferramentas/instrucoes'
import { gravaPedido, incluiItem } from '@testes/ferramentas/pedidos'
import { configura } from '@testes/ferramentas/tabelas'
import { describe, expect, it } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import { TipoPercentualCondicaoPagamento } from '@/dados/model/condicoes'
import { type ItemPedido, PedidoPosicao } from '@/dados/model/pedidos'
import { Pedido } from '@/modulos/pedido/Pedido'
import { DestacadoresController } from './DestacadoresController'
import { opcoesCapa } from './opcoesCapa'
import { PedidoDescontosController } from './PedidoDescontosController'
import { blocosCapa, linhasValores } from './valoresCapa'

const dialogos = preparaVendas()

const ITENS = [{ idProduto: 2 }, { idProduto: 13, quantidade: 30 }]
const LISTA = 'pedido-home-pendentes'
const SALVAR = 'Deseja salvar o pedido?'
const NAO_SALVOU = 'Não foi possível salvar o pedido!<br>'
const SEM_CONTA = 'Não foi possível verificar o limite de crédito do cliente!'
const { ACRESCIMO, DESCONTO } = TipoPercentualCondicaoPagamento

const quantos = async () => (await BaseDados.buscar('Pedido')).length
const menu = ({ moldura, capa }: PedidoAberto) => opcoesCapa(moldura, capa)
/** A pop-up with an account has a page in place of a text. */
const vistos = () => dialogos.abertos.map(({ corpo, propriedades }) => corpo ?? Object.keys(propriedades ?? {})[0])

async function gravadoEm(posicao: number): Promise<number> {
  const idPedido = await gravaPedido(ITENS)
  await BaseDados.execute('UPDATE Pedido SET Posicao = ? WHERE id_Pedido = ?', [posicao, idPedido])
  return idPedido
}

async function alteraItem(idPedido: number, idProduto: number, mudanca: Partial<ItemPedido>) {
  const item = await BaseDados.buscarPrimeiro('ItemPedido', { idPedido, idProduto })
  await BaseDados.regravar('ItemPedido', { ...item, ...mudanca })
}

describe('opening an order', () => {
  it('tells of an order that fails to load, offers nothing of it and returns to the list', async () => {
    const idPedido = await gravaPedido(ITENS)
    const aberto = await falhaNaInstrucao(1, () => abrePedido({ action: 'alterar', idPedido }), /FROM ItemPedido\b/)
    expect([telaAtual(), vistos(), menu(aberto)]).toEqual([LISTA, ['Não foi possível carregar o pedido!'], []])
    await aberto.salva()
    expect(vistos()).toHaveLength(1)
  })

  it.each([
    ['alterar', 'Sim', true],
    ['alterar', 'Não', false],
    ['consultar', undefined, false],
  ] as const)('to %s it, a changed promotion is taken after the answer %s: %s', async (action, resposta, muda) => {
    const idPedido = await gravaPedido([{ idProduto: 16, quantidade: 20 }, { idProduto: 13 }])
    const [{ valorUnitarioPadrao: promocional = 0 } = {}] = (await Pedido.carregar(idPedido)).itens
    const anterior = promocional + 5
    await alteraItem(idPedido, 16, { valorUnitario: anterior, valorUnitarioPadrao: anterior })
    // As at a price agreed with the customer.
    await alteraItem(idPedido, 13, { valorUnitario: 45, valorUnitarioPadrao: 45, idListaPrecoProduto: 0 })
    dialogos.recomeca(resposta)
    const { pedido, capa } = await abrePedido({ action, idPedido })
    expect(pedido.itens.map((item) => item.valorUnitario)).toEqual([muda ? promocional : anterior, 45])
    await capa.entra()
    expect(vistos()).toEqual(resposta ? [expect.stringContaining('o valor promocional mudou')] : [])
  })

  it.each([
    [[30, 20, 10], 20, 2],
    [['12.9', 0, 0], 12.5, 1],
    [[30, 0, 0], -1, 4],
    [[0, 0, 0], 50, undefined],
  ])(
    'with the thresholds %j the margin %d shows the band %s',
    async ([otimo = 0, bom = 0, regular = 0], margem, faixa) => {
      await configura({
        'config.sistema.mobile.margemLucroOtimo': otimo,
        'config.sistema.mobile.margemLucroBom': bom,
        'config.sistema.mobile.margemLucroRegular': regular,
      })
      const { pedido, capa } = await abrePedido({ action: 'alterar', idPedido: await gravaPedido(ITENS) })
      pedido.margemLucro = margem
      expect(capa.margem.value).toBe(faixa)
      pedido.valorTotal = 0
      expect(capa.margem.value).toBeUndefined()
    },
  )

  it('shows the blocks that the company uses, with the totals of the items as they are on each return', async () => {
    const { pedido, moldura, capa } = await abreNovoPedido()
    const blocos = (action = moldura.action) => blocosCapa({ ...moldura, action }, capa.estado.configuracoes)
    const titulos = (action?: 'consultar') => blocos(action).map(({ titulo }) => titulo)
    expect(titulos()).toEqual(['Impostos', 'Saldo Flexível', 'Volumes'])

    const item = await incluiItem(pedido, { idProduto: 2, valorUnitarioPadrao: 100 })
    Object.assign(pedido, { frete: '', seguro: 5, despesaAcessoria: 3, tipoPercentualCondicaoPagamento: DESCONTO })
    item.percentualDesconto = 3.5
    await capa.entra()
    const linhas = [...linhasValores(pedido), ...blocos().flatMap(({ linhas }) => linhas)]
    const textos = linhas.map(({ rotulo, sinal = '', valor }) => `${rotulo} ${sinal} ${valor}`.replace(/\s+/g, ' '))
    expect(textos).toEqual(
      expect.arrayContaining([
        'Mercadorias R$ 1.000,00',
        'Frete/Seguro/Despesa R$ 8,00',
        'Descontos menos R$ 35,00',
        'Saldo Pedido menos R$ 35,00',
        'Quantidade 10,000',
      ]),
    )
    expect(blocos().at(-1)).toMatchObject({ titulo: 'Transações', linhas: [{ rotulo: 'Venda' }] })
    expect(titulos('consultar')).not.toContain('Saldo Flexível')
  })
})

describe('the save', () => {
  it('stores a new order with its margin band, and a changed one in its place', async () => {
    const antes = await quantos()
    const novo = await abreNovoPedido(ITENS)
    dialogos.recomeca('Sim', 'Sim')
    await novo.salva()
    expect(telaAtual()).toBe(LISTA)

    const idPedido = novo.pedido.idGravado
    const alterado = await abrePedido({ action: 'alterar', idPedido })
    alterado.pedido.observacao = 'Entregar cedo'
    await alterado.salva()
    expect([telaAtual(), vistos(), await quantos()]).toEqual([LISTA, [SALVAR, SALVAR], antes + 1])
    expect(await BaseDados.buscarPrimeiro('Pedido', { idPedido })).toMatchObject({
      observacao: 'Entregar cedo',
      valorTotal: novo.pedido.valorTotal,
      margemLucroEnquadramento: novo.capa.margem.value,
    })
  })

  it.each([
    ['the answer "Não"', ITENS, 'Não', undefined, [SALVAR]],
    ['a refusal', [], 'Sim', undefined, [SALVAR, 'É necessário selecionar ao menos um item!']],
    ['a full disk', ITENS, 'Sim', /INTO ItemPedido\b/, [SALVAR, `${NAO_SALVOU}database or disk is full`]],
    ['a credit account that fails', ITENS, 'Sim', /FROM Pedido\b/, [`${NAO_SALVOU}${SEM_CONTA}`]],
  ])('after %s nothing is written, and the next try stores every edit', async (_, itens, resposta, falha, textos) => {
    const antes = await quantos()
    const { pedido, salva } = await abreNovoPedido(itens)
    pedido.observacao = 'Fica'
    dialogos.recomeca(resposta)
    await (falha ? falhaNaInstrucao(1, salva, falha) : salva())
    expect([telaAtual(), vistos(), await quantos()]).toEqual(['capa', textos, antes])

    await incluiItem(pedido, { idProduto: 6, quantidade: 30 })
    dialogos.recomeca('Sim')
    await salva()
    expect(await Pedido.carregar(pedido.idGravado ?? 0)).toMatchObject({ observacao: 'Fica' })
  })

  it.each([
    [3, ['conta', 'excesso', SALVAR]],
    [4, ['conta', 'excesso']],
  ])('warns of the credit limit and goes on; the flexible balance in mode %i leads to %j', async (modo, textos) => {
    await configura({ 'config.utilizaSaldoFlex': modo, 'config.bloqueiaLimiteCredito': 3 })
    const caro = { idProduto: 2, valorUnitarioPadrao: 100_000, percentualDesconto: 5 }
    const { capa, salva } = await abreNovoPedido([caro], EXEMPLO.ACIMA_DO_LIMITE)
    await salva()
    expect([vistos(), capa.estado.situacao]).toEqual([textos, 'pronta'])
  })

  it('lets no second tap, button or back button through while it runs', async () => {
    const aberto = await abreNovoPedido(ITENS)
    const { capa, salva } = aberto
    const gravacao = salva()
    capa.abre('item')
    capa.aceitacaoBrowserCliente()
    expect(menu(aberto)).toEqual([])
    await Promise.all([capa.gravarPedido(), capa.voltar(), capa.aceitacaoDescontos(), capa.consultaCliente(), gravacao])
    expect([telaAtual(), vistos()]).toEqual(['capa', [SALVAR]])
  })

  it('offers the visit after a new order alone', async () => {
    await configura({ 'config.sistema.mobile.incluiAtividadeAposPedido': 1 })
    const { pedido, salva } = await abreNovoPedido(ITENS)
    dialogos.recomeca('Sim', undefined, 'Sim')
    await salva()
    await (await abrePedido({ action: 'alterar', idPedido: pedido.idGravado })).salva()
    expect(dialogos.abertos).toHaveLength(3)
    expect([vistos()[0], vistos()[2], telaAtual()]).toEqual([SALVAR, SALVAR, LISTA])
  })
})

describe('the option menu', () => {
  it.each([
    ['incluir', undefined, 'Finalizar, Recalcular, Relatório Flex'],
    ['alterar', PedidoPosicao.PENDENTE, 'Finalizar, Recalcular, Relatório Flex, Duplicar, Excluir'],
    ['consultar', PedidoPosicao.SINCRONIZADO, 'Duplicar, Reenviar, Recalcular, Relatório Flex'],
    ['consultar', PedidoPosicao.AGUARDANDO_REENVIO, 'Duplicar, Relatório Flex'],
  ] as const)('to %s an order in position %s offers %s', async (action, posicao, entradas) => {
    const aberto = await abrePedido({ action, idPedido: posicao && (await gravadoEm(posicao)) })
    expect(menu(aberto).map(({ texto }) => texto)).toEqual(entradas.split(', '))
  })

  it('copies the order as it is stored, and leaves the header only after a success', async () => {
    const aberto = await abrePedido({ action: 'alterar', idPedido: await gravaPedido(ITENS) })
    await incluiItem(aberto.pedido, { idProduto: 6 })
    const duplica = menu(aberto).find(({ texto }) => texto === 'Duplicar')?.acao
    dialogos.recomeca('Não', 'Sim')
    await duplica?.()
    expect(telaAtual()).toBe('capa')
    await duplica?.()
    expect(telaAtual()).toBe(LISTA)
    const idPedido = Math.max(...(await BaseDados.buscar('Pedido')).map((pedido) => pedido.idPedido))
    expect(idPedido).toBeGreaterThan(aberto.pedido.idPedido ?? 0)
    expect(await BaseDados.buscar('ItemPedido', { idPedido })).toHaveLength(ITENS.length)
  })
})

describe('the percentages', () => {
  async function abrePercentuais(modo: number) {
    await configura({ 'config.descontoAcrescimoCondicaoPagamento': modo })
    const { moldura, pedido, capa } = await abreNovoPedido([{ idProduto: 2, valorUnitarioPadrao: 100 }])
    await capa.aceitacaoDescontos()
    const tela = PedidoDescontosController(moldura)
    // The screen doesn't wait for its setting.
    await new Promise(setImmediate)
    return { pedido, tela }
  }

  it.each([
    [[10, 10], 810],
    [[99.99], 0.1],
    [[99.995], undefined],
    [[150, 150], undefined],
  ])('%j of discount leave %s of 1,000', async (percentuais, resto) => {
    const { pedido, tela } = await abrePercentuais(2)
    await tela.selecionaTipoPercentualCondicaoPagamento(DESCONTO)
    pedido.listaDescontoAcrescimo = percentuais.map((percentual) => ({ percentual }))
    await tela.prosseguir()
    expect(telaAtual()).toBe(resto ? 'capa' : 'descontos')
    if (resto) expect(pedido.valorMercadorias).toBeCloseTo(resto)
    else expect(vistos()).toEqual(['O percentual de desconto não pode ser igual ou superior a 100%!'])
  })

  it.each([
    [4, ACRESCIMO, DESCONTO, 'somente aceitar descontos'],
    [5, DESCONTO, ACRESCIMO, 'somente aceitar acréscimo'],
    [1, DESCONTO, ACRESCIMO, undefined],
    [7, DESCONTO, DESCONTO, undefined],
    [6, DESCONTO, DESCONTO, 'não está configurado'],
  ] as const)('in mode %i the direction %i gives %i', async (modo, pedida, obtida, aviso) => {
    const { pedido, tela } = await abrePercentuais(modo)
    await tela.selecionaTipoPercentualCondicaoPagamento(pedida)
    expect(pedido.tipoPercentualCondicaoPagamento).toBe(obtida)
    expect(vistos()).toEqual(aviso ? [expect.stringContaining(aviso)] : [])
    expect([tela.somenteLeitura.value, telaAtual()]).toEqual([modo === 1, modo === 6 ? 'capa' : 'descontos'])
  })

  it('keep their direction on an order that is consulted', async () => {
    const { moldura, pedido } = await abrePedido({ action: 'consultar', idPedido: await gravaPedido(ITENS) })
    await PedidoDescontosController(moldura).selecionaTipoPercentualCondicaoPagamento(DESCONTO)
    expect(pedido.tipoPercentualCondicaoPagamento).toBe(ACRESCIMO)
  })
})

it('ticks a marker by its whole number', async () => {
  const { pedido, moldura } = await abrePedido({ action: 'consultar', idPedido: await gravaPedido(ITENS) })
  pedido.informacaoPedidoDravik = { destacadores: '12,3' }
  const marcados = DestacadoresController(moldura).visiveis.filter(({ marcado }) => marcado)
  expect(marcados.map(({ idDestacador }) => idDestacador)).toEqual([3])
})
