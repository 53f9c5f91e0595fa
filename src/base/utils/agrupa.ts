/** The entries by their key, each list in the order given. Old phones have no `Map.groupBy`. */
export function agrupa<T, K>(entradas: Iterable<T>, chaveDe: (entrada: T) => K): Map<K, T[]> {
  const grupos = new Map<K, T[]>()
  for (const entrada of entradas) {
    const chave = chaveDe(entrada)
    const grupo = grupos.get(chave)
    if (grupo) grupo.push(entrada)
    else grupos.set(chave, [entrada])
  }
  return grupos
}
