import { expect, it } from 'vitest'
import { criaVistaCamera } from './vistaCamera'

const QUADRO = 100

/** A word is a frame and a letter a code in it: a capital one in the middle, a small one at the edge. */
it.each([
  ['of two labels in sight, in whatever order, reads the one in the middle once', 'bA Ab bA Ab', 'A'],
  ['reads the second when it comes to the middle, and the first not again', 'Ab Ab aB aB Ab', 'AB'],
  ["doesn't take the neighbour when a frame misses the label aimed at", 'Ab b b Ab', 'A'],
  ['reads a label again that was out of sight for a second', `A ${'- '.repeat(10)}A`, 'AA'],
  ['remembers a label for as long as it stays in sight', `A ${'aB '.repeat(15)}Ab`, 'AB'],
])('%s', (_, quadros, esperados) => {
  const vista = criaVistaCamera()
  const lidos = quadros.split(' ').map((quadro, posicao) => {
    if (quadro === '-') return ''
    const vistos = [...quadro].map((letra) => ({ codigo: letra.toUpperCase(), distancia: letra < 'a' ? 10 : 400 }))
    vista.registra(vistos, posicao * QUADRO)
    return vista.toma(posicao * QUADRO)
  })
  expect(lidos.join('')).toBe(esperados)
})

it.each([
  ['bears frames that fail now and then', 2_000, false],
  ['gives up a camera whose every frame fails', QUADRO, true],
])('%s', (_, intervalo, desiste) => {
  const vista = criaVistaCamera()
  expect(Array.from({ length: 50 }, (_, vez) => vista.desiste(vez * intervalo)).includes(true)).toBe(desiste)
})
