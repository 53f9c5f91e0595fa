/*
 * Runs the report controllers against a database filled once with seven sales rows, and compares
 * the texts of their list blocks with the expected ones. The clock is replaced, so the variable
 * `agora` decides which day is today. Before each test it returns to 8 January 2026, and the
 * profile is stored and read back. `abre` loads a controller's list and gives its texts, while
 * `entraDeNovo` rebuilds the session from the stored profile to show what outlives a login. The
 * tests on contacts and on the flexible balance empty their own table first.
 */
import { textosBlocos } from '@testes/ferramentas/blocos'
import { abreDadosEmpresa } from '@testes/ferramentas/dadosEmpresa'
import { configura } from '@testes/ferramentas/tabelas'
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest'
import { Sessao } from '@/base/sessao/Sessao'
import { BaseDados } from '@/dados/db/BaseDados'
import { ConexaoConfiguracaoMobile, ConexaoGenerica } from '@/dados/db/ConexaoConfiguracaoMobile'
import { TipoPerfilUsuario } from '@/dados/model/perfis'
import { ControleVersaoMobile } from '@/dados/versao/ControleVersaoMobile'
import { PesquisaPalavra } from '@/empresa/configurador/ConfiguracaoPesquisaProduto'
import { Perfil } from '@/empresa/perfil/Perfil'
import { trocaPorta } from '@/plataforma/porta'
import { relogio } from '@/plataforma/relogio'
import { RelatorioContatosTelemarketingController } from './RelatorioContatosTelemarketingController'
import { RelatorioEstatisticoController, RelatorioEstatisticoDiarioController } from './RelatorioEstatisticoController'
import { RelatorioPeriodoVendasController } from './RelatorioPeriodoVendasController'
import { RelatorioSaldoFlexivelController } from './RelatorioSaldoFlexivelController'

/**
 * A date with a time but no zone is read as local time, so this is local midnight. The date alone
 * would be read as UTC and could fall on the day before.
 */
const dia = (texto: string) => new Date(`${texto}T00:00`)
let agora: Date
let idPerfil: number | undefined

beforeAll(async () => {
  await BaseDados.deleteDB(ConexaoGenerica)
  ConexaoConfiguracaoMobile.setConexaoGenerica()
  await ControleVersaoMobile.executa()
  await abreDadosEmpresa()
  // Comes after the company data is opened, so that only the rows below count in the sums.
  await BaseDados.excluirAll('RelatorioMobile')
  // Type 1 is expected as invoiced, 2 as returned, and 3 lowers only the total: January gives
  // 1000.01 + 50 - 200.02 - 7 = 842.99. Rows without some figures check that these count as zero.
  const vendas: [data: string, tipo: number, valorTotal?: number, quantidadeTotal?: number, pesoTotal?: number][] = [
    ['2025-12-31', 1, 10.1, 1, 0.5],
    ['2025-12-31', 2, 30.3, 3, 1.5],
    ['2026-01-01', 1, 1000.01, 10, 4],
    ['2026-01-01', 2, 200.02, 2, 1],
    ['2026-01-31', 1, 50],
    ['2026-01-31', 3, 7],
    ['2026-02-01', 1],
  ]
  for (const [data, tipo, valorTotal, quantidadeTotal, pesoTotal] of vendas) {
    const linha = { idRepresentante: 1, dataFaturamento: dia(data), tipo, valorTotal, quantidadeTotal, pesoTotal }
    await BaseDados.gravar('RelatorioMobile', linha)
  }
})
// `trocaPorta` runs at once, while the file loads; `afterAll` receives what it returns. The clock
// reads `agora` at each call, so a test moves today by assigning the variable.
afterAll(trocaPorta(relogio, { agora: () => agora }))

beforeEach(async () => {
  // Month 0 is January. Seven days back from the 8th is 1 January, which leaves the December rows
  // just outside the default period.
  agora = new Date(2026, 0, 8, 10)
  const ana = { nome: 'Ana', usuario: 'ana', senha: 'campo123', contexto: 'lojamodelo', idRepresentante: 1 }
  ;({ idPerfil } = await Perfil.gravar(ana))
  await entraDeNovo()
})

