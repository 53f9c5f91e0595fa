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
  /** The input came from a picker: its value is final without the field being left. */
  escolhido?(campo: HTMLInputElement): boolean
  /** A value that the user would only have to delete first. */
  apagaAoEntrar?(valor: T | undefined): boolean
}

/** Showing a value never writes it, however it is rounded: only what the user types goes back. */
export function useDigitacao<T>(valor: Ref<T | undefined>, escrita: Escrita<T>) {
  /** Undefined while the field shows its value. */
  const digitado = ref<string>()
  let mudou = false
  let escrito: T | undefined
  /** What the field held before the first key, as long as the user has taken nothing of it away. */
  let intacto: { valor: T | undefined; texto: string } | undefined

  function escreve(texto: string) {
    escrito = escrita.le(texto)
    valor.value = escrito
  }

  // A value that comes from elsewhere takes the place of a text that the field could not accept.
  watch(valor, (novo) => {
    // A screen may keep 0 or an empty text for "no value": that is no reason to write into what is being typed.
    const eco = Object.is(novo, escrito) || (mudou && !novo && !escrito)
    if (!eco) digitado.value = undefined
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
      if (!mudou && digitado.value === undefined) intacto = { valor: valor.value, texto: texto.value }
      if (limpo.length < (intacto?.texto.length ?? 0)) intacto = undefined
      mudou = limpo !== intacto?.texto
      digitado.value = mudou ? limpo : undefined
      if (mudou) escreve(limpo)
      // A slip that was taken back: the rounded text must not become the value.
      else valor.value = intacto?.valor
    },

    /** True when the user had typed: the value is final now. */
    sai(): boolean {
      const ultimo = digitado.value ?? ''
      const havia = mudou
      mudou = false
      intacto = undefined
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
