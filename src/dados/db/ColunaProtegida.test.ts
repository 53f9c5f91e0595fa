import { expect, it, vi } from 'vitest'

/** The module as a phone loads it whose key store is empty. */
async function telefoneNovo() {
  vi.resetModules()
  const { trocaPorta } = await import('@/plataforma/porta')
  const { segredo } = await import('@/plataforma/segredo')
  const cofre = new Map<string, string>()
  trocaPorta(segredo, {
    busca: async (nome) => cofre.get(nome) ?? null,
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
