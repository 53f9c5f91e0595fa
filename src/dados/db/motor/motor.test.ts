import { casos } from '@testes/banco/casos'
import { expect, it } from 'vitest'

it.each(Object.entries(casos))('%s', async (_titulo, { roda, espera }) => {
  expect(await roda()).toEqual(espera)
})
