export const Formatador = {
  /** Pads a text on the left with the character, up to the length. */
  setCharFrente(caractere: string, texto: string, tamanho: number): string {
    return texto.padStart(tamanho, caractere)
  },
}
