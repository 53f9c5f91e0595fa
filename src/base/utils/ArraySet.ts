import { type Entrada, ListaChaves } from './ListaChaves'

/** Keys with a value each; a key that is present keeps its first value and its place. */
export class ArraySet<K = unknown, V = unknown> extends ListaChaves<K, V> {
  put(key: K, value: V): this {
    this.putAndCheck(key, value)
    return this
  }

  /** Whether the key was there already. */
  putAndCheck(key: K, value: V): boolean {
    if (this.has(key)) return true
    this.acrescenta(key, value)
    return false
  }

  putIfDefined(key: K | null | undefined, value: V | null | undefined): this {
    return key === undefined || key === null || value === undefined || value === null ? this : this.put(key, value)
  }

  get(key: K): Entrada<K, V> | undefined {
    return this.porChave.get(key)
  }

  delete(key: K): boolean {
    const indice = this.getIndex(key)
    if (indice < 0) return false
    this.entradas.splice(indice, 1)
    return this.porChave.delete(key)
  }
}
