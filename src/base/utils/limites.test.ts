import { expect, it } from 'vitest'
import { equivale, excede, ficaAbaixo } from './limites'

it.each([
  [5.31, 5.9 - (5.9 * 10) / 100, 'igual'],
  [7 * 36.8 + 42.4, 300, 'igual'],
  [0.1 + 0.2, 0.3, 'igual'],
  [1000.1 - 999.9 - 0.2, 0, 'igual'],
  [900_000_000.1 + 0.2, 900_000_000.3, 'igual'],
  [99.999991, 99.99999, 'acima'],
  [900_000_000.01, 900_000_000, 'acima'],
  [-500.00001, -500, 'abaixo'],
  [1, Number.POSITIVE_INFINITY, 'abaixo'],
  [1, Number.NaN, 'nada'],
])('holds %d against the limit %d as %s', (valor, limite, esperado) => {
  expect([equivale(valor, limite), excede(valor, limite), ficaAbaixo(valor, limite)]).toEqual(
    ['igual', 'acima', 'abaixo'].map((resultado) => resultado === esperado),
  )
})
