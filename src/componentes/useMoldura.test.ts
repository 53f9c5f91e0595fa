/*
 * Moves between screens and, at several stops, asks for the shared order as a page would, with no
 * page drawn. `abertos` gains an id when an order is made and loses it when its scope stops, which
 * shows both sharing and disposal.
 */
import { navegacaoLivre as navegacao } from '@testes/ferramentas/navegacao'
import { expect, it } from 'vitest'
import { computed, createApp, onScopeDispose } from 'vue'
import type { Tela } from '@/base/navegacao/navegacao'
import { useMoldura } from './useMoldura'
import { CHAVE_TELA } from './useTela'

const PEDIDO = 'home-menu-lateral.pedido-manutencao'
const abertos: unknown[] = []

/** What the page of the screen now shown gets from its frame. */
function pedidoDaTela() {
  const tela = navegacao.atual as Tela
  const contexto = { tela: computed(() => tela), ativa: computed(() => true), emRepouso: async () => {} }
  return createApp({})
    .provide(CHAVE_TELA, contexto)
    .runWithContext(() =>
      useMoldura(PEDIDO, ({ idPedido }) => {
        abertos.push(idPedido)
        onScopeDispose(() => abertos.splice(abertos.indexOf(idPedido), 1))
        return { idPedido }
      }),
    )
}

it('keeps an order for all its screens until the last of them is gone, and never for another order', () => {
  navegacao.registra({
    inicio: { raiz: true },
    cliente: {},
    [PEDIDO]: { parametros: { idPedido: undefined } },
    capa: { moldura: PEDIDO },
    itens: { moldura: PEDIDO },
  })
  navegacao.vai('inicio')
  navegacao.vai('capa', { idPedido: 7 })
  const pedido = pedidoDaTela()
  navegacao.vai('itens')
  // `toBe` compares identity: an order made anew for the second screen would be equal, yet fail
  // here.
  expect(pedidoDaTela()).toBe(pedido)
  // This screen has no frame, but those of order 7 stay behind it, so going back must find the
  // same object.
  navegacao.vai('cliente')
  navegacao.volta()
  expect(pedidoDaTela()).toBe(pedido)
  navegacao.vai('inicio')
  expect(abertos).toEqual([])
  navegacao.vai('capa', { idPedido: 8 })
  expect(pedidoDaTela()).toEqual({ idPedido: 8 })
  expect(abertos).toEqual([8])
})
