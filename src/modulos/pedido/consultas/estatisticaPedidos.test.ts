import { abreDadosEmpresa } from '@testes/ferramentas/dadosEmpresa'
import { defineTabela } from '@testes/ferramentas/tabelas'
import { beforeAll, expect, it, onTestFinished } from 'vitest'
import { trocaPorta } from '@/plataforma/porta'
import { relogio } from '@/plataforma/relogio'
import { buscaGraficoPedidos } from './estatisticaPedidos'

beforeAll(() => abreDadosEmpresa())

function graficoEm(hoje: string) {
  onTestFinished(trocaPorta(relogio, { agora: () => new Date(hoje) }))
  return buscaGraficoPedidos()
}

it('sums the orders of the last twelve local months, and rounds only the sums', async () => {
  const pedidos = {
    '2025-03-31T23:30': 7,
    '2025-04-01T00:00': 100,
    '2026-02-28T23:30': 5,
    '2026-03-01T08:00': 100.504,
    '2026-03-02T08:00': 200.254,
    '2026-04-01T08:00': 9,
    '1926-03-02T08:00': 11,
  }
  await defineTabela(
    'Pedido',
    Object.entries(pedidos).map(([data, valorTotal], i) => ({
      idPedido: i + 1,
      posicao: (i % 3) + 1,
      dataInclusao: new Date(data),
      valorTotal,
    })),
  )
  const { labels, data } = await graficoEm('2026-03-31T12:00')
  expect(labels.join(' ')).toBe('Abr/25 Mai/25 Jun/25 Jul/25 Ago/25 Set/25 Out/25 Nov/25 Dez/25 Jan/26 Fev/26 Mar/26')
  expect(data).toEqual([['100.00', ...Array(9).fill('0.00'), '5.00', '300.76']])
})

it('keeps the leading zero of a year', async () => {
  expect((await graficoEm('2009-01-15T12:00')).labels.slice(-2)).toEqual(['Dez/08', 'Jan/09'])
})
