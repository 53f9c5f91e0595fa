/** The text of a field while the user types, kept apart from the value that it stands for. */
import { computed, type Ref, ref, watch } from 'vue'

export interface Escrita<T> {
  /** The value as the field shows it. */
  mostra(valor: T | undefined): string
  /** The value that a text stands for; undefined for a text that is refused. */
  le(texto: string): T | undefined
  /** The value as a read-only field shows it, where that differs from `mostra`. */
  mostraFixo?(valor: T | undefined): string
  /** Takes out what the field doesn't accept. */
  limpa?(texto: string): string
  /** The text as it stays once the user has left the field. */
  conclui?(texto: string): string
  /** Whether the input came from a picker: its value is then final without the field being left. */
  escolhido?(campo: HTMLInputElement): boolean
  /** Whether to empty the field on focus, as the user would only have to delete this value first. */
  apagaAoEntrar?(valor: T | undefined): boolean
}

/** Only typed text is written to `valor`: showing a value rounded never changes it. */
export function useDigitacao<T>(valor: Ref<T | undefined>, escrita: Escrita<T>) {
  /** Undefined while the field shows its value. */
  const digitado = ref<string>()
  let mudou = false
  let escrito: T | undefined
  /** The value before the typing began. A refused text restores it: else a refused 150 would leave 15. */
  let anterior: T | undefined
  /** The value and text before the first key; dropped once the user deletes any of that text. */
  let intacto: { valor: T | undefined; texto: string } | undefined

  function escreve(texto: string) {
    escrito = escrita.le(texto)
    valor.value = escrito
  }

  /** A refused text restores `anterior`, but stays in the field for the user to correct. True when it is accepted. */
  function concluiTexto(final: string): boolean {
    const lido = escrita.le(final)
    const isAceito = lido !== undefined
    escrito = isAceito ? lido : anterior
    valor.value = escrito
    digitado.value = escrita.mostra(lido) ? undefined : final
    return isAceito
  }

  // A value that comes from elsewhere takes the place of a text that the field could not accept.
  watch(valor, (novo) => {
    // Our own write coming back, perhaps as the 0 or empty text that a screen keeps for "no value".
    const eco = Object.is(novo, escrito) || (mudou && !novo && !escrito)
    if (eco) return
    digitado.value = undefined
    anterior = novo
  })

  const texto = computed(() => digitado.value ?? escrita.mostra(valor.value))

  return {
    texto,

    entra() {
      if (escrita.apagaAoEntrar?.(valor.value)) digitado.value ??= ''
    },

    digita(evento: Event) {
      const campo = evento.target as HTMLInputElement
      const limpo = escrita.limpa?.(campo.value) ?? campo.value
      if (limpo !== campo.value) {
        const antes = campo.value.slice(0, campo.selectionStart ?? undefined)
        const posicao = escrita.limpa?.(antes).length ?? null
        campo.value = limpo
        campo.setSelectionRange(posicao, posicao)
      }
      // Some keyboards fire an input event without changing the text.
      if (limpo === texto.value) return
      if (!mudou) anterior = valor.value
      if (!mudou && digitado.value === undefined) intacto = { valor: valor.value, texto: texto.value }
      if (limpo.length < (intacto?.texto.length ?? 0)) intacto = undefined
      mudou = limpo !== intacto?.texto
      digitado.value = mudou ? limpo : undefined
      if (mudou) escreve(limpo)
      // A key was typed and deleted again: restore the exact value, not the rounded one that the text shows.
      else valor.value = intacto?.valor
    },

    /**
     * On leaving the field; true when the user typed a value, which is final now. `isIlegivel`: the input holds a text
     * that it doesn't report, such as half a date.
     */
    sai(isIlegivel = false): boolean {
      const ultimo = digitado.value
      const havia = mudou
      // No event fires when half a date is deleted, so `mudou` stays set until the date is whole or gone.
      mudou = havia && isIlegivel
      intacto = undefined
      if (havia && isIlegivel) return concluiTexto('')
      if (havia && ultimo) return concluiTexto(escrita.conclui?.(ultimo) ?? ultimo)
      if (havia && ultimo === '') escreve('')
      if (!ultimo) digitado.value = undefined
      return havia
    },
  }
}
