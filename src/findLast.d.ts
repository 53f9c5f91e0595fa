/** Of what ES2023 adds to arrays, the oldest web views (Chrome 102, iOS 16) have these two. */
interface ReadonlyArray<T> {
  findLast(aceita: (valor: T, indice: number) => unknown): T | undefined
  findLastIndex(aceita: (valor: T, indice: number) => unknown): number
}

interface Array<T> extends Pick<ReadonlyArray<T>, 'findLast' | 'findLastIndex'> {}