/** Only what was stored is known afterwards. */
async function entraDeNovo(dados = {}) {
  const [registro] = await Perfil.buscaRegistros({ idPerfil })
  // `dados` wins over the stored fields but exists in the session alone until something saves the
  // profile.
  Sessao.define(Perfil.cria({ ...registro, ...dados }))
}

async function abre({ lista }: { lista: Parameters<typeof textosBlocos>[0] & { carrega(): Promise<void> } }) {
  await lista.carrega()
  return textosBlocos(lista)
}

describe('statistics', () => {
  it("subtracts all that wasn't invoiced, and counts returned pieces in a day but not in a month", async () => {
    // January counts the 10 invoiced pieces only, while the day of 1 January below shows 12, with
    // the 2 returned. February appears although its one row has no figures.
    expect(await abre(RelatorioEstatisticoController())).toEqual([
      ['Fevereiro/2026', '0,00', '0,00', '0,000', '0,000', '0,00'],
      ['Janeiro/2026', '1.050,01', '200,02', '10,000', '4,000', '842,99'],
      ['Dezembro/2025', '10,10', '30,30', '1,000', '0,500', '-20,20'],
    ])
    const diario = RelatorioEstatisticoDiarioController({ data: dia('2026-01-01') })
    expect(await abre(diario)).toEqual([
      ['31/01/2026 - Sábado', '50,00', '0,00', '0,000', '0,000', '43,00'],
      ['01/01/2026 - Quinta', '1.000,01', '200,02', '12,000', '5,000', '799,99'],
    ])
    // Moving to the month before reloads the list by itself, so the texts are read without another
    // `abre`.
    await diario.mes?.avanca(-1)
    expect(textosBlocos(diario.lista)).toEqual([['31/12/2025 - Quarta', '10,10', '30,30', '4,000', '2,000', '-20,20']])
  })

  it('shows both end days of a range, and quantity and weight only where the company wants them', async () => {
    await configura({ 'config.exibeQuantidadePesoMobile': '2' })
    // The range starts at 18:00 but the sale of that day is stored at midnight. It must still be
    // found, so the hour of the start may not count.
    const intervalo = { dataInicial: new Date(2025, 11, 31, 18), dataFinal: dia('2026-01-01') }
    expect(await abre(RelatorioEstatisticoDiarioController(intervalo))).toEqual([
      ['01/01/2026 - Quinta', '1.000,01', '200,02', '799,99'],
      ['31/12/2025 - Quarta', '10,10', '30,30', '-20,20'],
    ])
  })
})

describe('sales period', () => {
  // TOTAL is the last value of a block, hence `at(-1)`. Without a block the result is undefined.
  const total = async () => (await abre(RelatorioPeriodoVendasController()))?.[0]?.at(-1)

  it('begins with today and the seven days before', async () => {
    expect(await abre(RelatorioPeriodoVendasController())).toEqual([['Resultado', '1.000,01', '200,02', '799,99']])
    // The period now starts on 2 January and meets no sale, which gives no block at all rather
    // than one with zeros.
    agora = dia('2026-01-09')
    expect(await abre(RelatorioPeriodoVendasController())).toEqual([])
  })

  // On 15 February the stored days still give December, -20.20, while the month before is now
  // January, 842.99. The demonstration gets both: 842.99 - 20.20 = 822.79.
  it.each([
    ['days chosen by hand as they were', 1, {}, '-20,20'],
    ['"Mês Anterior" as of the new day', 9, {}, '842,99'],
    ['everything for a demonstration', 1, { tipo: TipoPerfilUsuario.DEMONSTRACAO }, '822,79'],
  ])('opens after a new login with %s', async (_, periodoSelecionado, perfil, esperado) => {
    const { lista, periodo } = RelatorioPeriodoVendasController()
    // A synchronisation puts another profile object in place while the screen is kept.
    await entraDeNovo({ dataUltimaSincronizacao: '20260108100000' })
    // `aplicaFiltro` takes `Sessao.perfil` at the moment of the call. A profile held since the
    // screen was created would save over the synchronisation date checked below.
    await periodo.aplicaFiltro(dia('2025-12-01'), dia('2025-12-31'), periodoSelecionado)
    expect(textosBlocos(lista)?.[0]?.at(-1)).toBe('-20,20')

    agora = dia('2026-02-15')
    await entraDeNovo(perfil)
    expect(await total()).toBe(esperado)
    expect(Sessao.perfil?.dataUltimaSincronizacao).toBe('20260108100000')
  })

  it('keeps showing the period applied before when the new one could not be stored', async () => {
    const tela = RelatorioPeriodoVendasController()
    // The empty name makes the saving fail. `aplicaFiltro` then returns before it changes
    // `aplicado`, so the total remains that of 1 to 8 January.
    await entraDeNovo({ nome: '' })
    await tela.periodo.aplicaFiltro(dia('2025-12-01'), dia('2025-12-31'), 1)
    expect((await abre(tela))?.[0]?.at(-1)).toBe('799,99')
  })
})

