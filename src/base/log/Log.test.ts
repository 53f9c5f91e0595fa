/*
 * Runs the log against files on disk, with a phone and a fixed clock put in place of the real
 * ones. Entries are queued without waiting, so the tests that read a file await `getLogs` first.
 * The log keeps its profile name, history count and queue in its module, so they outlast a test
 * and have to be set anew.
 */
import { usaArquivosReais } from '@testes/ferramentas/arquivos'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { Diretorio } from '@/base/arquivos/Diretorio'
import { aparelho } from '@/plataforma/aparelho'
import { arquivos } from '@/plataforma/arquivos'
import { trocaPorta } from '@/plataforma/porta'
import { relogio } from '@/plataforma/relogio'
import { ErroSQL } from '@/plataforma/sqlite'
import { Log } from './Log'

let disco: Awaited<ReturnType<typeof usaArquivosReais>>
const desfaz: (() => void)[] = []

beforeEach(async () => {
  disco = await usaArquivosReais()
  // Near midnight in Brazil, already the next day in UTC.
  const agora = () => new Date('2026-03-05T23:30:00')
  // Without `noTelefone` an entry would reach only the console.
  desfaz.push(trocaPorta(aparelho, { noTelefone: true, plataforma: 'android' }), trocaPorta(relogio, { agora }))
  Log.setQuantidadeHistoricoLog(0)
})

afterEach(async () => {
  // Emptying the list keeps the next test from undoing these swaps again.
  for (const volta of desfaz.splice(0)) volta()
  await disco.desfaz()
})

function entra(contexto: string, usuario: string) {
  Diretorio.defineContexto(contexto)
  Log.setNome(contexto + usuario)
}

test('writes each of 200 simultaneous entries to its own company, without a password', async () => {
  const empresas = ['acme', 'lojamodelo']
  for (let numero = 0; numero < 200; numero++) {
    const empresa = empresas[numero % 2] as string
    // The profile changes between entries while earlier ones still wait, so folder and file name
    // must be taken at the call.
    entra(empresa, 'ana')
    const segredos = {
      senha: 'campo123',
      cabecalhos: { 'vorn-token': 'campo123' },
      corpo: 'usuario=ana&senha=campo123',
    }
    if (numero % 3) Log.error({ empresa, numero, perfil: [segredos], json: JSON.stringify(segredos) })
    else Log.error(Object.assign(new Error('senha: campo123'), { empresa, numero, resposta: segredos }))
  }
  await Log.getLogs()

  for (const [resto, empresa] of empresas.entries()) {
    expect(await disco.lista(`${empresa}/log`)).toEqual([`Log_20260305_${empresa}ana.log`])
    const texto = await disco.le(`${empresa}/log/Log_20260305_${empresa}ana.log`)
    expect(texto).not.toContain('campo123')
    const linhas = texto
      .trimEnd()
      .split('\n')
      .map((linha) => JSON.parse(linha))
    // Even numbers went to the first company, odd ones to the second: 2 * posicao + resto gives 0,
    // 2 up to 198, or 1, 3 up to 199, in the order of the calls.
    expect(linhas.map(({ erro }) => [erro.empresa, erro.numero])).toEqual(
      Array.from({ length: 100 }, (_, posicao) => [empresa, 2 * posicao + resto]),
    )
  }
})

test('writes one line of JSON for an entry, and the text of a database failure after it', async () => {
  entra('acme', 'joao')
  const ciclo: Record<string, unknown> = { trocaSenha: true, quando: new Date(0) }
  ciclo.eu = ciclo
  Log.log('a\nb')
  Log.log()
  Log.error(ciclo)
  // A stack would bring paths of the machine into the expected line; JSON leaves out a field that
  // is undefined.
  Log.error(Object.assign(new ErroSQL('database is locked', 5), { stack: undefined }))
  await Log.getLogs()

  // The entry bears UTC, so 23:30 at UTC-3 reads 02:30 on 6 March, while the file name keeps the
  // local 5 March.
  const data = '"data":"2026-03-06T02:30:00.000Z"}'
  expect(await disco.le('acme/log/Log_20260305_acmejoao.log')).toBe(
    [
      `{"type":"LOG","erro":"a\\nb",${data}`,
      `{"type":"LOG",${data}`,
      `{"type":"ERROR","erro":{"trocaSenha":true,"quando":"1970-01-01T00:00:00.000Z","eu":"(circular)"},${data}`,
      `{"type":"ERROR","erro":{"name":"ErroSQL","message":"database is locked","mensagem":"database is locked","sqliteCode":5},${data}`,
      'SQLITE error message: database is locked',
      '',
    ].join('\n'),
  )
})

test('keeps the newest files of the profile and leaves those of others alone', async () => {
  const diretorio = await Diretorio.buscaDiretorioLog('acme')
  const dias = ['20260101', '20260102', '20260103']
  const nomes = [
    ...dias.flatMap((dia) => [`Log_${dia}_acmejo.log`, `Log_${dia}_acmejoao.log`]),
    'Screenshot_acmejo.png',
  ]
  for (const nome of nomes) await arquivos.escreve(diretorio + nome, '')
  // Must come before `entra`, whose `setNome` starts the removal with the count set by then.
  Log.setQuantidadeHistoricoLog(2)
  entra('acme', 'jo')

  const ficam = nomes.filter((nome) => nome !== 'Log_20260101_acmejo.log')
  // `setNome` returns before the removal is done, so the folder is polled until it matches.
  await expect.poll(() => disco.lista('acme/log')).toEqual(ficam)
  expect((await Log.getLogs()).map(({ name }) => name)).toEqual(['Log_20260102_acmejo.log', 'Log_20260103_acmejo.log'])
})
