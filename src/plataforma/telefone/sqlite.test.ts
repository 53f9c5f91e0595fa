import { casos } from '@testes/banco/casos'
import { pluginNativo } from '@testes/ferramentas/sqliteNativo'
import { afterAll, beforeAll, describe, expect, it, vi } from 'vitest'
import { trocaPorta } from '../porta'
import { type Motor, type Resultado, sqlite } from '../sqlite'
import { criaMotorMemoria } from '../sqlite-wasm/memoria'
import { sqliteTelefone } from './sqlite'

const PECAS = [
  'CREATE TABLE Peca (id INT, Nome TEXT, a INT)',
  `INSERT INTO Peca VALUES (1, 'x AS "P.Nome"', 3), (2, 'P.id', 2), (3, 'd''água', 1), (4, 'P.id', NULL)`,
]

async function lePecas(motor: Motor, sql: string) {
  const banco = await motor.abre('pecas.db')
  const resultados = await banco.lote([...PECAS, sql].map((sql) => ({ sql, valores: [] })))
  const { colunas, linhas } = resultados.at(-1) as Resultado
  expect(resultados.at(-1)).not.toBeInstanceOf(Error)
  return { colunas, linhas }
}

describe.each(['android', 'ios'] as const)('on %s', (plataforma) => {
  let volta = () => {}
  beforeAll(() => {
    volta = trocaPorta(sqlite, sqliteTelefone(plataforma, pluginNativo(plataforma)))
  })
  afterAll(() => volta())

  it.each(Object.entries(casos))('%s', async (_titulo, { roda, espera }) => {
    expect(await roda()).toEqual(espera)
  })

  it.each([
    ['bare columns', 'SELECT Nome, Peca.id FROM Peca ORDER BY a'],
    ['bare columns of a union', 'SELECT Nome, id FROM Peca UNION SELECT a, id FROM Peca ORDER BY Nome, id'],
    ['two columns of one name', 'SELECT P.id, Q.id FROM Peca P JOIN Peca Q ON Q.a = P.id ORDER BY P.id'],
    ['one alias twice', 'SELECT id AS "P.id", id AS "P.id", Nome AS "P.Nome" FROM Peca'],
    [
      'an alias used again',
      'SELECT Nome AS "P.Nome", sum(id) AS "P.n" FROM Peca GROUP BY "p.nome" HAVING "P.n" > 1 ORDER BY "P.n" DESC',
    ],
    ['the aliases of a subquery', 'SELECT * FROM (SELECT id AS "P.id", Nome FROM Peca) WHERE "P.id" > 2'],
    ['an alias named as another column', 'SELECT "a" AS "id", "Peca"."id" AS "P.id" FROM "Peca" ORDER BY "id"'],
    ['texts that look like aliases', `SELECT Nome AS "P.Nome" FROM Peca WHERE Nome IN ('d''água', 'x AS "P.Nome"')`],
    ['a text that looks like columns', "SELECT 'id, Nome FROM Peca' AS texto, id FROM Peca"],
    ['a quote in a comment', `SELECT id AS "P.id" /* d'água */ FROM Peca WHERE "P.id" > 1 AND Nome <> ''`],
    ['no rows', 'SELECT id, Nome AS "P.Nome" FROM Peca WHERE 0'],
  ])('a query with %s reads as in plain SQLite', async (_caso, sql) => {
    const noTelefone = await lePecas(sqliteTelefone(plataforma, pluginNativo(plataforma)), sql)
    expect(noTelefone).toEqual(await lePecas(await criaMotorMemoria(), sql))
  })

  it.each(['SELECT id, Nome FROM Peca', 'SELECT Peca.Nome AS "Peca.Nome" FROM Peca'])(
    'the rows of %s cross the bridge without the names of their columns',
    async (sql) => {
      const nativo = pluginNativo(plataforma)
      const query = vi.spyOn(nativo, 'query')
      await lePecas(sqliteTelefone(plataforma, nativo), `${sql} WHERE id = 3`)
      const resposta = JSON.stringify(await query.mock.results[0]?.value)
      expect(resposta).toContain('água')
      expect(resposta).not.toContain('Nome')
    },
  )

  it('a reloaded page finds the transaction of the one before undone, and can write', async () => {
    const nativo = pluginNativo(plataforma)
    const naPaginaNova = async (...comandos: string[]) => {
      const banco = await sqliteTelefone(plataforma, nativo).abre('recarregado.db')
      return banco.lote(comandos.map((sql) => ({ sql, valores: [] })))
    }
    await naPaginaNova('CREATE TABLE T (n INT)', 'BEGIN', 'INSERT INTO T VALUES (1)')
    const resultados = await naPaginaNova('BEGIN', 'INSERT INTO T VALUES (2)', 'COMMIT', 'SELECT n FROM T')
    expect(resultados.at(-1)).toMatchObject({ linhas: [[2]] })
  })
})
