/** A few invoices whose sums can be worked out by hand, in place of the company's. */
import { BaseDados } from '@/dados/db/BaseDados'

type Item = [idProduto: number, valorFatura?: number, tipoCfop?: string, situacao?: string]

/** Customer 1 in May 2026: 110.10 billed, 20.20 shipped, 5.05 of no kind. In June: 47.00 billed. */
const NOTAS: [serie: string, numero: number, idCliente: number, emissao: string, itens: Item[]][] = [
  [
    '1',
    10,
    1,
    '2026-05-01T03:00:00Z',
    [
      [1, 100.1, 'C', 'F'],
      [2, 20.2, 'R'],
      [3, 500, 'C', 'D'],
      [4, 900, 'C', 'X'],
    ],
  ],
  ['1', 11, 1, '2026-05-20T15:00:00Z', [[1, 10, 'c'], [2, 5.05], [2]]],
  ['1', 12, 1, '2026-05-20T16:00:00Z', [[5, 70, 'C', 'D']]],
  // Late on the last evening of May in Brazil.
  ['1', 13, 1, '2026-06-01T01:30:00Z', [[1, 40, 'C']]],
  ['1', 14, 1, '2026-06-30T03:00:00Z', [[99_999, 7, 'C']]],
  ['2', 10, 2, '2026-05-01T03:00:00Z', [[6, 1000, 'C']]],
]

export async function gravaNotasFiscais(): Promise<void> {
  await BaseDados.excluirAll('ItemNotaFiscal')
  await BaseDados.excluirAll('NotaFiscal')
  for (const [serie, numero, idCliente, emissao, itens] of NOTAS) {
    await BaseDados.gravar('NotaFiscal', { serie, numero, idCliente, dataEmissao: new Date(emissao) })
    for (const [posicao, [idProduto, valorFatura, tipoCfop, situacao]] of itens.entries()) {
      const item = { serie, numero, sequencia: posicao + 1, idProduto, valorFatura, tipoCfop, situacao }
      await BaseDados.gravar('ItemNotaFiscal', item)
    }
  }
}
