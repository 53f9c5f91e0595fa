import type { ValoresConfiguracoes } from '@servidor/empresa/configuracoes'
import { EXEMPLO } from '@servidor/empresa/geracao/exemplos'
import { LISTA } from '@servidor/empresa/geracao/precos'
import type { Falha } from '@servidor/protocolo/controle'
import { SUCESSO, semConexao, sincroniza } from '@testes/ferramentas/envios'
import { type Linha, naLinhaLenta } from '@testes/ferramentas/linhaLenta'
import { idLocal, incluiItem, iniciaVendas, novoPedido } from '@testes/ferramentas/pedidos'
import { configura } from '@testes/ferramentas/tabelas'
import { afterAll, afterEach, beforeAll, describe, expect, it, onTestFinished } from 'vitest'
import { computed, reactive } from 'vue'
import { ListaPrecoPedido } from '@/modulos/lista-preco/ListaPrecoPedido'
import { aparelho } from '@/plataforma/aparelho'
import { http, semResposta } from '@/plataforma/http'
import { trocaPorta } from '@/plataforma/porta'
import { rede } from '@/plataforma/rede'
import { ClienteBrowser } from '../condicoes/ClienteBrowser'
import { type DadosItem, ItemPedido } from '../ItemPedido'
import type { ObjetoItem } from '../ObjetoItem'
import type { ObjetoPedido, Observador } from '../ObjetoPedido'
import { Pedido } from '../Pedido'

const CALCULAR = 'POST tributacao/item/calcular'

let empresa: Awaited<ReturnType<typeof iniciaVendas>>
beforeAll(async () => {
  empresa = await iniciaVendas()
})
afterEach(() => empresa.servidor.controle.semFalhas())
afterAll(() => empresa.fecha())

const corpos = (requisicao: string) =>
  empresa.servidor.controle.requisicoes().flatMap((feita) => (feita.requisicao === requisicao ? [feita.corpo] : []))
const ficaOffline = () => onTestFinished(trocaPorta(rede, { conectada: () => false }))

/** An item for the customer to whom the server gives a discount. */
async function naZonaFranca(observa?: Observador) {
  const pedido = await novoPedido([{ idProduto: 13, quantidade: 30 }], {
    idCliente: await idLocal(EXEMPLO.ZONA_FRANCA),
    observa,
  })
  empresa.servidor.controle.esqueceRequisicoes()
  return { pedido, item: pedido.itens[0] as ObjetoItem }
}

it("takes the server's taxes and discount into the totals, and asks the same again the second time", async () => {
  const { pedido, item } = await naZonaFranca()
  const liquido = item.valorTotalLiquido as number
  expect(item.valorIpi).toBeFalsy()
  await pedido.calculaTributacao()
  const { valorTotal } = pedido
  expect(item.valorDesconto).toBeGreaterThan(0)
  expect(item.valorTotalLiquido).toBeCloseTo(liquido - (item.valorDesconto as number), 8)
  expect(valorTotal).toBe((item.valorTotalLiquido as number) + (item.valorIpi as number) + (item.valorIcmsSt as number))

  await pedido.calculaTributacao()
  expect(pedido).toMatchObject({ valorTotal, possuiDadosTributacao: true })
  const [primeiro, segundo] = corpos(CALCULAR)
  expect(segundo).toEqual(primeiro)
  expect(primeiro).toMatchObject({ valorTotal: liquido.toFixed(2), despesa: 0, configuracoes: { estado: 'RS' } })
  expect(corpos('POST tributacao/item/inicializar')).toMatchObject([{ idProduto: 13, idCliente: EXEMPLO.ZONA_FRANCA }])
})

it.each<[string, boolean, (pedido: ObjetoPedido, item: ObjetoItem) => unknown]>([
  ['its quantity', false, (_, item) => Object.assign(item, { quantidade: 31 })],
  [
    "the header's percentages",
    false,
    (pedido) => Object.assign(pedido.listaDescontoAcrescimo[5] as object, { percentual: 1 }),
  ],
  ['the freight', false, (pedido) => Object.assign(pedido, { frete: 10 })],
  ['the order type', false, (pedido) => Object.assign(pedido, { tipoPedido: 1 })],
  ['the customer', false, async (pedido) => ClienteBrowser.seleciona(pedido, await idLocal(EXEMPLO.SEM_PROBLEMAS))],
  ['another item', true, (pedido) => incluiItem(pedido, { idProduto: 2 })],
  ['the network', true, ficaOffline],
])('after a change of %s the taxes count: %s', async (_, contam, muda) => {
  const { pedido, item } = await naZonaFranca()
  await pedido.calculaTributacao()
  const { valorDesconto, valorIpi, valorIcms } = item
  await muda(pedido, item)
  pedido.calculaValorTotal()
  const zerados = { valorDesconto: 0, valorIpi: 0, valorIcms: 0 }
  expect(item).toMatchObject({
    possuiDadosTributacao: contam,
    ...(contam ? { valorDesconto, valorIpi, valorIcms } : zerados),
  })
})

