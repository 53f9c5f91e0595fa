/** Repeatable chance: the same seed and the same questions give the same answers on every machine. */
export interface Sorteio {
  /** From 0 up to, not including, 1. */
  real(): number
  /** A whole number, both ends included. */
  inteiro(minimo: number, maximo: number): number
  chance(probabilidade: number): boolean
  um<T>(opcoes: readonly T[]): T
  /** The opening entries of a list come up far more often than its end. */
  umDosPrimeiros<T>(opcoes: readonly T[]): T
  alguns<T>(opcoes: readonly T[], quantidade: number): T[]
}

/** Every subject draws from a stream of its own, so that more customers change no product. */
export function criaSorteio(semente: number, assunto: string): Sorteio {
  let estado = semente
  for (const letra of assunto) estado = Math.imul(estado ^ letra.charCodeAt(0), 0x01000193)

  // mulberry32
  const real = () => {
    estado = (estado + 0x6d2b79f5) | 0
    let valor = Math.imul(estado ^ (estado >>> 15), 1 | estado)
    valor = (valor + Math.imul(valor ^ (valor >>> 7), 61 | valor)) ^ valor
    return ((valor ^ (valor >>> 14)) >>> 0) / 4294967296
  }
  const inteiro = (minimo: number, maximo: number) => minimo + Math.floor(real() * (maximo - minimo + 1))
  return {
    real,
    inteiro,
    chance: (probabilidade) => real() < probabilidade,
    um: (opcoes) => opcoes[inteiro(0, opcoes.length - 1)],
    umDosPrimeiros: (opcoes) => opcoes[Math.floor(real() ** 2 * opcoes.length)],
    alguns(opcoes, quantidade) {
      const resto = [...opcoes]
      const tamanho = Math.min(quantidade, resto.length)
      return Array.from({ length: tamanho }, () => resto.splice(inteiro(0, resto.length - 1), 1)[0])
    },
  }
}
