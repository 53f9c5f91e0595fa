/*
 * Checks the written forms of dates, the reading of texts and the counting of days and weeks
 * against a clock that stands still. Expected values are built from local date parts, so they
 * don't depend on the machine's time zone.
 */
import { expect, test } from 'vitest'
import { trocaPorta } from '@/plataforma/porta'
import { relogio } from '@/plataforma/relogio'
import { Data, leData } from './Data'

/**
 * Months count from 0, so this is 1 March 2026, a Sunday.
 */
const agora = new Date(2026, 2, 1, 14, 27, 45, 123)
trocaPorta(relogio, { agora: () => agora })

test('writes dates in local time and in Portuguese', () => {
  expect(Data.formataISO(agora)).toBe('2026-03-01T14:27:45.123Z')
  expect(Data.carimbo()).toBe('20260301142745')
  expect(Data.buscaDataAtual()).toBe('01/03/2026')
  expect(Data.buscaPeriodoAtual()).toBe('03/2026')
  expect(Data.dataExtensoDia()).toBe('01/03/2026 - Domingo')
  expect(Data.dataExtensoMes('2026-03-31 23:30:00')).toBe('Março/2026')
})

test('reads texts without a zone as local time, a date alone included', () => {
  expect(leData('2026-03-10')).toEqual(new Date(2026, 2, 10))
  expect(leData('2026-03-10T14:25:40')).toEqual(new Date(2026, 2, 10, 14, 25, 40))
  // The offset adds three hours to reach UTC, and the fraction `.5` is padded to 500 milliseconds.
  expect(leData('2026-03-10T14:25:40.5-0300')).toEqual(new Date(Date.UTC(2026, 2, 10, 17, 25, 40, 500)))
  expect(leData('2026-13-10')).toBeUndefined()
  expect(leData('amanhã')).toBeUndefined()
})

test.each([
  ['exactly 24 hours', 24 * 3600_000, 0],
  ['a millisecond more', 24 * 3600_000 + 1, 1],
  ['47 hours 59 minutes', (47 * 60 + 59) * 60_000, 1],
  ['three days', 72 * 3600_000, 3],
])('counts whole days between two instants: %s', (_, milissegundos, dias) => {
  const depois = new Date(agora.getTime() + milissegundos)
  expect(Data.diferencaDias(agora, depois)).toBe(dias)
  expect(Data.diferencaDias(depois, agora)).toBe(dias)
})

test('counts weeks by calendar day, also over a change of daylight-saving time', () => {
  const segunda = new Date(2026, 2, 2, 23, 59)
  expect(Data.diferencaSemanas(segunda, new Date(2026, 2, 9, 0, 1))).toBe(1)
  expect(Data.diferencaSemanas(segunda, new Date(2026, 2, 5))).toBe(0)
  // Three days back are -3/7 of a week, which rounds to -0; `toBe` tells that from 0, hence the `+
  // 0` in the method.
  expect(Data.diferencaSemanas(new Date(2026, 2, 5), segunda)).toBe(0)
  expect(Data.diferencaSemanas(segunda, new Date(2026, 2, 6))).toBe(1)
  // Where the clocks change in between, the 14 days are an hour longer or shorter; 335 hours make
  // 1.99 weeks and still round to 2.
  expect(Data.diferencaSemanas(new Date(2018, 10, 12), new Date(2018, 9, 29))).toBe(-2)
})

test('compares by calendar day, with today for a missing date', () => {
  const hoje = new Date(2026, 2, 1)
  const amanha = new Date(2026, 2, 2)
  const respostas = (data?: Date) => [Data.isDataMaiorDataAtual(data), Data.isDataMaiorIgualDataAtual(data)]
  // The clock stands at 14:27, yet today's midnight counts as equal because both sides are cut to
  // midnight.
  expect(respostas(hoje)).toEqual([false, true])
  expect(respostas(amanha)).toEqual([true, true])
  expect(respostas()).toEqual([false, true])
  expect(Data.isDataMaiorDataAtual(hoje, amanha)).toBe(false)
})
