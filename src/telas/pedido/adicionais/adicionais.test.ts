import { EXEMPLO } from '@servidor/empresa/geracao/exemplos'
import { LISTA } from '@servidor/empresa/geracao/precos'
import { abreNovoPedido, abrePedido, type PedidoAberto, preparaVendas, telaAtual } from '@testes/ferramentas/capa'
import { falhaNaInstrucao } from '@testes/ferramentas/instrucoes'
import { gravaPedido, idLocal } from '@testes/ferramentas/pedidos'
import { configura, defineTabela } from '@testes/ferramentas/tabelas'
import { addDays, differenceInCalendarDays } from 'date-fns'
import { describe, expect, it, onTestFinished } from 'vitest'
import { navegacao } from '@/base/navegacao/navegacao'
import { BaseDados } from '@/dados/db/BaseDados'
import { TipoPercentualCondicaoPagamento } from '@/dados/model/condicoes'
import { TIPO_TRANSACAO_BONIFICACAO, TipoFrete } from '@/dados/model/pedidos'
import { aplicaCampos, copiaCampos } from '@/empresa/configurador/camposFormulario'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import { createModel } from '@/modulos/pedido/gravacao/gravaPedido'
import type { ObjetoItem } from '@/modulos/pedido/ObjetoItem'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'
import { PedidoItemController } from '../itens/PedidoItemController'
import { PedidoProdutoBrowserItemController } from '../produtos/PedidoProdutoBrowserItemController'
import { PedidoAdicionaisController } from './PedidoAdicionaisController'

const dialogos = preparaVendas()

const CONDICAO = { A_VISTA: 1, QUATRO_PARCELAS: 5, ANTECIPADO: 9, DIGITADA: 999 }
/** A term that the company has deleted. */
const EXCLUIDA = 77
/** At 49.90 in the standard list. */
const BOLSA = 13
const PERGUNTA = 'A lista de preços foi alterada. Deseja recarregar o preço dos itens?'

async function abreAdicionais({ moldura, capa, pedido }: PedidoAberto) {
  capa.abre('adicionais')
  const tela = PedidoAdicionaisController(moldura)
  await tela.carga
  function campo(nome: string) {
    const campos = copiaCampos('PedidoAdicionais')
    aplicaCampos(campos, tela.campos.value)
    return campos.find(({ name }) => name === nome)
  }
  /** As the form does it. */
  async function escolhe(nome: keyof ObjetoPedido, valor: unknown) {
    Object.assign(pedido, { [nome]: valor })
    await campo(nome)?.onChange?.()
  }
  return { ...tela, pedido, campo, escolhe }
}

const percentuais = (pedido: ObjetoPedido) =>
  pedido.listaDescontoAcrescimo.flatMap(({ percentual }) => percentual ?? [])

