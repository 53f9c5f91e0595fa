/*
 * Builds a PDF long enough for several pages and checks its cross-reference table, stream lengths
 * and escaped text.
 */
import { expect, it } from 'vitest'
import { criaPdf } from './pdf'

it('a PDF of several pages lists every object at its place, and keeps brackets and accents', () => {
  // At 15 points a line a page holds 49, so 120 lines take three pages and 11 objects. A single
  // page would make only 7.
  const linhas = Array.from({ length: 120 }, (_, i) => ({ celulas: [{ texto: `Calção (promoção) ${i}`, x: 50 }] }))
  // Latin-1 gives one character a byte, so the file's byte offsets work as string indexes.
  const texto = Buffer.from(criaPdf('Pedido', linhas)).toString('latin1')

  const tabela = texto.slice(Number(/startxref\n(\d+)/.exec(texto)?.[1]))
  const posicoes = [...tabela.matchAll(/^(\d{10}) 00000 n $/gm)].map(([, posicao]) => Number(posicao))
  expect(posicoes.length).toBeGreaterThan(8)
  for (const [i, posicao] of posicoes.entries()) expect(texto.slice(posicao)).toMatch(new RegExp(`^${i + 1} 0 obj\n`))
  for (const [, tamanho, conteudo] of texto.matchAll(/\/Length (\d+) >>\nstream\n([\s\S]*?)\nendstream/g)) {
    expect(conteudo).toHaveLength(Number(tamanho))
  }
  expect(texto).toContain('(Calção \\(promoção\\) 119)')
})
