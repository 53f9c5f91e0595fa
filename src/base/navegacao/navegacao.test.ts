/*
 * Checks which screens the history holds after moves forwards, backwards and to a root, and which
 * of them keep their identity. The tests share one history, cut back to the home screen before
 * each of them. Comparing ids tells a kept screen from one built anew, since a new screen takes
 * its id from a running counter.
 */
import { navegacaoLivre as navegacao } from '@testes/ferramentas/navegacao'
import { beforeEach, describe, expect, it } from 'vitest'
import { HistoryBack } from './HistoryBack'
import type { NomeEstado, Tela } from './navegacao'

const nomes = () => navegacao.historia.telas.map((tela) => tela.estado)

beforeEach(() => {
  // Entries are replaced by name, so `detalhe: {}` also removes the `voltar` that a test has
  // registered. `idPedido` is listed although it has no value: a frame recognises its own
  // parameters by these keys.
  navegacao.registra({
    inicio: { raiz: true },
    lista: { entidade: 'Produto', parametros: { filtro: undefined } },
    detalhe: {},
    pedido: { parametros: { idPedido: undefined } },
    capa: { moldura: 'pedido' },
    item: { moldura: 'pedido' },
  })
  // Entering a root cuts the history down to that screen, whatever the test before has left.
  navegacao.vai('inicio')
  navegacao.limpaMantidas()
})

describe('history of screens', () => {
  it('keeps a screen left forwards and drops one left backwards', () => {
    navegacao.vai('lista')
    const lista = navegacao.atual?.id
    navegacao.vai('detalhe')
    const detalhe = navegacao.atual?.id
    navegacao.volta()
    expect(navegacao.atual?.id).toBe(lista)
    navegacao.vai('detalhe')
    expect(navegacao.atual?.id).not.toBe(detalhe)
  })

  it('tells a screen that is in front again from one on which the user has stayed', () => {
    navegacao.vai('lista')
    const vigias = [navegacao.vigiaTela(), navegacao.vigiaPermanencia()]
    const respostas = () => vigias.map((vigia) => vigia())
    expect(respostas()).toEqual([true, true])
    navegacao.vai('detalhe')
    expect(respostas()).toEqual([false, false])
    // Going back puts a new object with the old id in front, so the watch on the id holds again
    // and the one on the object doesn't.
    navegacao.volta()
    expect(respostas()).toEqual([true, false])
    navegacao.volta()
    navegacao.vai('lista')
    expect(respostas()).toEqual([false, false])
  })

  it('forgets what lay before the screen shown, an open frame too, but keeps the root as it was', () => {
    const inicio = navegacao.atual?.id
    navegacao.vai('capa')
    navegacao.vai('lista')
    navegacao.limpaHistoria()
    expect(nomes()).toEqual(['lista'])
    navegacao.vai('inicio')
    expect(navegacao.atual?.id).toBe(inicio)
  })

  it('goes back when the state asked for is the one before, with the same parameters only', () => {
    const filtro = {}
    navegacao.vai('lista', { filtro })
    navegacao.vai('detalhe')
    navegacao.vai('lista', { filtro })
    expect(nomes()).toEqual(['inicio', 'lista'])
    navegacao.vai('detalhe')
    // Parameters are compared by identity, so a second empty object counts as another filter and
    // opens a new screen.
    navegacao.vai('lista', { filtro: {} })
    expect(nomes()).toEqual(['inicio', 'lista', 'detalhe', 'lista'])
  })

  it('returns to the newer of two views of a state in one step', () => {
    navegacao.vai('lista', { filtro: 1 })
    navegacao.vai('lista', { filtro: 2 })
    navegacao.vai('detalhe')
    navegacao.vai('capa')
    // Of five screens the last earlier `lista` is at index 2, which makes 5 - 1 - 2 = 2 steps
    // back.
    HistoryBack.goBack('lista' as NomeEstado)
    expect(navegacao.atual?.parametros.filtro).toBe(2)
    HistoryBack.goBack('item' as NomeEstado)
    expect(navegacao.atual?.parametros.filtro).toBe(2)
  })

  it('keeps the home screen while a menu entry starts a history of its own', () => {
    const inicio = navegacao.atual?.id
    navegacao.vai('detalhe', {}, { novaHistoria: true })
    expect(nomes()).toEqual(['detalhe'])
    navegacao.vai('inicio')
    expect([nomes(), navegacao.atual?.id]).toEqual([['inicio'], inicio])
  })

  it('builds a dropped screen anew when the user returns to it', () => {
    const inicio = navegacao.atual?.id
    navegacao.vai('lista')
    // The home screen keeps its place but loses its page, so the return gives it a new id.
    navegacao.limpaMantidas()
    navegacao.volta()
    expect(navegacao.atual?.estado).toBe('inicio')
    expect(navegacao.atual?.id).not.toBe(inicio)
  })

  it('shares a frame among its screens, also over a screen opened on top, and gives another record its own', () => {
    navegacao.vai('capa', { idPedido: 1 })
    const moldura = navegacao.atual?.moldura
    navegacao.vai('detalhe')
    // Without an `idPedido` the search runs back past `detalhe`, which has no frame, to the one
    // that `capa` opened.
    navegacao.vai('item')
    expect(navegacao.atual?.moldura).toBe(moldura)
    navegacao.vai('capa', { idPedido: 2 })
    expect(navegacao.atual?.moldura).not.toBe(moldura)
    expect(navegacao.atual?.moldura?.parametros).toEqual({ idPedido: 2 })
  })

  it("asks screen, then state, for the back button's meaning, and names the layouts of the screen shown", () => {
    let respostas = 0
    navegacao.registra({ detalhe: { voltar: () => respostas++ } })
    navegacao.vai('lista')
    expect(navegacao.entidade).toBe('Produto')
    navegacao.vai('detalhe')
    navegacao.botaoVoltar()
    expect([respostas, navegacao.atual?.estado, navegacao.entidade]).toEqual([1, 'detalhe', ''])

    // The screen's own answer comes before the state's, so the count stays at 1.
    const para = navegacao.respondeVoltar(navegacao.atual as Tela, () => navegacao.vai('inicio'))
    navegacao.botaoVoltar()
    expect([respostas, nomes()]).toEqual([1, ['inicio']])
    para()
  })
})
