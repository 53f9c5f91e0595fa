/** The text of a field while the user types, kept apart from the value that it stands for. */
import { computed, type Ref, ref, watch } from 'vue'

export interface Escrita<T> {
  /** The value as the field shows it. */
  mostra(valor: T | undefined): string
  /** The value that a text stands for. */
  le(texto: string): T | undefined
  /** The value in a field that can't be changed, where it differs. */
  mostraFixo?(valor: T | undefined): string
  /** Takes out what the field doesn't accept. */
  limpa?(texto: string): string
  /** The text as it stays once the user has left the field. */
  conclui?(texto: string): string
  /** A value that the user would only have to delete first. */
  apagaAoEntrar?(valor: T | undefined): boolean
}

/** Showing a value never writes it, however it is rounded: only what the user types goes back. */
export function useDigitacao<T>(valor: Ref<T | undefined>, escrita: Escrita<T>) {
  /** Undefined while the field shows its value. */
  const digitado = ref<string>()
  let mudou = false
  let escrito: T | undefined

  function escreve(texto: string) {
    escrito = escrita.le(texto)
    valor.value = escrito
  }

  // A value that comes from elsewhere takes the place of a text that the field could not accept.
  watch(valor, (novo) => {
    if (!Object.is(novo, escrito)) digitado.value = undefined
  })

  const texto = computed(() => digitado.value ?? escrita.mostra(valor.value))

  return {
    texto,

    entra() {
      if (escrita.apagaAoEntrar?.(valor.value)) digitado.value = ''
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
      // Keyboards also report texts that they have left as they were.
      if (limpo === texto.value) return
      mudou = true
      digitado.value = limpo
      escreve(limpo)
    },

    /** True when the user had typed: the value is final now. */
    sai(): boolean {
      const ultimo = digitado.value ?? ''
      const havia = mudou
      mudou = false
      if (havia && ultimo) {
        const final = escrita.conclui?.(ultimo) ?? ultimo
        escreve(final)
        // A text without a value stays in sight until it is corrected.
        digitado.value = escrita.mostra(escrito) ? undefined : final
      } else if (!ultimo) digitado.value = undefined
      return havia
    },
  }
}