describe("the server's discount in the free-trade zone", () => {
  const PONTA = { idProduto: 3, idListaPrecoProduto: LISTA.PONTA_DE_ESTOQUE }
  const SO_ACRESCIMO: ValoresConfiguracoes = { 'config.utilizaListaPrecoValorFixo': 3 }

  async function vende(dados: DadosItem) {
    const pedido = await novoPedido([{ quantidade: 30, ...dados }], { idCliente: await idLocal(EXEMPLO.ZONA_FRANCA) })
    Object.assign(pedido, { listaDescontoAcrescimo: [], tipoFrete: 2, tipoFreteRedespacho: 2 })
    await ListaPrecoPedido.atualizaListasValidas(pedido)
    await pedido.calculaTributacao()
    return { pedido, item: pedido.itens[0] as ObjetoItem }
  }

  it.each<[string, DadosItem, ValoresConfiguracoes, string | undefined]>([
    ['a list without discounts', PONTA, {}, undefined],
    ['a list of surcharges only', PONTA, SO_ACRESCIMO, undefined],
    ['a discount on its limit', { idProduto: 13, percentualDesconto: 20 }, {}, undefined],
    ['a discount beyond it', { idProduto: 13, percentualDesconto: 21 }, {}, 'Percentual usado: 21.00000%'],
  ])("isn't the representative's under %s", async (_, dados, configuracoes, recusa) => {
    await configura(configuracoes)
    const { item } = await vende(dados)
    expect(item.valorDesconto).toBeGreaterThan(0)
    await (recusa ? expect(item.validar()).rejects.toThrow(recusa) : item.validar())
  })

  it('excuses no discount that is typed over it', async () => {
    const { item } = await vende(PONTA)
    item.valorDesconto = 1
    item.calculaValorTotal()
    await expect(item.validar()).rejects.toThrow('não permite descontos!')
  })

  it('is sent with an order taken offline on a list without discounts', async () => {
    const { valorTotal, valorDescontos } = (await vende(PONTA)).pedido
    await semConexao(async () => (await vende(PONTA)).pedido.gravar())
    empresa.servidor.controle.esqueceRequisicoes()
    expect(await sincroniza()).toBe(SUCESSO)
    expect(corpos('POST pedido')).toMatchObject([{ valorTotal, valorDescontos, possuiDadosTributacao: true }])
  })
})

it('keeps the stored taxes of an order that is reopened offline, but not in its copy', async () => {
  const { pedido } = await naZonaFranca()
  await pedido.calculaTributacao()
  await pedido.gravar()
  ficaOffline()
  const reaberto = await Pedido.duplicar(pedido.idGravado as number)
  await reaberto.calculaTributacao()
  expect(reaberto).toMatchObject({ valorTotal: pedido.valorTotal, possuiDadosTributacao: true })
  const [copiado] = (await Pedido.carregar((pedido.idGravado as number) + 1)).itens as [ObjetoItem]
  expect(copiado).toMatchObject({ possuiDadosTributacao: false, valorDesconto: 0 })
})

it('works the IPI out on the phone only until the server has, and keeps it with the item where the server fails', async () => {
  const religa = trocaPorta(rede, { conectada: () => false })
  const pedido = await novoPedido([{ idProduto: 13, quantidade: 30 }])
  religa()
  const [item] = pedido.itens as [ObjetoItem]
  const ipi = item.valorIpi as number
  expect(ipi).toBeGreaterThan(0)
  item.quantidade = 60
  empresa.servidor.controle.falha({ requisicao: CALCULAR, efeito: 'nada' })
  await expect(pedido.calculaTributacao()).rejects.toThrow()
  expect(pedido.valorIpi).toBeCloseTo(2 * ipi, 8)

  pedido.frete = 100
  await pedido.calculaTributacao()
  ficaOffline()
  pedido.calculaValorTotal()
  expect(pedido.valorIpi).toBeCloseTo(2 * ipi + (item.percentualIpi as number), 1)
})

