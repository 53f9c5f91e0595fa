import { abreDadosEmpresa } from '@testes/ferramentas/dadosEmpresa'
import { configura } from '@testes/ferramentas/tabelas'
import { afterAll, beforeEach, expect, it } from 'vitest'
import { BaseDados } from '@/dados/db/BaseDados'
import { trocaPorta } from '@/plataforma/porta'
import { relogio } from '@/plataforma/relogio'
import { ClienteMarcador, type ClienteMarcavel } from './ClienteMarcador'

const LIGADOS = {
  exibeMarcadorTituloAtraso: true,
  exibeMarcadorSemFaturamento: true,
  quantidadeDiasMarcadorSemFaturamento: 30,
}
const idCliente = 777
const TITULO = { idCliente, numero: '1', desdobramento: 'A', parcela: '1', sigla: 'DP' }
let agora: Date
afterAll(trocaPorta(relogio, { agora: () => agora }))

beforeEach(async () => {
  // Late in the evening: it is tomorrow already in UTC.
  agora = new Date(2025, 4, 31, 23)
  await abreDadosEmpresa()
})

async function marcadores(cliente: ClienteMarcavel = { idCliente }, configuracoes = LIGADOS) {
  await ClienteMarcador.loadMarcadores([cliente], configuracoes)
  return cliente
}

it.each([
  [30, true],
  [31, false],
])('a title due on May %i is overdue on the 31st: %s', async (dia, esperado) => {
  await BaseDados.gravar('TitulosAbertos', { ...TITULO, dataVencimento: new Date(2025, 4, dia) })
  expect((await marcadores()).exibeMarcadorTituloAtraso).toBe(esperado)
})

it.each([
  [new Date(2025, 4, 1), false],
  [new Date(2025, 3, 30), true],
])('a last invoice of %s leaves 30 days without billing: %s', async (dataEmissao, esperado) => {
  await BaseDados.gravar('NotaFiscal', { serie: 'T', numero: 1, idCliente, dataEmissao })
  expect((await marcadores()).exibeMarcadorSemFaturamento).toBe(esperado)
})

it('keeps its cut-off day over midnight until it is cleared', async () => {
  await BaseDados.gravar('TitulosAbertos', { ...TITULO, dataVencimento: new Date(2025, 4, 31) })
  await marcadores()
  agora = new Date(2025, 5, 1, 8)
  expect((await marcadores()).exibeMarcadorTituloAtraso).toBe(false)
  ClienteMarcador.clearCacheDatas()
  expect((await marcadores()).exibeMarcadorTituloAtraso).toBe(true)
})

it('marks a blocked customer whatever the settings, reading him when the record does not tell', async () => {
  await configura({
    'config.sistema.mobile.exibeMarcadorTituloAtraso': null,
    'config.sistema.mobile.exibeMarcadorSemFaturamento': null,
    'config.sistema.mobile.qtdDiasMarcadorSemFaturamento': null,
  })
  const desligados = await ClienteMarcador.loadConfiguracoesMarcadores()
  expect(await marcadores({ idCliente: 10003 }, desligados)).toMatchObject({
    exibeMarcadorSemFaturamento: false,
    marcadorClienteBloqueado: true,
  })
  expect((await marcadores({ idCliente: 10003, bloqueado: false })).marcadorClienteBloqueado).toBe(false)
})

it('leaves off a marker that it could not read, and sets the others', async () => {
  await BaseDados.execute('DROP TABLE NotaFiscal')
  expect(await marcadores({ idCliente: 10003 })).toMatchObject({
    exibeMarcadorSemFaturamento: false,
    marcadorClienteBloqueado: true,
  })
})
