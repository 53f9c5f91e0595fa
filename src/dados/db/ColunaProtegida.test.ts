import { expect, it, vi } from 'vitest'

/** The module as a phone loads it whose key store is empty, or fails so many times to give its key back. */
async function telefoneNovo({ chave = '', falhas = 0 } = {}) {
  vi.resetModules()
  const { trocaPorta } = await import('@/plataforma/porta')
  const { segredo } = await import('@/plataforma/segredo')
  const cofre = new Map(chave ? [['banco.chave', chave]] : [])
  trocaPorta(segredo, {
    async busca(nome) {
      if (falhas-- > 0) throw new Error('AEADBadTagException')
      return cofre.get(nome) ?? null
    },
    grava: async (nome, valor) => void cofre.set(nome, valor),
  })
  const { ColunaProtegida } = await import('./ColunaProtegida')
  return ColunaProtegida
}

it('a password whose key was lost, as after a restored backup, stays sealed and is kept as it is', async () => {
  const antigo = await telefoneNovo()
  expect(() => antigo.protege('çampo123')).toThrow('Não foi possível guardar a senha')
  await Promise.all([antigo.preparaChave(), antigo.preparaChave()])
  const selado = antigo.protege('çampo123')

  const novo = await telefoneNovo()
  await novo.preparaChave()
  expect([antigo.revela(selado), novo.revela(selado), novo.protege(selado)]).toEqual(['çampo123', selado, selado])
})

it.each([
  ['is used once the key store gives it back', 1, 'campo123'],
  ['gives way to a new one where it never comes back', 2, undefined],
])('for a newly typed password the old key %s', async (_titulo, falhas, antiga) => {
  const chave = btoa('k'.repeat(32))
  const inteiro = await telefoneNovo({ chave })
  await inteiro.preparaChave()
  const selada = inteiro.protege('campo123')

  const telefone = await telefoneNovo({ chave, falhas })
  await expect(telefone.preparaChave()).rejects.toThrow()
  await telefone.garanteChave()
  expect(telefone.revela(telefone.protege('nova'))).toBe('nova')
  expect(telefone.revela(selada)).toBe(antiga ?? selada)
})
