/** The one state that the product browser's controllers work on. */
import { mostraFalha } from '@/base/mensagem/mostraFalha'
import { umaPorVez } from '@/base/utils/umaPorVez'
import type { Contexto } from '@/modulos/pedido/produtos/configuracoesBrowser'
import { criaFichas, type Fichas } from '@/modulos/pedido/produtos/Fichas'
import type { Ficha } from '@/modulos/pedido/produtos/leFichas'
import type { VendasRepetidas } from '@/modulos/pedido/produtos/precoInicial'
import { criaSelecao } from '@/modulos/pedido/produtos/Selecao'

export type EstadoBrowser = ReturnType<typeof criaEstadoBrowser>

export function criaEstadoBrowser(contexto: Contexto, vendas: VendasRepetidas, isEmFrente: () => boolean) {
  // A product that repeats a past sale is chosen as soon as it is read: no row shows a quantity that doesn't count.
  const fichas: Fichas = criaFichas(contexto, vendas, (lidas) => selecao.preseleciona(lidas))
  const selecao = criaSelecao(contexto, fichas)
  const toques = new Set<Promise<unknown>>()

  /** Wraps `acao` as a handler that takes a product id. A tap before the product's `Ficha` is read waits for it. */
  function comFicha(acao: (ficha: Ficha) => unknown) {
    return async (idProduto: number): Promise<void> => {
      const lida = fichas.get(idProduto)
      const toque = lida ? undefined : fichas.busca(idProduto)
      try {
        if (toque) toques.add(toque)
        await acao(lida ?? ((await toque) as Ficha))
      } catch (erro) {
        await mostraFalha(erro)
      } finally {
        if (toque) toques.delete(toque)
      }
    }
  }

  /** Returns a function that opens one window at a time, once all pending prices have arrived. */
  function criaJanelas() {
    return umaPorVez(async (abre: () => Promise<unknown>) => {
      await selecao.aguardaPrecos()
      if (isEmFrente()) await abre()
    })
  }
  const abreJanela = criaJanelas()

  return {
    ...contexto,
    fichas,
    selecao,
    /**
     * The ids of the past sales' products. All must be read before the inclusion, since reading is what selects them.
     */
    repetidos: [] as number[],
    isEmFrente,
    comFicha,
    criaJanelas,
    /** As `comFicha`, for a control that opens a window. */
    comJanela: (abre: (ficha: Ficha) => Promise<unknown>) => comFicha((ficha) => abreJanela(() => abre(ficha))),
    /** Settles when the taps that were waiting for a `Ficha` have been applied. */
    aguardaToques: () => Promise.allSettled([...toques]),
  }
}
