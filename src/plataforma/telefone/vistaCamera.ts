/** Decides from the camera's frames which code the user means, and when the camera has failed. Times in milliseconds. */

/** A code counts again only after it was out of the camera's sight for this long. */
const FORA_DE_VISTA = 1_000
/** A code that a few frames miss is still where it was: its neighbour doesn't take its place. */
const PISCADA = 300
/** Single frames fail now and then; this many in a row are a camera that doesn't work. */
const FALHAS_SEGUIDAS = 20

export interface CodigoVisto {
  codigo: string
  /** From the middle of the screen, in any unit. */
  distancia: number
}

export function criaVistaCamera() {
  const vistos = new Map<string, { distancia: number; quando: number; lido?: boolean }>()
  const falhas = { seguidas: 0, quando: 0 }

  return {
    registra(quadro: CodigoVisto[], agora: number): void {
      falhas.seguidas = 0
      for (const [codigo, { quando }] of vistos) if (agora - quando >= FORA_DE_VISTA) vistos.delete(codigo)
      for (const { codigo, distancia } of quadro)
        vistos.set(codigo, { ...vistos.get(codigo), distancia, quando: agora })
    },

    /** The code nearest the middle, unless it was taken before. */
    toma(agora: number): string | undefined {
      const [central] = [...vistos]
        .filter(([, { quando }]) => agora - quando < PISCADA)
        .sort(([, a], [, b]) => a.distancia - b.distancia)
      if (!central || central[1].lido) return undefined
      central[1].lido = true
      return central[0]
    },

    /** After a reading was dealt with: looking away meanwhile, to answer a message, doesn't make its code a new one. */
    retoma(codigo: string, agora: number): void {
      vistos.set(codigo, { distancia: vistos.get(codigo)?.distancia ?? 0, quando: agora, lido: true })
    },

    /** Counts a frame that failed; true when the camera is to be given up. A good frame without a code goes untold. */
    desiste(agora: number): boolean {
      falhas.seguidas = agora - falhas.quando < FORA_DE_VISTA ? falhas.seguidas + 1 : 1
      falhas.quando = agora
      return falhas.seguidas >= FALHAS_SEGUIDAS
    },
  }
}
