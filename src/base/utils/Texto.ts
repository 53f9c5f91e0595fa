/** Text helpers: zero-fill, line breaks between text and markup, Base64 into bytes. */
export const Texto = {
  /** An empty input comes back as it is, unfilled: the number 0 too. */
  zerosEsquerda<T>(input: T, tamanho?: number): T | string {
    return tamanho && input ? String(input).padStart(tamanho, '0') : input
  },

  /** The server writes line breaks as "þ". */
  convertQuebraLinhaToHtml<T>(input: T): T | string {
    return typeof input === 'string' ? input.replace(/[þ\n]/g, '<br>') : input
  },

  convertQuebraLinhaToText<T>(input: T): T | string {
    return typeof input === 'string' ? input.replace(/<br.*?>/g, '\n') : input
  },

  removeTagsHtml<T>(input: T): T | string {
    return typeof input === 'string' ? input.replace(/<[^>]+>/g, '') : input
  },

  /** Throws on a text that isn't Base64. */
  base64paraBlob(dadosBase64: string, contentType = '', sliceSize = 512): Blob {
    const caracteres = atob(dadosBase64)
    const blocos: Uint8Array<ArrayBuffer>[] = []
    for (let inicio = 0; inicio < caracteres.length; inicio += sliceSize) {
      blocos.push(Uint8Array.from(caracteres.slice(inicio, inicio + sliceSize), (letra) => letra.charCodeAt(0)))
    }
    return new Blob(blocos, { type: contentType })
  },
}

/** Writes the replacement over the characters from `indice` on; an index outside the text changes nothing. */
export function replaceAt(texto: string, indice: number, troca: string): string {
  if (indice < 0 || indice >= texto.length) return texto
  return texto.slice(0, indice) + troca + texto.slice(indice + troca.length)
}
