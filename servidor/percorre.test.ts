import { expect, it } from 'vitest'
import { iniciaServidor } from './index'
import { percorre } from './percorre'

it('a data run finds every answer in shape and every reference satisfied', async () => {
  const servidor = await iniciaServidor()
  try {
    const acesso = { endereco: servidor.endereco, contexto: 'lojamodelo', usuario: 'ana', senha: 'campo123' }
    const { problemas, linhas } = await percorre(acesso)
    expect(problemas).toEqual([])
    expect(linhas.size).toBeGreaterThan(60)
  } finally {
    await servidor.fecha()
  }
})
