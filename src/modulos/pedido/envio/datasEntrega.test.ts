import type { ValoresConfiguracoes } from '@servidor/empresa/configuracoes'
import type { Falha } from '@servidor/protocolo/controle'
import { SUCESSO, semConexao, sincroniza } from '@testes/ferramentas/envios'
import { iniciaVendas, novoPedido } from '@testes/ferramentas/pedidos'
import { addDays, differenceInCalendarDays } from 'date-fns'
import { afterEach, beforeEach, describe, expect, it } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import { trocaPorta } from '@/plataforma/porta'
import { relogio } from '@/plataforma/relogio'
import { Pedido } from '../Pedido'

let empresa: Awaited<ReturnType<typeof iniciaVendas>>
beforeEach(async () => {
  empresa = await iniciaVendas({ produtos: 20 })
})
afterEach(() => empresa.fecha())

/** Does the work as if today were so many days later. */
function daqui<T>(dias: number, trabalho: () => Promise<T>): Promise<T> {
  const devolve = trocaPorta(relogio, { agora: () => addDays(new Date(), dias) })
  return trabalho().finally(devolve)
}

/** In the company, with items that start with the order's date. */
async function comData(modo: number, mais: ValoresConfiguracoes = {}) {
  empresa.servidor.controle.configura({
    'config.aceitaDataEntregaPedido': modo,
    'config.diasPrazoEntrega': 10,
    'config.bloqueiaDataEntregaLiberacao': 1,
    'config.aceitaDataEntregaItem': 3,
    ...mais,
  })
  expect(await sincroniza()).toBe(SUCESSO)
}

/** An order of two items: one with the order's date, one to be delivered in 40 days. */
async function vende(): Promise<number> {
  const pedido = await semConexao(async () => {
    const novo = await novoPedido([{ idProduto: 2 }, { idProduto: 13, quantidade: 30 }])
    const [primeiro, segundo] = novo.itens
    Object.assign(primeiro ?? {}, { dataEntrega: novo.dataEntrega })
    Object.assign(segundo ?? {}, { dataEntrega: addDays(new Date(), 40) })
    await novo.gravar()
    return novo
  })
  return pedido.idGravado as number
}

interface Datado {
  dataEntrega?: Date | string
}
const dias = (registros: Datado[]) =>
  registros.map(({ dataEntrega = 0 }) => differenceInCalendarDays(new Date(dataEntrega), new Date()))
const noAparelho = async (idPedido: number) =>
  dias([
    ...(await BaseDados.buscar('Pedido', { idPedido })),
    ...(await BaseDados.buscar('ItemPedido', { idPedido })).sort((a, b) => a.sequencia - b.sequencia),
  ])
const enviadas = () => {
  const pedidos = empresa.servidor.controle.requisicoes().filter(({ requisicao }) => requisicao === 'POST pedido')
  return pedidos.map(({ corpo }) => {
    const pedido = corpo as Datado & { itens: Datado[] }
    return dias([pedido, ...pedido.itens])
  })
}

const PASSADA = 'A data de entrega não pode ser inferior a data atual'
const SALVE = `${PASSADA}<br>Abra o pedido e salve-o novamente para atualizar a data.`
it.each([
  // Here the user has to enter another date.
  [1, {}, PASSADA, PASSADA],
  [2, { 'config.bloqueiaDataEntregaLiberacao': 3 }, SUCESSO, 3],
  [3, {}, SALVE, 3],
  [4, {}, SUCESSO, 13],
  [4, { 'config.diasPrazoEntrega': 0 }, SALVE, 3],
  [5, {}, SALVE, 3],
  [6, {}, SUCESSO, 10],
] satisfies [number, ValoresConfiguracoes, string, string | number][])(
  'after a weekend, in mode %i with %j, an order goes, or does once it has been saved again',
  async (modo, mais, mensagem, esperado) => {
    await comData(modo, mais)
    const id = await vende()
    await daqui(3, async () => {
      expect(await sincroniza()).toContain(mensagem)
      if (mensagem !== SUCESSO) {
        const gravacao = semConexao(async () => (await Pedido.carregar(id)).regravar())
        if (typeof esperado === 'string') return expect(gravacao).rejects.toThrow(esperado)
        await gravacao
        expect(await sincroniza()).toBe(SUCESSO)
      }
      expect(enviadas()).toEqual([[esperado, esperado, 40]])
      expect(await noAparelho(id)).toEqual([esperado, esperado, 40])
    })
  },
)

it.each([
  ['perdeResposta', true, 10, /<br\/>Pedido já sincronizado!<br\/><br\/>Código Pedido: \d+$/],
  ['perdeResposta', false, 10, /Pedido já sincronizado!/],
  ['nada', true, 11, /^Sincronização realizada com sucesso!$/],
] satisfies [Falha['efeito'], boolean, number, RegExp][])(
  'after a first upload that met "%s", with taxes %s, the phone has the date that the company has',
  async (efeito, comTributos, esperado, mensagem) => {
    await comData(4)
    const id = await vende()
    empresa.servidor.controle.falha({ requisicao: 'POST pedido', efeito })
    await sincroniza()
    // The second upload asks for missing taxes, and saves the order with them.
    if (!comTributos) await BaseDados.execute('UPDATE ItemPedido SET Possui_Dados_Tributacao = 0')
    expect(await daqui(1, sincroniza)).toMatch(mensagem)
    expect(await noAparelho(id)).toEqual([esperado, esperado, 40])
    // It is kept also while the order waits to be sent again, and if the company doesn't take it then.
    await daqui(2, () => Pedido.reenviar(id))
    expect(await noAparelho(id)).toEqual([esperado, esperado, 40])
    await daqui(2, sincroniza)
    const reenviado = efeito === 'nada' ? 12 : esperado
    expect(await noAparelho(id)).toEqual([reenviado, reenviado, 40])
  },
)

it("an item's own date stays also on its day, when the order's has passed", async () => {
  await comData(4, { 'config.bloqueiaDataEntregaLiberacao': 3 })
  await vende()
  expect(await daqui(40, sincroniza)).toBe(SUCESSO)
  expect(enviadas()).toEqual([[50, 50, 40]])
})

it('an order sent yesterday can be sent again where the company asks for days of notice', async () => {
  await comData(6)
  const id = await vende()
  await sincroniza()
  await daqui(1, async () => {
    await Pedido.reenviar(id)
    expect(await sincroniza()).toBe(SUCESSO)
  })
  expect(enviadas()).toEqual([
    [10, 10, 40],
    [10, 10, 40],
  ])
})

describe('where the user enters no date, an order sent days ago', () => {
  beforeEach(() => comData(3))

  it('is sent again with a new one, also a day after he asked for it', async () => {
    const id = await vende()
    await sincroniza()
    await daqui(2, () => Pedido.reenviar(id))
    expect(await daqui(3, sincroniza)).toBe(SUCESSO)
    expect(enviadas().at(-1)).toEqual([3, 3, 40])
    expect(await noAparelho(id)).toEqual([3, 3, 40])
  })

  it("keeps its own if the company doesn't take it then", async () => {
    const id = await vende()
    empresa.servidor.controle.falha({ requisicao: 'POST pedido', efeito: 'perdeResposta' })
    await sincroniza()
    await sincroniza()
    await daqui(2, () => Pedido.reenviar(id))
    expect(await daqui(2, sincroniza)).toContain('Pedido já sincronizado!')
    expect(await noAparelho(id)).toEqual([0, 0, 40])
  })
})