it('drops an answer to figures that have changed meanwhile', async () => {
  const { pedido, item } = await naZonaFranca()
  empresa.servidor.controle.falha({ requisicao: CALCULAR, efeito: 'demora', espera: 300 })
  const antiga = item.calculaTributacao()
  await expect.poll(() => corpos(CALCULAR), { interval: 5 }).toHaveLength(1)
  item.quantidade = 60
  await item.calculaTributacao()
  const { valorTotal } = pedido
  await antiga
  expect(pedido).toMatchObject({ valorTotal, possuiDadosTributacao: true })
})

it('drops an answer whose rates were reset meanwhile, although the order is back at its customer', async () => {
  const { pedido, item } = await naZonaFranca()
  const clientes = [await idLocal(EXEMPLO.SEM_PROBLEMAS), pedido.idCliente as number]
  empresa.servidor.controle.falha({ requisicao: CALCULAR, efeito: 'demora', espera: 300 })
  const antiga = item.calculaTributacao()
  await expect.poll(() => corpos(CALCULAR), { interval: 5 }).toHaveLength(1)
  for (const idCliente of clientes) await ClienteBrowser.seleciona(pedido, idCliente)
  await antiga
  await item.calculaTributacao()
  expect(item).toMatchObject({ possuiDadosTributacao: true, valorIcms: 0 })
  expect(item.valorDesconto).toBeGreaterThan(0)
})

it('lets a copy of an item keep its taxes only for the same figures, and its price follow another course', async () => {
  const { pedido, item } = await naZonaFranca()
  Object.assign(item, { indiceCurso: 2, curso: 5 })
  await item.calculaTributacao()
  const copia = (mudancas: object) => {
    const outro = ItemPedido.carregar({ ...item, ...mudancas }, pedido)
    outro.calculaValorTotal()
    return outro
  }
  expect(copia({})).toMatchObject({ possuiDadosTributacao: true, valorDesconto: item.valorDesconto })
  expect(copia({ quantidade: 1 })).toMatchObject({ possuiDadosTributacao: false, valorDesconto: 0 })
  expect(copia({ curso: 6 }).valorUnitario).toBe((item.valorUnitarioPadrao as number) + 12)
})

it("shows the margin that the server adjusted, but doesn't send it back to be adjusted again", async () => {
  const { item } = await naZonaFranca()
  const valores = { valorIpi: 0, baseIpi: 0, valorIcms: 0, baseIcms: 0, valorIcmsSt: 9, baseIcmsSt: 50 }
  const corpo = { ...valores, descontoConveniosEstaduais: 0, descontoIsencaoIcms: 0, percentualMvaIcmsSt: 48.43 }
  empresa.servidor.controle.falha({ requisicao: CALCULAR, efeito: 'responde', vezes: 3, corpo })
  for (let vez = 0; vez < 3; vez++) await item.calculaTributacao()
  const [primeiro, ...outros] = corpos(CALCULAR)
  expect(outros).toEqual([primeiro, primeiro])
  expect(item.percentualMvaIcmsSt).toBe(48.43)
})

it.each<[string, Falha | undefined, number]>([
  ['all are answered', undefined, 200],
  ['one is refused', { requisicao: CALCULAR, efeito: 'recusa' }, 199],
])('keeps the requests of 200 items from outwaiting their time limit on a slow line: %s', async (_, falha, quantos) => {
  const pedido = await novoPedido(Array(200).fill({ idProduto: 2 }))
  const { envia } = http
  let naLinha = 0
  // The time limit runs while a request waits for the line, too.
  const lenta: typeof envia = async (requisicao) => {
    if (naLinha >= 20) return semResposta()
    naLinha++
    return envia(requisicao).finally(() => naLinha--)
  }
  onTestFinished(trocaPorta(http, { envia: lenta }))
  if (falha) empresa.servidor.controle.falha(falha)
  const [{ status }] = await Promise.allSettled([pedido.calculaTributacao()])
  expect(status).toBe(falha ? 'rejected' : 'fulfilled')
  expect(pedido.itens.filter((item) => item.possuiDadosTributacao)).toHaveLength(quantos)
})