describe('the fields', () => {
  it('change nothing when they are opened, nor when the same choice is made again', async () => {
    const aberto = await abreNovoPedido([], EXEMPLO.DESCONTOS_ESPECIAIS)
    Object.assign(aberto.pedido, { listaDescontoAcrescimo: [{ percentual: 7 }], percentualDescontoEspecial: 4 })
    const antes = JSON.stringify(createModel(aberto.pedido))
    const { pedido, escolhe } = await abreAdicionais(aberto)
    await escolhe('idCondicaoPagamento', pedido.idCondicaoPagamento)
    await escolhe('idDescontoEspecial', pedido.idDescontoEspecial)
    expect(JSON.stringify(createModel(pedido))).toBe(antes)
  })

  it('bring the percentages of the term and of the special discount that were chosen last', async () => {
    const { pedido, escolhe } = await abreAdicionais(await abreNovoPedido())
    await Promise.all([
      escolhe('idCondicaoPagamento', CONDICAO.QUATRO_PARCELAS),
      escolhe('idCondicaoPagamento', CONDICAO.ANTECIPADO),
      escolhe('idDescontoEspecial', 1),
      escolhe('idDescontoEspecial', 0),
      escolhe('idDescontoEspecial2', 2),
    ])
    expect(percentuais(pedido)).toEqual([3, 2])
    expect(pedido).toMatchObject({
      tipoPercentualCondicaoPagamento: TipoPercentualCondicaoPagamento.DESCONTO,
      percentualDescontoEspecial: 0,
      percentualDescontoEspecial2: 5,
    })
  })

  it('take back a special discount that cannot be read, say so, and accept it at the next try', async () => {
    const { pedido, escolhe } = await abreAdicionais(await abreNovoPedido())
    await falhaNaInstrucao(1, () => escolhe('idDescontoEspecial', 2), /FROM DescontoEspecial\b/)
    expect([pedido.idDescontoEspecial, dialogos.abertos.length]).toEqual([0, 1])
    await escolhe('idDescontoEspecial', 2)
    expect(pedido.percentualDescontoEspecial).toBe(5)
  })

  it.each([
    ['idCondicaoPagamento', CONDICAO.QUATRO_PARCELAS, /FROM CondicaoPagamentoAcrescimo\b/, 'a condição de pagamento'],
    ['idCondicaoPagamento', CONDICAO.QUATRO_PARCELAS, /FROM CondicaoListaPrecoProduto\b/, 'a condição de pagamento'],
    ['idDescontoEspecial', 2, /FROM DescontoEspecial\b/, 'o desconto especial'],
  ] as const)('return to the former %s when %i meets a failed read %s', async (nome, valor, leitura, texto) => {
    await configura({ 'config.percentualDescontoItem': 5 })
    const { pedido, escolhe } = await abreAdicionais(await abreNovoPedido([{ idProduto: BOLSA }]))
    await escolhe('idCondicaoPagamento', CONDICAO.ANTECIPADO)
    await escolhe('idDescontoEspecial', 1)
    const antes = JSON.stringify(createModel(pedido))
    await falhaNaInstrucao(1, () => escolhe(nome, valor), leitura)
    expect(JSON.stringify(createModel(pedido))).toBe(antes)
    expect(dialogos.textos()).toEqual([expect.stringContaining(`Não foi possível aplicar ${texto}!`)])
  })

  it('give an order without a term the first cash term, with its percentages', async () => {
    await configura({ 'config.aceitaCondicaoPagamento': 6 })
    const { pedido } = await abreAdicionais(await abreNovoPedido([], EXEMPLO.SEM_PADROES))
    expect([pedido.idCondicaoPagamento, percentuais(pedido)]).toEqual([CONDICAO.ANTECIPADO, [3, 2]])
  })

  it.each([
    [CONDICAO.ANTECIPADO, true],
    [EXCLUIDA, false],
  ])('lock the only term on offer where the order has term %i: %s', async (idCondicaoPagamento, trancada) => {
    await configura({ 'config.aceitaCondicaoPagamento': 6 })
    const aberto = await abreNovoPedido()
    const listaCondicoesPagamento = [{ chave: CONDICAO.ANTECIPADO }]
    Object.assign(aberto.pedido, { idCondicaoPagamento, listaCondicoesPagamento })
    const { campo } = await abreAdicionais(aberto)
    expect(campo('idCondicaoPagamento')?.disabled).toBe(trancada)
  })

  it('drop a price list that the new freight type rules out', async () => {
    const { pedido, escolhe, campo } = await abreAdicionais(await abreNovoPedido())
    const oferecidas = () => campo('idListaPrecoProduto')?.valores?.map(({ chave }) => chave)
    expect(oferecidas()).toContain(LISTA.PONTA_DE_ESTOQUE)
    await escolhe('idListaPrecoProduto', LISTA.PONTA_DE_ESTOQUE)
    await escolhe('tipoFrete', TipoFrete.PAGO)
    expect(oferecidas()).not.toContain(LISTA.PONTA_DE_ESTOQUE)
    expect(pedido.idListaPrecoProduto).toBe(0)
  })

  it("show the header's price list also where none restricts the order", async () => {
    const listas = await BaseDados.buscar('ListaPrecoRepresentante')
    onTestFinished(async () => void (await defineTabela('ListaPrecoRepresentante', listas)))
    await defineTabela('ListaPrecoRepresentante', [])
    const { pedido, campo } = await abreAdicionais(await abreNovoPedido([], EXEMPLO.SEM_PADROES))
    expect(pedido.listasPreco).toEqual([])
    expect(campo('idListaPrecoProduto')?.valores).toMatchObject([{ chave: LISTA.PADRAO }])
  })

  it.each([
    [{}, true, 4, [false, true]],
    [{}, false, 3, [false, true]],
    [
      { 'empresa.estado': 'SC', 'config.aceitaDescontoEspecial': 2, 'config.aceitaDescontoEspecial2': 1 },
      true,
      3,
      [true, false],
    ],
    [{ 'config.utilizaRegraTributariaICMS': 1, 'config.percentualDescontoItem': 4 }, true, 3, [true, true]],
  ])(
    'under %j, taxpayer %s, offer %i order types and lock the discounts %j',
    async (configuracoes, contribuinte, tipos, travas) => {
      await configura(configuracoes)
      const aberto = await abreNovoPedido()
      aberto.pedido.cliente.contribuinteEstadual = Number(contribuinte)
      const { campo } = await abreAdicionais(aberto)
      expect(campo('tipoPedido')?.valores).toHaveLength(tipos)
      expect([campo('idDescontoEspecial')?.disabled, campo('idDescontoEspecial2')?.disabled]).toEqual(travas)
      expect(campo('tipoTransacao')?.valores?.map(({ chave }) => chave)).toEqual([1, 3, 2, 4, 5, 6])
    },
  )
})

