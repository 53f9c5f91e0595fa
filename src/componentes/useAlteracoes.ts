/** What a changed field sets off (a price read anew, a document checked) ends before its screen or pop-up proceeds. */
import { inject, nextTick } from 'vue'
import { Log } from '@/base/log/Log'
import { edicao } from '@/base/utils/edicao'
import { umaPorVez } from '@/base/utils/umaPorVez'
import { CHAVE_TELA, type ContextoTela } from './useTela'

/** A handler that returns its promise is waited for; so it must not itself wait for its form to be submitted. */
export interface EventosCampo {
  /** The user has settled a value, which the record now holds. */
  onChange?: () => unknown
  onBlur?: () => unknown
}

/** Each dialog has a context of its own: a pop-up doesn't wait for the handler that opened it. */
const emCurso = new WeakMap<ContextoTela, Promise<unknown>>()

/** For fields: the result runs one of their handlers. */
export function useAviso(): (ouvinte?: () => unknown) => void {
  const contexto = inject(CHAVE_TELA, undefined)
  return (ouvinte) => {
    // Vue makes a list of the handlers that a page gives twice.
    const trabalhos = [ouvinte ?? []].flat().map(async (executa) => executa())
    const fim = Promise.all(trabalhos.map((trabalho) => trabalho.catch(Log.error)))
    if (contexto)
      emCurso.set(
        contexto,
        Promise.all([emCurso.get(contexto), fim]).then(() => {}),
      )
  }
}

/** The result runs `acao` once all values are final and worked on. Further taps are ignored until it has ended. */
export function useProsseguir(acao: () => unknown): () => Promise<void> {
  const contexto = inject(CHAVE_TELA, undefined)
  return umaPorVez(async () => {
    edicao.conclui()
    await (contexto && emCurso.get(contexto))
    await nextTick()
    if (contexto?.ativa.value !== false) await acao()
  })
}
