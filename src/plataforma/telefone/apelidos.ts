/**
 * Short aliases for a query's columns. Every row crosses the native bridge with the names of its columns, which weigh
 * more than its values; and Android can't read a row when one of them holds a point, as in `AS "Cliente.Nome"`.
 */
import type { Linha, Resultado } from '../sqlite'

/** A text, a comment or a name in quotes; the name with the `AS` that declares it, if any. */
const TRECHO = /'[^']*'|--.*|\/\*[\s\S]*?\*\/|(\bAS\s*)?"([^"]*)"/gi
/** `Nome` or `Cliente.Nome`, bare or with a short alias. */
const COLUNA = /^(?:\w+\.)?([a-z_]\w*)(?: AS "(#\w+)")?$/i

/** The query to send, and `le`, which gives its rows the columns that `sql` asked for. */
export function comApelidos(sql: string) {
  const nomes = new Map<string, string>()
  const apelida = (nome: string) => {
    // No column of a table has a "#" in its name, so the alias hides none.
    const apelido = `#${nomes.size.toString(36)}`
    nomes.set(apelido, nome)
    return apelido
  }
  const { consulta, apelidos } = apelidaColunas(trocaNomesComPonto(sql, apelida), apelida)

  function le(linhas: Linha[]): Pick<Resultado, 'colunas' | 'linhas'> {
    const chaves = apelidos ?? Object.keys(linhas[0] ?? {})
    return {
      colunas: chaves.map((chave) => nomes.get(chave) ?? chave),
      linhas: linhas.map((linha) => chaves.map((chave) => linha[chave] ?? null)),
    }
  }
  return { consulta, le }
}

/** An alias with a point is replaced where it is declared and wherever it is used, so the query means the same. */
function trocaNomesComPonto(sql: string, apelida: (nome: string) => string): string {
  const apelidos = new Map<string, string>()
  for (const [, as, nome] of sql.matchAll(TRECHO)) {
    if (as && nome?.includes('.') && !apelidos.has(nome.toLowerCase())) apelidos.set(nome.toLowerCase(), apelida(nome))
  }
  return sql.replace(TRECHO, (trecho, as = '', nome = '') => {
    const apelido = apelidos.get(nome.toLowerCase())
    return apelido ? `${as}"${apelido}"` : trecho
  })
}

/**
 * A query that selects nothing but columns, as all long reads do, gets an alias for each; `apelidos` lists them in
 * order. Any other query stays as it is.
 */
function apelidaColunas(sql: string, apelida: (nome: string) => string): { consulta: string; apelidos?: string[] } {
  const [, selecao = '', resto] = /^SELECT (.+?)( FROM .*)$/s.exec(sql) ?? []
  const colunas = selecao.split(',').map((coluna) => COLUNA.exec(coluna.trim()))
  if (!colunas.every((coluna) => coluna !== null)) return { consulta: sql }
  const apelidos = colunas.map(([, nome, apelido]) => apelido ?? apelida(nome as string))
  const lista = colunas.map(([coluna, , apelido], i) => (apelido ? coluna : `${coluna} AS "${apelidos[i]}"`))
  return { consulta: `SELECT ${lista.join(', ')}${resto}`, apelidos }
}
