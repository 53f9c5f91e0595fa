import { expect, it } from 'vitest'
import { umaPorVez } from './umaPorVez'

it('drops a call that comes while another is under way, and is free again after a success or a failure', async () => {
  const feitas: string[] = []
  const salva = umaPorVez(async (nome: string) => {
    feitas.push(nome)
    if (nome === 'recusada') throw new Error(nome)
    return nome
  })
  expect(await Promise.all([salva('primeira'), salva('repetida')])).toEqual(['primeira', undefined])
  await expect(salva('recusada')).rejects.toThrow('recusada')
  await salva('última')
  expect(feitas).toEqual(['primeira', 'recusada', 'última'])
})
