/*
 * Checks the open titles of a customer: their totals by due date, and that each listed row leads
 * back to its own record. All tests read the same rows, written once beforehand, and change none
 * of them.
 */
import { entidade } from '@servidor/empresa/dicionario/entidade'
import { linha } from '@servidor/empresa/layouts/formato'
import { abreBanco } from '@testes/ferramentas/banco'
import { beforeAll, expect, it } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import { ConfiguradorGrid } from '@/empresa/configurador/ConfiguradorGrid'
import { TitulosAbertos, totalizaValores } from './TitulosAbertos'

/**
 * Mid-afternoon, so that a title due at midnight of this day shows whether the time of day is left
 * out.
 */
const HOJE = new Date(2026, 2, 10, 15)

beforeAll(async () => {
  // This company numbers its titles, and its layout names neither amount nor due date.
  const chave = ['id_Cliente INT', 'Numero VARCHAR(10)', 'Desdobramento VARCHAR(2)', 'Parcela INT', 'Sigla VARCHAR(3)']
  await abreBanco([entidade('TitulosAbertos', ['id INT pk', ...chave, 'Data_Vencimento DATE', 'Valor DECIMAL(15,2)'])])
  ConfiguradorGrid.add('TitulosAbertos', { tabela: 'TitulosAbertos', expressoes: [linha('Documento', 'numero')] })
  // Each amount fills a digit of its own, so a wrong total tells which title was misplaced; the
  // 4000 belongs to another customer and must never show up.
  const titulos = [
    { numero: 'A', sigla: 'DP', valor: 1, dataVencimento: new Date(2026, 2, 9, 23, 59) },
    { numero: 'A', sigla: 'CH', valor: 20, dataVencimento: new Date(2026, 2, 10) },
    { numero: 'B', valor: 300 },
    { numero: 'C', dataVencimento: new Date(2026, 0, 1) },
    { numero: 'A', sigla: 'DP', valor: 4000, idCliente: 2 },
  ]
  for (const [id, titulo] of titulos.entries()) {
    await BaseDados.gravar('TitulosAbertos', { idCliente: 1, parcela: '1', ...titulo, ...{ id } })
  }
})

it('counts a title as overdue from the day after its due date, and an absent amount as nothing', async () => {
  // Only the 1 was due by the 9th; 20 is due today and 300 has no date, which makes 320. The title
  // from January is overdue but adds 0.
  expect(totalizaValores(await TitulosAbertos.busca(1), HOJE)).toEqual({ vencido: 1, vencer: 320, total: 321 })
})

it('opens the very title of each row, also where only the code tells two apart or parts of the key are unset', async () => {
  const linhas = await TitulosAbertos.busca(1)
  // Whole rows serve as keys, so this also needs the search to bring the key fields that the
  // layout leaves out.
  const abertos = await Promise.all(linhas.map(TitulosAbertos.carregar))
  expect(abertos).toMatchObject(linhas.map(({ numero, valor }) => ({ numero, valor })))
  expect(await TitulosAbertos.carregar({ idCliente: 1, numero: 'Z' })).toBeUndefined()
})
