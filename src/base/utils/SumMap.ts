import { ListaChaves } from './ListaChaves'

/** Running sums by key. */
export class SumMap<K = unknown> extends ListaChaves<K, number> {
  putOrSum(key: K, value: number): this {
    const entrada = this.porChave.get(key)
    if (entrada) entrada.value += value
    else this.acrescenta(key, value)
    return this
  }

  get(key: K): number {
    return this.porChave.get(key)?.value ?? 0
  }
}
