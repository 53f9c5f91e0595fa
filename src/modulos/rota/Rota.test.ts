/*
 * Checks which customers a route yields for today, on a database opened anew before each test and
 * with a clock that the test sets. Each test sets the day, writes routes with their stops and
 * compares the ids that come back, order included.
 */
import { ATIVIDADES } from '@servidor/empresa/dicionario/atividades'
import { abreBanco } from '@testes/ferramentas/banco'
import { afterEach, beforeEach, expect, it } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Rota as RegistroRota } from '@/dados/model/atividades'
import { trocaPorta } from '@/plataforma/porta'
import { relogio } from '@/plataforma/relogio'
import { Rota } from './Rota'

let hoje: Date
let desfaz: () => void
beforeEach(async () => {
  await abreBanco(ATIVIDADES)
  // The clock reads the variable at each call, so a test may set its day after this swap.
  desfaz = trocaPorta(relogio, { agora: () => hoje })
})
afterEach(() => desfaz())

async function gravaRota(rota: RegistroRota, clientes: (number | undefined)[]) {
  await BaseDados.gravar('Rota', { diaSemana: 3, ...rota })
  // Stops are written last first, so that only sorting by their sequence can give the visiting
  // order.
  for (const [sequencia, idCliente] of [...clientes.entries()].reverse()) {
    await BaseDados.gravar('RotaItem', { idRota: rota.idRota, sequencia, idCliente })
  }
}

// Weeks start on Sunday: from Friday 10 January, the 15th is 1 week on (1 % 2 = 1, no visit), the
// 22nd is 2 (2 % 2 = 0, visit).
it.each([
  ['before its start', '2020-01-10', 2, '2020-01-08', false],
  ['in the week after its start', '2020-01-10', 2, '2020-01-15', false],
  ['two weeks on', '2020-01-10', 2, '2020-01-22', true],
  ['on another weekday', '2020-01-10', 1, '2020-01-23', false],
  ['on the day of its start', '2020-01-08', 3, '2020-01-08', true],
  ['across the start of summer time', '2018-10-28', 2, '2018-11-14', true],
  ['without a period', '2020-01-08', 0, '2020-01-08', false],
  ['without a start', undefined, 1, '2020-01-08', false],
])('a Wednesday route %s (from %s, every %i weeks) on %s counts: %s', async (_, inicio, periodicidade, dia, conta) => {
  hoje = new Date(`${dia}T07:00`)
  // The start is late in the evening and today early in the morning, so a start on the same day
  // counts only if days are compared, not times.
  await gravaRota({ idRota: 1, periodicidade, dataInicioRota: inicio ? new Date(`${inicio}T23:00`) : undefined }, [7])
  expect(await Rota.buscaClientesHoje()).toEqual(conta ? [7] : [])
})

it('gives the customers route by route in visiting order, without those that the phone lacks', async () => {
  hoje = new Date(2020, 0, 8)
  await gravaRota({ idRota: 1, periodicidade: 1, dataInicioRota: hoje }, [9, undefined, 4, 6])
  await gravaRota({ idRota: 2, periodicidade: 1, dataInicioRota: hoje }, [5, 9])
  expect(await Rota.buscaClientesHoje()).toEqual([9, 4, 6, 5, 9])
})
