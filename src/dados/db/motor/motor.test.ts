import { expect, it } from 'vitest'
import { casos } from '../../../../testes/banco/casos'

it.each(Object.entries(casos))('%s', async (_titulo, { roda, espera }) => {
  expect(await roda()).toEqual(espera)
})
