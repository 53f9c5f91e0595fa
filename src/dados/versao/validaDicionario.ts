import { Falha } from '@/base/utils/Falha'
import type { DefinicaoEntidade } from '@/dados/db/Definicao'

const NOME = /^[A-Za-z_][A-Za-z0-9_]*$/
/** `INTEGER`, `INT UNSIGNED`, `VARCHAR(60)`, `DECIMAL(15,4)`. */
const TIPO = /^[A-Za-z]+( [A-Za-z]+){0,2}( ?\( ?\d+ ?(, ?\d+ ?)?\))?$/
/** Words that would begin a constraint where the type stands: `UNIQUE`, `CHECK(0)`. */
const RESTRICAO = /\b(CONSTRAINT|PRIMARY|NOT|NULL|UNIQUE|CHECK|DEFAULT|COLLATE|REFERENCES|DEFERRABLE|GENERATED|AS)\b/i

/** Names and types of the server's dictionary become part of statements: anything but plain ones ends the run. */
export function validaDicionario(entidades: DefinicaoEntidade[]): void {
  for (const entidade of entidades) {
    if (!isPlana(entidade)) throw new Falha(`Dicionário de dados inválido! Entidade: ${entidade?.nome}`)
  }
}

function isPlana({ nome, colunas, foreignKey }: DefinicaoEntidade): boolean {
  const nomes = [
    nome,
    ...(colunas ?? []).map((coluna) => coluna.nome),
    ...(foreignKey ?? []).flatMap(({ colunas, reference }) => [...colunas, reference.tabela, ...reference.colunas]),
  ]
  return (
    !!colunas?.length &&
    nomes.every((texto) => typeof texto === 'string' && NOME.test(texto)) &&
    colunas.every(({ tipo }) => typeof tipo === 'string' && TIPO.test(tipo) && !RESTRICAO.test(tipo))
  )
}
