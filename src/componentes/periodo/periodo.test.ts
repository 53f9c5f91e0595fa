import { respondeDialogos } from '@testes/ferramentas/dialogos'
import { format } from 'date-fns'
import { afterEach, expect, it } from 'vitest'
import { trocaPorta } from '@/plataforma/porta'
import { relogio } from '@/plataforma/relogio'
import { FiltroPeriodoController } from './FiltroPeriodoController'
import { VornListFiltroMultiplo } from './VornListFiltroMultiplo'

let desfaz = () => {}
const hoje = (data: string) => {
  desfaz = trocaPorta(relogio, { agora: () => new Date(data) })
}
afterEach(() => desfaz())

it.each([
  ['a Wednesday, the 2nd', '2026-12-02T15:00', 10, '29/11/2026', '05/12/2026'],
  ['a Sunday', '2026-12-06T23:59', 10, '06/12/2026', '12/12/2026'],
  ['a Sunday', '2026-12-06T00:00', 11, '29/11/2026', '05/12/2026'],
  ['January', '2027-01-31T10:00', 9, '01/12/2026', '31/12/2026'],
  ['the end of March', '2027-03-31T10:00', 9, '01/02/2027', '28/02/2027'],
  ['a leap year', '2028-02-10T10:00', 8, '01/02/2028', '29/02/2028'],
  ['the 10th', '2026-12-10T15:00', 2, '07/12/2026', '10/12/2026'],
  ['any day', '2026-12-10T15:00', 12, '01/01/1901', '31/12/2050'],
])('on %s (%s) period %i lasts from %s to %s', (_, agora, periodo, primeiro, ultimo) => {
  hoje(agora)
  const { dataInicial, dataFinal } = VornListFiltroMultiplo.inicializa(periodo)
  const escritas = [dataInicial, dataFinal].map((data) => format(data, 'dd/MM/yyyy HH:mm:ss.SSS'))
  expect(escritas).toEqual([`${primeiro} 00:00:00.000`, `${ultimo} 23:59:59.999`])
})

it('takes a day chosen by hand in place of the period, unless it turns the dates around', () => {
  hoje('2026-12-10T15:00')
  const { estado, recebe, escolhePeriodo, escolheData } = FiltroPeriodoController()
  recebe({ periodoSelecionado: 3 })
  expect(estado.periodo?.nome).toBe('7 Últimos Dias')
  escolhePeriodo(8)
  const { textos, desfaz: fecha } = respondeDialogos('OK', 'OK')
  escolheData('dataInicial', new Date(2027, 0, 1))
  escolheData('dataFinal', new Date(2026, 10, 30))
  fecha()
  expect(textos()).toEqual([
    'A data inicial não pode ser superior a data final!',
    'A data final não pode ser inferior a data inicial!',
  ])
  expect(estado.periodo?.nome).toBe('Mês Atual')
  escolheData('dataFinal', new Date(2026, 11, 1))
  expect(estado).toEqual({
    periodo: { nome: 'Selecione uma opção', valor: 1 },
    dataInicial: new Date(2026, 11, 1),
    dataFinal: new Date(2026, 11, 1),
  })
})
