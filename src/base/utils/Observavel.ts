/** A value with subscribers, for services that know nothing of Vue. */
export interface Observavel<T> {
  readonly valor: T
  define(valor: T): void
  /** Calls back at every change; the result ends it. */
  acompanha(aoMudar: (valor: T) => void): () => void
}

export function criaObservavel<T>(inicial: T): Observavel<T> {
  let valor = inicial
  const ouvintes = new Set<(valor: T) => void>()
  return {
    get valor() {
      return valor
    },
    define(novo) {
      valor = novo
      for (const ouvinte of [...ouvintes]) ouvinte(novo)
    },
    acompanha(aoMudar) {
      ouvintes.add(aoMudar)
      return () => void ouvintes.delete(aoMudar)
    },
  }
}
