import { afterAll, beforeAll, describe, expect, it } from 'vitest'
import { casos } from '../../../testes/banco/casos'
import { pluginNativo } from '../../../testes/ferramentas/sqliteNativo'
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
})
