import { expect, it } from 'vitest'
import { enderecoRemoto } from './arquivos'

it.each([
  ['http://loja/Camisa 100% algodão #2.jpg', 'http://loja/Camisa%20100%25%20algod%C3%A3o%20%232.jpg'],
  ['http://loja/Camisa%20azul.jpg?v=2', 'http://loja/Camisa%20azul.jpg?v=2'],
])('asks for the picture %s at %s', (url, endereco) => {
  expect(enderecoRemoto(url)).toBe(endereco)
})