describe('the discount tied to list and term', () => {
  const descontos = ({ itens }: ObjetoPedido) => itens.map(({ percentualDesconto = 0 }) => percentualDesconto)

  it('follows both on a stored order, and leaves what was typed, billed before or given away', async () => {
    await configura({
      'config.percentualDescontoItem': 5,
      'config.aceitaBotaoCalculo': 1,
      'config.sistema.mobile.tipoTransacaoUnicaPedido': 2,
    })
    const itens = [{}, { percentualDesconto: 3 }, { valorUnitario: 48 }, { tipoTransacao: TIPO_TRANSACAO_BONIFICACAO }]
    const idPedido = await gravaPedido(itens.map((item) => ({ idProduto: BOLSA, ...item })))
    const { pedido, escolhe, prosseguir } = await abreAdicionais(await abrePedido({ action: 'alterar', idPedido }))
    const semVinculo = 6
    for (const [condicao, desconto] of [
      [CONDICAO.A_VISTA, 3],
      [CONDICAO.QUATRO_PARCELAS, -2.5],
      [semVinculo, 0],
      [CONDICAO.ANTECIPADO, 5],
    ]) {
      await escolhe('idCondicaoPagamento', condicao)
      expect(descontos(pedido)).toEqual([desconto, 3, 0, 0])
    }
    await escolhe('idListaPrecoProduto', LISTA.ATACADO)
    dialogos.recomeca('Sim')
    await prosseguir()
    expect([descontos(pedido), pedido.itens[0]?.itensDesconto[0]?.percentual]).toEqual([[7, 3, 0, 0], 7])
  })

  it("reaches a typed price, and not a former sale's that happens to be the list's", async () => {
    await configura({
      'config.percentualDescontoItem': 5,
      'config.sistema.mobile.inicializaPrecoListaItemHistorico': 2,
    })
    const aberto = await abreNovoPedido([{ idProduto: 2, valorUnitarioPadrao: 100, valorUnitario: 101 }])
    const { pedido } = aberto
    const { idCliente = 0 } = pedido
    const [faturado] = await BaseDados.buscar('ItemNotaFiscal', { idProduto: BOLSA })
    const venda = { ...faturado, idListaPrecoProduto: LISTA.PADRAO, quantidadeVendida: 10, valorTotalItem: 499 }
    pedido.dadosHistorico = { idCliente, itens: [venda] } as ObjetoPedido['dadosHistorico']
    navegacao.vai('home-menu-lateral.pedido-manutencao.produto-browser-item-detalhe')
    const { browser, abre } = PedidoProdutoBrowserItemController(pedido, {})
    await abre()
    await browser.value?.prosseguir()
    const { escolhe } = await abreAdicionais(aberto)
    await escolhe('idCondicaoPagamento', CONDICAO.ANTECIPADO)
    expect([descontos(pedido), pedido.itens[1]?.valorUnitario]).toEqual([[5, 0], 49.9])
    // Nor does a price typed over it get one that it didn't have.
    Object.assign(pedido.itens[1] ?? {}, { valorUnitario: 48 })
    await escolhe('idCondicaoPagamento', CONDICAO.A_VISTA)
    expect(descontos(pedido)).toEqual([3, 0])
  })
})

