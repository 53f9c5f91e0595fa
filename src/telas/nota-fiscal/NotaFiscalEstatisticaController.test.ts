import { textosBlocos } from '@testes/ferramentas/blocos'
import { abreDadosEmpresa } from '@testes/ferramentas/dadosEmpresa'
import { gravaNotasFiscais } from '@testes/ferramentas/notasFiscais'
import { beforeEach, expect, it } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import { NotaFiscal } from '@/modulos/nota-fiscal/NotaFiscal'
import {
  NotaFiscalEstatisticaController,
  NotaFiscalEstatisticaDiarioController,
} from './NotaFiscalEstatisticaController'

const MAIO = { idCliente: 1, data: new Date(2026, 4, 1) }

beforeEach(async () => {
  await abreDadosEmpresa()
  await gravaNotasFiscais()
})

it('agrees to the cent between months, their days and the invoices of each day', async () => {
  const meses = NotaFiscalEstatisticaController({ idCliente: 1 })
  await meses.lista.carrega()
  expect(textosBlocos(meses.lista)).toEqual([
    ['Junho/2026', '47,00', '0,00', '47,00'],
    ['Maio/2026', '110,10', '20,20', '135,35'],
  ])

  const dias: unknown[] = []
  for (const { data } of meses.lista.visiveis) {
    const { lista } = NotaFiscalEstatisticaDiarioController({ idCliente: 1, data })
    await lista.carrega()
    for (const [indice, dia] of lista.visiveis.entries()) {
      const notas = await NotaFiscal.busca(1, dia.data)
      dias.push([textosBlocos(lista)?.[indice], notas.map(({ numero }) => numero)])
    }
  }
  expect(dias).toEqual([
    [['30/06/2026 - Terça', '7,00', '0,00', '7,00'], [14]],
    [['01/06/2026 - Segunda', '40,00', '0,00', '40,00'], [13]],
    [
      ['20/05/2026 - Quarta', '10,00', '0,00', '15,05'],
      [11, 12],
    ],
    [['01/05/2026 - Sexta', '100,10', '20,20', '120,30'], [10]],
  ])
  expect(await NotaFiscal.busca(1)).toHaveLength(5)
})

it("never shows one month's figures under the name of another", async () => {
  const { lista, mes } = NotaFiscalEstatisticaDiarioController(MAIO)
  await Promise.all([mes.avanca(-1), mes.avanca(1), mes.avanca(1)])
  expect(lista.linhas?.map(({ data }) => data.getMonth())).toEqual([5, 5])

  await BaseDados.execute('DROP TABLE ItemNotaFiscal')
  await mes.avanca(-1)
  expect(lista.linhas).toEqual([])
})
