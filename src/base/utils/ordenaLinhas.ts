/** What a list is sorted by: the fields of one of its expressions, in their order. */
export interface Ordem {
  /** Text in the sort panel. */
  nome: string
  /** `cliente.razaoSocial` is a field of the row's nested record. */
  campos: readonly string[]
  /** From high to low. */
  reverse: boolean
}

/** Null stands for "no value". */
type Chave = number | string | null

/**
 * A new list, sorted by the first field, then by the next one, and so on. Case doesn't count, numbers come before
 * texts, and what has no value stays at the end. Rows equal in all fields keep their order.
 */
export function ordenaLinhas<T extends object>(linhas: readonly T[], ordens: readonly Ordem[]): T[] {
  const colunas = ordens.flatMap(({ campos, reverse }) =>
    campos.map((campo) => ({ campo, sentido: reverse ? -1 : 1, chaves: new Array<Chave | undefined>(linhas.length) })),
  )
  // Most rows differ in the first field already: keys of the others are made when they are needed.
  const le = ({ campo, chaves }: (typeof colunas)[number], posicao: number) => {
    let lida = chaves[posicao]
    if (lida === undefined) lida = chaves[posicao] = chave(leCampo(linhas[posicao] as T, campo))
    return lida
  }
  const posicoes = linhas.map((_, posicao) => posicao)
  posicoes.sort((a, b) => {
    for (const coluna of colunas) {
      const diferenca = compara(le(coluna, a), le(coluna, b), coluna.sentido)
      if (diferenca) return diferenca
    }
    return a - b
  })
  return posicoes.map((posicao) => linhas[posicao] as T)
}

function leCampo(linha: object, campo: string): unknown {
  return campo
    .split('.')
    .reduce<unknown>((valor, nome) => (valor as Record<string, unknown> | undefined)?.[nome], linha)
}

/** Letters with accents stand beside those without: "Água" before "Banco". */
function chave(valor: unknown): Chave {
  if (valor === undefined || valor === null || valor === '') return null
  if (typeof valor === 'number') return valor
  if (typeof valor === 'boolean' || valor instanceof Date) return Number(valor)
  const texto = String(valor).toLowerCase()
  const acentuado = /[à-\uffff]/.test(texto)
  return acentuado ? `${texto.normalize('NFD').replace(/\p{M}/gu, '')}\0${texto}` : texto
}

function compara(a: Chave, b: Chave, sentido: number): number {
  if (a === b) return 0
  if (a === null) return 1
  if (b === null) return -1
  if (typeof a !== typeof b) return typeof a === 'number' ? -sentido : sentido
  return a < b ? -sentido : sentido
}