describe('proceeding', () => {
  async function comOutraLista() {
    const tela = await abreAdicionais(await abreNovoPedido([{ idProduto: 2 }]))
    const { valorMercadorias = 0 } = tela.pedido
    await tela.escolhe('idListaPrecoProduto', LISTA.ATACADO)
    const resultado = () => [
      telaAtual(),
      tela.pedido.itens[0]?.idListaPrecoProduto,
      Number(((tela.pedido.valorMercadorias ?? 0) / valorMercadorias).toFixed(2)),
    ]
    return { ...tela, resultado }
  }

  it.each([
    ['dataEntrega', addDays(new Date(), -2), 'A data de entrega não pode ser inferior a data atual'],
    ['idCondicaoPagamento', 0, 'É necessário selecionar a condição de pagamento!'],
    ['idCondicaoPagamento', CONDICAO.DIGITADA, 'Não foram informados os vencimentos da condição de pagamento!'],
  ] as const)('stops at a wrong %s before it asks about prices', async (nome, valor, texto) => {
    const { pedido, prosseguir } = await comOutraLista()
    Object.assign(pedido, { [nome]: valor })
    await prosseguir()
    expect([telaAtual(), dialogos.textos()]).toEqual(['adicionais', [texto]])
  })

  it.each([
    [2, -1, -1, 2],
    [3, -1, -1, 0],
    // It is still to come, but the minimum has moved past it.
    [6, 1, 3, 4],
  ])('replaces a date that no longer holds, in mode %i, also on the items that had it', async (modo, ...dias) => {
    await configura({ 'config.aceitaDataEntregaPedido': modo, 'config.aceitaDataEntregaItem': 3 })
    const [antiga, dataEntregaPadrao, dataEntrega] = dias.map((n) => addDays(new Date(), n)) as [Date, Date, Date]
    const depois = addDays(new Date(), 9)
    const aberto = await abreNovoPedido([{ idProduto: 2 }, { idProduto: BOLSA, dataEntrega: depois }])
    Object.assign(aberto.pedido, { dataEntrega: antiga, dataEntregaPadrao })
    const [item] = aberto.pedido.itens as [ObjetoItem]
    item.dataEntrega = antiga
    // The item's own screen must not refuse a date that can only be changed on the header.
    await item.validar()
    const { pedido, escolhe, prosseguir } = await abreAdicionais(aberto)
    if (modo !== 3) await escolhe('dataEntrega', dataEntrega)
    await prosseguir()
    expect([telaAtual(), dialogos.textos()]).toEqual(['capa', []])
    const datas = [pedido, ...pedido.itens].map((registro) => registro.dataEntrega?.toDateString())
    expect(datas).toEqual([dataEntrega, dataEntrega, depois].map((data) => data.toDateString()))
  })

  it.each([
    ['takes along the items that started with it', 3, 7],
    ["takes along a copied order's items where they have no date of their own", 1, 7],
    ['leaves an item that was typed the same one', 2, 1],
  ])('with another date %s', async (_, aceitaDataEntregaItem, esperado) => {
    await configura({ 'config.aceitaDataEntregaItem': aceitaDataEntregaItem })
    const [amanha, depois, proprio] = [1, 7, 9].map((dias) => addDays(new Date(), dias)) as [Date, Date, Date]
    const itens = [{ dataEntrega: amanha }, { dataEntrega: proprio }].map((item) => ({ idProduto: BOLSA, ...item }))
    const aberto = await abreNovoPedido(itens)
    aberto.pedido.dataEntrega = amanha
    const { pedido, escolhe } = await abreAdicionais(aberto)
    await escolhe('dataEntrega', depois)
    const datas = pedido.itens.map(({ dataEntrega = 0 }) => differenceInCalendarDays(dataEntrega, new Date()))
    expect(datas).toEqual([esperado, 9])
  })

  it('takes off special discounts that the office has deleted, with their percentages, and says so', async () => {
    const idCliente = await idLocal(EXEMPLO.DESCONTOS_ESPECIAIS)
    const idPedido = await gravaPedido([{ idProduto: BOLSA }], { idCliente })
    const descontos = await BaseDados.buscar('DescontoEspecial')
    onTestFinished(async () => void (await defineTabela('DescontoEspecial', descontos)))
    await defineTabela('DescontoEspecial', [])
    const aberto = await abrePedido({ action: 'alterar', idPedido })
    const { valorMercadorias = 0 } = aberto.pedido
    const { pedido, prosseguir } = await abreAdicionais(aberto)
    await prosseguir()
    const retirado = (nome: string) => `O desconto especial ${nome} não existe mais e foi retirado do pedido.`
    expect([telaAtual(), dialogos.textos()]).toEqual(['capa', [`${retirado('2 (5%)')}<br>${retirado('3 (2%)')}`]])
    expect(valorMercadorias / (pedido.valorMercadorias ?? 0)).toBeCloseTo(0.95 * 0.98, 3)
    await pedido.regravar()
  })

  it.each([
    ['Sim', ['capa', LISTA.ATACADO, 0.95]],
    ['Não', ['capa', LISTA.PADRAO, 1]],
  ])('after a change of list waits for the answer %s', async (resposta, esperado) => {
    const { prosseguir, resultado } = await comOutraLista()
    dialogos.recomeca(resposta)
    await prosseguir()
    expect([dialogos.textos(), resultado()]).toEqual([[PERGUNTA], esperado])
  })

  it('takes off a price list that the order may not have: the field shows none', async () => {
    const aberto = await abreNovoPedido([{ idProduto: BOLSA }])
    aberto.pedido.idListaPrecoProduto = LISTA.NORTE
    const { pedido, prosseguir } = await abreAdicionais(aberto)
    await prosseguir()
    expect([telaAtual(), dialogos.textos(), pedido.idListaPrecoProduto]).toEqual(['capa', [], 0])
  })

  it("with another list in place of the company's, which refuses the freight, prices the products", async () => {
    const CALCA = 3
    await configura({ 'config.codListaPrecoPadraoPedido': LISTA.PONTA_DE_ESTOQUE, 'config.aceitaGrade': 'false' })
    const aberto = await abreNovoPedido([{ idProduto: CALCA }], EXEMPLO.SEM_PADROES)
    const { pedido, capa } = aberto
    const abreProdutos = async () => {
      capa.abre('item')
      await PedidoItemController(aberto.moldura).novoItem()
    }
    await abreProdutos()
    expect([telaAtual(), dialogos.textos()]).toEqual(['item', [expect.stringContaining('Abra "ADICIONAIS"')]])
    navegacao.volta()
    const { escolhe, prosseguir } = await abreAdicionais(aberto)
    await escolhe('idCondicaoPagamento', CONDICAO.A_VISTA)
    await escolhe('idListaPrecoProduto', LISTA.PADRAO)
    dialogos.recomeca('Sim')
    await prosseguir()
    await abreProdutos()
    expect(telaAtual()).toBe('produto-browser-item')
    const { browser, abre } = PedidoProdutoBrowserItemController(pedido, {})
    await abre()
    await browser.value?.adicionaQuantidade(CALCA)
    await browser.value?.prosseguir()
    expect(pedido.itens).toMatchObject(Array(2).fill({ valorUnitario: 99.9, idListaPrecoProduto: LISTA.PADRAO }))
    await pedido.gravar()
  })

  it.each([
    ['a change of term', { idCondicaoPagamento: CONDICAO.QUATRO_PARCELAS }, 'prosseguir'],
    ['a change of freight', { tipoFrete: TipoFrete.PAGO }, 'prosseguir'],
    ['the back button', {}, 'voltar'],
  ] as const)('still offers the prices of a new list when %s follows', async (_, campos, saida) => {
    const tela = await comOutraLista()
    for (const [nome, valor] of Object.entries(campos)) await tela.escolhe(nome as keyof ObjetoPedido, valor)
    dialogos.recomeca('Sim')
    await tela[saida]()
    expect([dialogos.textos(), tela.resultado().slice(0, 2)]).toEqual([[PERGUNTA], ['capa', LISTA.ATACADO]])
  })

  it('offers the prices of a list that takes the place of one that was ruled out', async () => {
    const aberto = await abreNovoPedido([{ idProduto: 3, idListaPrecoProduto: LISTA.PONTA_DE_ESTOQUE }])
    aberto.pedido.idListaPrecoProduto = LISTA.PONTA_DE_ESTOQUE
    const { escolhe, prosseguir } = await abreAdicionais(aberto)
    await escolhe('tipoFrete', TipoFrete.PAGO)
    await escolhe('idListaPrecoProduto', LISTA.PADRAO)
    await prosseguir()
    expect(dialogos.textos()).toEqual([PERGUNTA])
  })

  it.each([
    ['is inactive', 10, 1],
    ['has expired', 20, 1],
    ['is about to expire', 30, 0.88],
  ])("where the new list's line %s, product %i costs %d of its own price", async (_, idProduto, fator) => {
    const { pedido, escolhe, prosseguir } = await abreAdicionais(await abreNovoPedido([{ idProduto, quantidade: 30 }]))
    await escolhe('idListaPrecoProduto', LISTA.ATACADO)
    dialogos.recomeca('Sim')
    await prosseguir()
    const [item] = pedido.itens as [ObjetoItem]
    const esperado = expect.closeTo((item.produto?.preco ?? 0) * fator, 1)
    expect(item.valorUnitario).toEqual(esperado)
    // Nor does a later quantity bring the ended price.
    item.quantidade = 40
    await ListaPrecoPedido.carregaValorListaItem(item, pedido, true)
    expect(item.valorUnitario).toEqual(esperado)
  })

  it('tells of a check that cannot be made', async () => {
    const { prosseguir } = await abreAdicionais(await abreNovoPedido())
    await falhaNaInstrucao(1, prosseguir, /FROM ListaPrecoProduto\b/)
    expect([telaAtual(), dialogos.abertos.length]).toEqual(['adicionais', 1])
  })

  it('leaves the items on their list when the new prices cannot be read, and asks again', async () => {
    const { prosseguir, resultado } = await comOutraLista()
    dialogos.recomeca('Sim', 'OK', 'Sim')
    await falhaNaInstrucao(1, prosseguir, /FROM ListaPrecoRepresentante\b/)
    expect(resultado()).toEqual(['adicionais', LISTA.PADRAO, 1])
    await prosseguir()
    expect(resultado()).toEqual(['capa', LISTA.ATACADO, 0.95])
  })
})