describe('on a phone', () => {
  const SEM_LIMITE = Number.POSITIVE_INFINITY

  async function tributa(tamanhos: number[], linha: Linha) {
    const pedidos: ObjetoPedido[] = []
    for (const itens of tamanhos) pedidos.push(await novoPedido(Array(itens).fill({ idProduto: 2 })))
    onTestFinished(trocaPorta(aparelho, { noTelefone: true }))
    const { tempo } = await naLinhaLenta(linha, () =>
      Promise.allSettled(pedidos.map((pedido) => pedido.calculaTributacao())),
    )
    expect(pedidos.every((pedido) => pedido.possuiDadosTributacao)).toBe(true)
    return tempo
  }

  it.each([
    ['of one order, where the client queues for four connections', [200], 4],
    ['of four orders at once, where it opens a connection for each request', [50, 50, 50, 50], SEM_LIMITE],
  ])('a line of 12 kbit/s bears 200 items %s', async (_, tamanhos, conexoes) => {
    await tributa(tamanhos, { kbitPorSegundo: 12, latencia: 1500, conexoes })
  })

  it('the items of an order of 20 wait for no other on a good line', async () => {
    const linha = { kbitPorSegundo: 50_000, latencia: 150, conexoes: SEM_LIMITE }
    expect(await tributa([20], linha)).toBeLessThan((await tributa([1], linha)) + linha.latencia)
  })
})

it('asks for no more items once a request got no answer', async () => {
  const pedido = await novoPedido(Array(40).fill({ idProduto: 2 }))
  empresa.servidor.controle.esqueceRequisicoes()
  empresa.servidor.controle.falha({ efeito: 'nada', vezes: 40 })
  await expect(pedido.calculaTributacao()).rejects.toThrow('indisponível')
  expect(empresa.servidor.controle.requisicoes().length).toBeLessThan(10)
})

describe('an answer without some of the numbers', () => {
  const TAXAS = { percentualIpi: 10, percentualIcms: 7, situacaoTributariaIpi: 1, situacaoTributariaIcms: 1 }
  const VALORES = { valorIpi: 9.5, baseIpi: '95', valorIcms: 6.65, baseIcms: 95, valorIcmsSt: null }

  async function calcula(taxas: object, corpo: object) {
    const idCliente = await idLocal(EXEMPLO.SEM_PROBLEMAS)
    const pedido = await novoPedido([{ idProduto: 13, quantidade: 30 }], { idCliente })
    const { valorTotal } = pedido
    const { controle } = empresa.servidor
    controle.falha({ requisicao: 'POST tributacao/item/inicializar', efeito: 'responde', corpo: taxas })
    controle.falha({ requisicao: CALCULAR, efeito: 'responde', corpo })
    const falha = await pedido.calculaTributacao().catch(String)
    pedido.calculaValorTotal()
    const impostos = (pedido.valorTotal as number) - (valorTotal as number)
    return { falha, impostos, possuiDadosTributacao: pedido.possuiDadosTributacao }
  }

  it.each([
    ['the tax has no rate', { ...TAXAS, percentualIcmsSt: null }, VALORES, 9.5],
    ['this sale is exempt from a tax that has one', { ...TAXAS, percentualIcmsSt: 18 }, { valorIpi: 9.5 }, 9.5],
    ['this sale is exempt from all', TAXAS, { baseIcms: '95' }, 0],
  ])('counts where %s', async (_, taxas, corpo, esperados) => {
    const { impostos, possuiDadosTributacao } = await calcula(taxas, corpo)
    expect([impostos, possuiDadosTributacao]).toEqual([expect.closeTo(esperados, 8), true])
  })

  it.each([
    ['a text stands in their place', TAXAS, { ...VALORES, baseIpi: 'n/d' }],
    ['there are none at all', TAXAS, { code: 5 }],
    ['a tax situation is missing', { ...TAXAS, situacaoTributariaIcms: null }, VALORES],
  ])('is refused whole where %s', async (_, taxas, corpo) => {
    const { falha, ...pedido } = await calcula(taxas, corpo)
    expect(falha).toContain('Resposta incompleta')
    expect(pedido).toEqual({ impostos: 0, possuiDadosTributacao: false })
  })
})

it('shows a screen the late answer for an item that was made outside of it', async () => {
  const { pedido, item: modelo } = await naZonaFranca(reactive as Observador)
  const item = ItemPedido.criar(modelo, pedido)
  pedido.addItem(item)
  const calculo = item.calculaTributacao()
  const naTela = computed(() => [pedido.itens[1]?.valorDesconto ?? 0, pedido.valorDescontos])
  expect(naTela.value).toEqual([0, 0])
  await calculo
  expect(item.valorDesconto).toBeGreaterThan(0)
  expect(naTela.value).toEqual([item.valorDesconto, item.valorDesconto])
})
