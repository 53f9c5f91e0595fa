import { afterAll, beforeAll, expect, it } from 'vitest'
import { iniciaServidor } from './index'
import { percorre } from './percorre'

let servidor: Awaited<ReturnType<typeof iniciaServidor>>
beforeAll(async () => {
  servidor = await iniciaServidor()
})
afterAll(() => servidor.fecha())

it.each([
  ['a representative', 'ana'],
  ['a representative who supervises others', 'fabio'],
  ['a supervisor', 'rui'],
])('the data run of %s finds every answer in shape and every reference satisfied', async (_, usuario) => {
  const acesso = { endereco: servidor.endereco, contexto: 'lojamodelo', usuario, senha: 'campo123' }
  const { problemas, linhas } = await percorre(acesso)
  expect(problemas).toEqual([])
  expect(linhas.size).toBeGreaterThan(60)
})
