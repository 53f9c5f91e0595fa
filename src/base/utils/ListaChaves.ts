/** Entries with unique keys in the order in which the keys first came: what `ArraySet` and `SumMap` share. */
export interface Entrada<K, V> {
  key: K
  value: V
}

export class ListaChaves<K, V> {
  protected entradas: Entrada<K, V>[] = []
  protected porChave = new Map<K, Entrada<K, V>>()

  protected acrescenta(key: K, value: V): void {
    const entrada = { key, value }
    this.entradas.push(entrada)
    this.porChave.set(key, entrada)
  }

  has(key: K): boolean {
    return this.porChave.has(key)
  }

  getIndex(key: K): number {
    const entrada = this.porChave.get(key)
    return entrada ? this.entradas.indexOf(entrada) : -1
  }

  /** Starts a new list: one handed out before keeps its entries. */
  clear(): this {
    this.entradas = []
    this.porChave = new Map()
    return this
  }

  forEach(
    predicate: (entrada: Entrada<K, V>, indice: number, entradas: readonly Entrada<K, V>[]) => void,
    thisValue?: unknown,
  ): void {
    this.entradas.forEach(predicate, thisValue)
  }

  /** The list itself, not a copy. */
  getArray(): readonly Entrada<K, V>[] {
    return this.entradas
  }

  get keys(): K[] {
    return this.entradas.map(({ key }) => key)
  }

  get values(): V[] {
    return this.entradas.map(({ value }) => value)
  }
}
