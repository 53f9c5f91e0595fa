import { abreNovoPedido, abrePedido, type PedidoAberto } from '@testes/ferramentas/capa'
import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { semConexao } from '@testes/ferramentas/envios'
import { gravaPedido, iniciaVendas, novoPedido } from '@testes/ferramentas/pedidos'
import { aguardaDialogo } from '@testes/ferramentas/popups'
import { afterAll, afterEach, beforeAll, describe, expect, it, onTestFinished, vi } from 'vitest'
import { effectScope } from 'vue'
import { navegacao } from '@/base/navegacao/navegacao'
import type { DadosItem } from '@/modulos/pedido/ItemPedido'
import type { ObjetoItem } from '@/modulos/pedido/ObjetoItem'
import type { ObjetoPedido } from '@/modulos/pedido/ObjetoPedido'
import { Pedido } from '@/modulos/pedido/Pedido'
import { Calculador } from '@/modulos/pedido/tributacao/Calculador'
import { http } from '@/plataforma/http'
import { trocaPorta } from '@/plataforma/porta'

const CALCULAR = 'POST tributacao/item/calcular'
const BOLSAS = { idProduto: 13, quantidade: 30 }
const ITENS = [{ idProduto: 2 }, BOLSAS]

let empresa: Awaited<ReturnType<typeof iniciaVendas>>
beforeAll(async () => {
  empresa = await iniciaVendas()
})
afterEach(() => {
  empresa.servidor.controle.semFalhas()
  empresa.servidor.controle.esqueceRequisicoes()
})
afterAll(() => empresa.fecha())

const calculos = () => empresa.servidor.controle.requisicoes().filter(({ requisicao }) => requisicao === CALCULAR)
const aguardaTributos = (pedido: ObjetoPedido) =>
  expect.poll(() => pedido.possuiDadosTributacao, { interval: 5, timeout: 5000 }).toBe(true)
const demora = (vezes: number) =>
  empresa.servidor.controle.falha({ requisicao: CALCULAR, efeito: 'demora', espera: 200, vezes })

/** The items whose requests were begun: a request that is not made can't be waited for at the server. */
function observaPerguntas() {
  const perguntas = vi.spyOn(Calculador, 'inicializaItem')
  onTestFinished(() => perguntas.mockRestore())
  return perguntas
}

async function totalTributado(itens: DadosItem[]) {
  const pedido = await novoPedido(itens)
  await pedido.calculaTributacao()
  return pedido.valorTotal
}

it('asks again, on return to the header, for the item that has lost its taxes and for no other', async () => {
  const { pedido, capa } = await abreNovoPedido(ITENS)
  await aguardaTributos(pedido)
  Object.assign(pedido.itens[1] as ObjetoItem, { quantidade: 31 })
  await capa.entra()
  expect(pedido.possuiDadosTributacao).toBe(false)
  await aguardaTributos(pedido)
  expect(calculos()).toHaveLength(3)
  expect(pedido.valorTotal).toBe(await totalTributado([{ idProduto: 2 }, { ...BOLSAS, quantidade: 31 }]))
})

it('asks once for items whose requests are under way or wait for their turn', async () => {
  const perguntas = observaPerguntas()
  demora(6)
  const { pedido, capa } = await abreNovoPedido(Array(10).fill(BOLSAS))
  await capa.entra()
  await aguardaTributos(pedido)
  expect([perguntas.mock.calls.length, calculos().length]).toEqual([10, 10])
})

it("doesn't count on a request for figures that have changed since", async () => {
  demora(1)
  const { pedido, capa } = await abreNovoPedido([BOLSAS])
  await expect.poll(calculos, { interval: 5 }).toHaveLength(1)
  Object.assign(pedido.itens[0] as ObjetoItem, { quantidade: 31 })
  await capa.entra()
  await aguardaTributos(pedido)
})

it('asks again for the items that were left when the server gave no answer', async () => {
  const { pedido, capa } = await semConexao(() => abreNovoPedido(Array(10).fill(BOLSAS)))
  empresa.servidor.controle.falha({ efeito: 'nada', vezes: 10 })
  await expect(pedido.calculaTributacao()).rejects.toThrow()
  empresa.servidor.controle.semFalhas()
  await capa.entra()
  await aguardaTributos(pedido)
})

describe('an order whose requests are under way', () => {
  /** Ten items, more than are asked for at a time; no request gets through before `libera`. */
  async function abreComRequisicoesRetidas() {
    const { envia } = http
    let solta = () => {}
    const soltas = new Promise<void>((resolve) => {
      solta = resolve
    })
    onTestFinished(trocaPorta(http, { envia: (requisicao) => soltas.then(() => envia(requisicao)) }))
    onTestFinished(solta)
    const escopo = effectScope()
    const aberto = await (escopo.run(() => abreNovoPedido(Array(10).fill(BOLSAS))) as Promise<PedidoAberto>)
    /** Ends once another order, of one item, has had its turn behind them. */
    async function libera() {
      solta()
      await totalTributado([BOLSAS])
    }
    return { ...aberto, escopo, libera }
  }

  /** No further item is begun, and those under way make no second request: only the other order is heard. */
  async function confereQueParou(libera: () => Promise<void>) {
    const perguntas = observaPerguntas()
    await libera()
    expect([perguntas.mock.calls.length, calculos().length]).toEqual([1, 1])
  }

  it('asks for no more once it has been left', async () => {
    const { escopo, libera } = await abreComRequisicoesRetidas()
    escopo.stop()
    await confereQueParou(libera)
  })

  it('asks for no more once it is saved, while the visit is still being offered', async () => {
    // Loaded beforehand, or a busy machine would outlast the wait for its dialog.
    await import('@/telas/atividade/AtividadeAceitacao')
    const { salva, libera } = await abreComRequisicoesRetidas()
    const gravacao = salva()
    ;(await aguardaDialogo('Confirmação')).fecha(true)
    const visita = await aguardaDialogo('Atividade')
    await confereQueParou(libera).finally(() => visita.fecha(false))
    await gravacao
  })

  it('asks again on the header where the save has ended under another screen', async () => {
    const { pedido, capa, salva, libera } = await abreComRequisicoesRetidas()
    onTestFinished(respondeDialogos('Sim').desfaz)
    const gravacao = salva()
    navegacao.vai('home-menu-lateral.pedido-manutencao.item')
    await gravacao
    await libera()
    navegacao.volta()
    await capa.entra()
    await aguardaTributos(pedido)
  })
})

it('asks for a stored order that is opened to be changed, not to be consulted, and stores nothing', async () => {
  const idPedido = await semConexao(() => gravaPedido(ITENS))
  const perguntas = observaPerguntas()
  await abrePedido({ action: 'consultar', idPedido })
  expect(perguntas).not.toHaveBeenCalled()
  await aguardaTributos((await abrePedido({ action: 'alterar', idPedido })).pedido)
  expect((await Pedido.carregar(idPedido)).possuiDadosTributacao).toBe(false)
})

it('asks after the prices of a changed promotion were reloaded', async () => {
  const emPromocao = { idProduto: 16, quantidade: 20 }
  const anterior = await novoPedido([{ ...emPromocao, valorUnitarioPadrao: 200 }])
  await anterior.calculaTributacao()
  await anterior.gravar()
  onTestFinished(respondeDialogos('Sim').desfaz)
  const { pedido } = await abrePedido({ action: 'alterar', idPedido: anterior.idGravado })
  await aguardaTributos(pedido)
  expect(pedido.valorTotal).toBe(await totalTributado([emPromocao]))
})
