/** Cuts a list into consecutive pieces of at most `maximo` elements. */
export function chunk<T>(lista: T[], maximo?: number): T[][] {
  if (!maximo || maximo < 0 || !lista || maximo >= lista.length) return [lista]
  return Array.from({ length: Math.ceil(lista.length / maximo) }, (_, parte) =>
    lista.slice(parte * maximo, (parte + 1) * maximo),
  )
}

/** One record a group with the field summed. They are the list's own first records: the sum shows there too. */
export function sumGroupingBy<C extends string, T extends Record<C, number>>(
  lista: T[],
  campo: C,
  mesmoGrupo: (grupo: T, registro: T) => boolean,
): T[] {
  const grupos: T[] = []
  for (const registro of lista) {
    const grupo = grupos.find((existente) => mesmoGrupo(existente, registro))
    if (grupo) (grupo as Record<C, number>)[campo] += registro[campo]
    else grupos.push(registro)
  }
  return grupos
}
