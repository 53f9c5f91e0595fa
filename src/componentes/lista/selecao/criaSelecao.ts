/** The ticks of a check list. Rows that the search hides count like the others. */
import { reactive, ref } from 'vue'
import type { Lista } from '../Lista'

export interface Selecionavel {
  itemSelecionado?: boolean
}

export type Selecao<T extends Selecionavel> = ReturnType<typeof criaSelecao<T>>

export function criaSelecao<T extends Selecionavel>(lista: Pick<Lista<T>, 'linhas'>) {
  /** Whether the next `selecionarItens` ticks every row, or none. */
  const selecionaTodosItens = ref(true)

  function marca(linha: Selecionavel, marcada: boolean): void {
    reactive(linha).itemSelecionado = marcada
  }

  return {
    selecionaTodosItens,
    marca,
    marcados: (): T[] => lista.linhas?.filter(({ itemSelecionado }) => itemSelecionado) ?? [],

    selecionarItens(): void {
      for (const linha of lista.linhas ?? []) marca(linha, selecionaTodosItens.value)
      selecionaTodosItens.value = !selecionaTodosItens.value
    },
  }
}
