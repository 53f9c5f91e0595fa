import { abreDadosEmpresa } from '@testes/ferramentas/dadosEmpresa'
import { falhaNaInstrucao } from '@testes/ferramentas/instrucoes'
import { defineTabela } from '@testes/ferramentas/tabelas'
import { beforeAll, beforeEach, expect, it } from 'vitest'
import { Loading } from '@/base/mensagem/Loading'
import { navegacao } from '@/base/navegacao/navegacao'
import { BaseDados } from '@/dados/db/BaseDados'
import { type PedidoDireto, PedidosDiretos } from '@/modulos/pedido/PedidosDiretos'
import { estadosPedido } from '../estados'
import { PedidoPedidosDiretosAgrupadorController } from './PedidoPedidosDiretosAgrupadorController'

const LISTA = 'home-menu-lateral.pedido-pedidos-diretos-agrupador'

beforeAll(() => {
  navegacao.registra(estadosPedido)
  return abreDadosEmpresa()
})
beforeEach(async () => {
  const linhas: [number, string, number][] = [
    [10, 'A', 0],
    [10, 'A', 0],
    [10, 'B', 0],
    [20, 'A', 0],
    [30, 'A', 1],
  ]
  await defineTabela(
    'ViewPedidosDiretos',
    linhas.map(([pedidoDravik, origem, lido], i) => ({
      pedidoDravik,
      origem,
      lido,
      tipoPedido: 'V',
      sequencia: i + 1,
    })),
  )
  navegacao.vai(LISTA, {}, { novaHistoria: true })
})

async function abre(action?: 'notificacao') {
  const tela = PedidoPedidosDiretosAgrupadorController(action)
  await tela.lista.carrega()
  const { visiveis } = tela.lista
  return { ...tela, numeros: visiveis.map(({ pedidoDravik }) => pedidoDravik), primeiro: visiveis[0] as PedidoDireto }
}
const lidos = async () =>
  (await BaseDados.consulta('SELECT Lido FROM ViewPedidosDiretos ORDER BY Sequencia')).linhas.flat()

it('lists each order once, and opens its items without marking it', async () => {
  const tela = await abre()
  expect(tela.numeros).toEqual([10, 20, 30])
  await tela.navegaItensPedido(tela.primeiro)
  expect(navegacao.atual?.parametros).toEqual({ pedido: 10 })
  expect(await PedidosDiretos.buscaItens(10)).toHaveLength(3)
  expect(await lidos()).toEqual([0, 0, 0, 0, 1])
})

it('as a notification lists the unread ones; a tap marks the lines of that origin, and the last tap counts', async () => {
  const tela = await abre('notificacao')
  expect(tela.numeros).toEqual([10, 20])
  await tela.atualizaPedido(tela.primeiro)
  expect(await lidos()).toEqual([1, 1, 0, 0, 1])
  await Promise.all([1, 2, 3].map(() => tela.atualizaPedido(tela.primeiro)))
  expect([tela.primeiro.lido, await lidos()]).toEqual([false, [0, 0, 0, 0, 1]])
})

it('opens an unread order only once it is marked', async () => {
  const tela = await abre('notificacao')
  await falhaNaInstrucao(1, () => tela.navegaItensPedido(tela.primeiro), /^UPDATE/)
  expect([navegacao.atual?.estado, tela.primeiro.lido]).toEqual([LISTA, false])
  await tela.navegaItensPedido(tela.primeiro)
  expect([navegacao.atual?.parametros, await lidos()]).toEqual([{ pedido: 10 }, [1, 1, 0, 0, 1]])
})

it('marks all as read, or none', async () => {
  const tela = await abre('notificacao')
  const marcas = () => tela.lista.visiveis.map(({ lido }) => lido)
  await falhaNaInstrucao(1, tela.atualizaPedidoTodos, /^UPDATE/)
  expect([marcas(), Loading.visivel]).toEqual([[false, false], false])
  await tela.atualizaPedidoTodos()
  expect(marcas()).toEqual([true, true])
  expect((await abre('notificacao')).numeros).toEqual([])
})