it('searches the contacts within a period of its own, and lists all of it again at each showing', async () => {
  await BaseDados.excluirAll('ContatoTelemarketingNovo')
  const contatos = ['2025-12-31T23:59', '2026-01-01T00:00', '2026-01-08T23:59', '2026-01-09T00:00']
  for (const [indice, hora] of contatos.entries()) {
    // The `Z` puts the hours in UTC, on both sides of the limits of 1 to 8 January: contacts 2 and
    // 3 are just inside, 1 and 4 just outside. Even ids are Rita's.
    const contato = { idContato: indice + 1, dataHora: new Date(`${hora}Z`), nomeContato: indice % 2 ? 'Rita' : 'Davi' }
    await BaseDados.gravar('ContatoTelemarketingNovo', contato)
  }
  const tela = RelatorioContatosTelemarketingController()
  const ids = () => tela.lista.linhas?.map(({ idContato }) => idContato)
  const procura = (filtro: string) =>
    tela.pesquisar({
      filtro,
      campos: ['Cliente.Razao_Social', 'ContatoTelemarketingNovo.Nome_Contato'],
      configuracao: { pesquisaPalavra: PesquisaPalavra.TODAS },
    })

  // Rita also has contact 4, but it lies outside the period. Entering the screen again drops the
  // search and brings back 3.
  await procura('rita')
  expect(ids()).toEqual([2])
  await tela.aoEntrar()
  expect(ids()).toEqual([2, 3])

  await procura('davi')
  // Contact 4 is Rita's, so its presence shows that a new period drops the search for Davi as
  // well.
  await tela.periodo.aplicaFiltro(dia('2026-01-08'), dia('2026-01-09'), 1)
  expect(ids()).toEqual([3, 4])
  await entraDeNovo()
  await tela.aoEntrar()
  expect(ids()).toEqual([3, 4])
  // The contacts' period was stored as 1 in fields with an ending of their own, so that of the
  // sales report stays at 3.
  expect(RelatorioPeriodoVendasController().periodo.aplicado.periodoSelecionado).toBe(3)
})

// The first case gives 100 - 30 = 70, and 70 - 50 = 20. Absent fields count as zero, and so does
// the row of representative 2, since 1 is logged in.
it.each([
  [{ idRepresentante: 1, saldoBlv: 100, saldoDravik: -30, saldoMobile: -50 }, ['70,00', '-50,00', '20,00']],
  [{ idRepresentante: 1, saldoDravik: 5 }, ['5,00', '0,00', '5,00']],
  [{ idRepresentante: 2, saldoBlv: 100 }, ['0,00', '0,00', '0,00']],
])("adds up the logged representative's flexible balance from %j", async (linha, valores) => {
  await BaseDados.excluirAll('ControleFlex')
  await BaseDados.gravar('ControleFlex', linha)
  expect(await abre(RelatorioSaldoFlexivelController())).toEqual([['Saldo Flexível', ...valores]])
})
