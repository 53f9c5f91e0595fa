import { afterAll, beforeAll, expect, it } from 'vitest'
import { USUARIOS } from './empresa/geracao/representantes'
import { iniciaServidor } from './index'
import { percorre } from './percorre'

let servidor: Awaited<ReturnType<typeof iniciaServidor>>
beforeAll(async () => {
  servidor = await iniciaServidor()
})
afterAll(() => servidor.fecha())

it.each(USUARIOS)(
  'the data run of $usuario finds every answer in shape and every reference satisfied',
  async ({ usuario, senha }) => {
    const { problemas, linhas } = await percorre({
      endereco: servidor.endereco,
      contexto: 'lojamodelo',
      usuario,
      senha,
    })
    expect(problemas).toEqual([])
    expect(linhas.size).toBeGreaterThan(60)
  },
)
