/** The camera as a reader of barcodes. */
export interface Leitor {
  /** Reads one code; undefined when the user leaves without one. */
  le(instrucao?: string): Promise<string | undefined>
  /** Reads code after code until the user leaves; each is dealt with before the next one is read. */
  leVarios(instrucao: string, aoLer: (codigo: string) => Promise<void>): Promise<void>
}

export const leitor: Leitor = {
  async le() {
    throw new Error('leitor indisponível neste aparelho')
  },
  async leVarios() {},
}
