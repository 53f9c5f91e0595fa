import { casos } from '@testes/banco/casos'
import { pluginNativo } from '@testes/ferramentas/sqliteNativo'
import { afterAll, beforeAll, describe, expect, it } from 'vitest'
import { trocaPorta } from '../porta'
import { sqlite } from '../sqlite'
import { sqliteTelefone } from './sqlite'

describe.each(['android', 'ios'] as const)('on %s', (plataforma) => {
  let volta = () => {}
  beforeAll(() => {
    volta = trocaPorta(sqlite, sqliteTelefone(plataforma, pluginNativo(plataforma)))
  })
  afterAll(() => volta())

  it.each(Object.entries(casos))('%s', async (_titulo, { roda, espera }) => {
    expect(await roda()).toEqual(espera)
  })

  it('a reloaded page finds the transaction of the one before undone, and can write', async () => {
    const nativo = pluginNativo(plataforma)
    const naPaginaNova = async (...comandos: string[]) => {
      const banco = await sqliteTelefone(plataforma, nativo).abre('recarregado')
      return banco.lote(comandos.map((sql) => ({ sql, valores: [] })))
    }
    await naPaginaNova('CREATE TABLE T (n INT)', 'BEGIN', 'INSERT INTO T VALUES (1)')
    const resultados = await naPaginaNova('BEGIN', 'INSERT INTO T VALUES (2)', 'COMMIT', 'SELECT n FROM T')
    expect(resultados.at(-1)).toMatchObject({ linhas: [[2]] })
  })
})
