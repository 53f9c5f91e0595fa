/** Below 0 when `a` is older than `b`, group by group: 2.10.3 lies between 2.9.0 and 3.0.0. Throws on other texts. */
export function comparaVersoes(a: string, b: string): number {
  const [gruposA, gruposB] = [leGrupos(a), leGrupos(b)]
  for (let i = 0; i < Math.max(gruposA.length, gruposB.length); i++) {
    const diferenca = (gruposA[i] ?? 0) - (gruposB[i] ?? 0)
    if (diferenca) return diferenca
  }
  return 0
}

/** What follows the numbers ("2.5.3-beta") doesn't count. */
function leGrupos(versao: string): number[] {
  const [numeros] = /^\d+(\.\d+)*/.exec(versao.trim()) ?? []
  if (!numeros) throw new Error(`Versão ilegível: ${versao}`)
  return numeros.split('.').map(Number)
}
