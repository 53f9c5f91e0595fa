/** The text of a field while the user types, kept apart from the value that it stands for. */
import { computed, type Ref, ref, watch } from 'vue'

export interface Escrita<T> {
  /** The value as the field shows it. */
  mostra(valor: T | undefined): string
  /** The value that a text stands for; undefined for a text that is refused. */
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
  /** The value to which a refused text returns. Not that of its last accepted keys: 150 would leave 15. */
  let anterior: T | undefined
  /** What the field held before the first key, as long as the user has taken nothing of it away. */
  let intacto: { valor: T | undefined; texto: string } | undefined

  function escreve(texto: string) {
    escrito = escrita.le(texto)
    valor.value = escrito
  }

  /** A text without a value stays in sight until it is corrected, and a refused one changes nothing meanwhile. */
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
    // A screen may keep 0 or an empty text for "no value": that is no reason to write into what is being typed.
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
      // Keyboards also report texts that they have left as they were.
      if (limpo === texto.value) return
      if (!mudou) anterior = valor.value
      if (!mudou && digitado.value === undefined) intacto = { valor: valor.value, texto: texto.value }
      if (limpo.length < (intacto?.texto.length ?? 0)) intacto = undefined
      mudou = limpo !== intacto?.texto
      digitado.value = mudou ? limpo : undefined
      if (mudou) escreve(limpo)
      // A slip that was taken back: the rounded text must not become the value.
      else valor.value = intacto?.valor
    },

    /** True when the user had typed a value: it is final now. `isIlegivel` tells of a text that the input keeps to itself. */
    sai(isIlegivel = false): boolean {
      const ultimo = digitado.value
      const havia = mudou
      // Deleting the rest of half a date is reported by no event: it counts as being typed until it is whole or gone.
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
