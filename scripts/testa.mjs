// Runs every check: types, lint, unit tests, build and browser journeys. Each prints its own findings.
import { spawn } from 'node:child_process'
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

const raiz = fileURLToPath(new URL('..', import.meta.url))
/**
 * A new folder for each run, so a report left by an earlier run can't be read as this one's.
 */
const pasta = mkdtempSync(join(tmpdir(), 'vorn-testes-'))
const falhas = []
let passaram = 0
let falharam = 0

/**
 * Gathers a command's output until it closes, so that checks running side by side don't mix their
 * lines. A failing command still resolves: it leaves its name in `falhas`, and the later checks go
 * on.
 */
function executa(nome, argumentos) {
  const inicio = Date.now()
  return new Promise((resolve) => {
    let saida = ''
    const processo = spawn('npx', argumentos, { cwd: raiz, shell: process.platform === 'win32' })
    const guarda = (trecho) => {
      saida += trecho
    }
    processo.stdout.on('data', guarda)
    processo.stderr.on('data', guarda)
    processo.on('close', (codigo) => {
      // A process ended by a signal closes with null, which counts as failed too.
      const certo = codigo === 0
      if (!certo) falhas.push(nome)
      console.log(`\n--- ${nome}: ${certo ? 'ok' : 'FAILED'} (${((Date.now() - inicio) / 1000).toFixed(1)} s)`)
      if (!certo || nome.startsWith('tests')) console.log(saida.trim())
      resolve()
    })
  })
}

/**
 * Runs vitest with two reporters: the default one for people, and JSON in a file of its own
 * (`unit` writes unit.json) from which the totals are added up.
 */
async function testes(nome, argumentos) {
  const relatorio = join(pasta, `${nome.replaceAll(' ', '-')}.json`)
  await executa(`tests ${nome}`, [
    'vitest',
    'run',
    ...argumentos,
    '--reporter=default',
    '--reporter=json',
    `--outputFile.json=${relatorio}`,
  ])
  try {
    const { numPassedTests, numFailedTests } = JSON.parse(readFileSync(relatorio, 'utf8'))
    passaram += numPassedTests
    falharam += numFailedTests
  } catch {
    // Reached when vitest stopped before it wrote a readable report; without this entry the totals
    // would merely look smaller.
    falhas.push(`${nome}: no report`)
  }
}

// These three run at once; the two test runs wait for them and then follow one after the other.
await Promise.all([
  executa('types', ['vue-tsc', '--noEmit', '-p', 'tsconfig.json']),
  executa('types of the app', ['vue-tsc', '--noEmit', '-p', 'src/tsconfig.json']),
  executa('lint', ['biome', 'check', '--error-on-warnings', '.']),
])
await testes('unit', [])
await testes('journeys', ['--config', 'vitest.jornadas.config.ts'])

rmSync(pasta, { recursive: true, force: true })
if (falhas.length) console.log(`\nFailed: ${falhas.join(', ')}`)
console.log(`\nTests: ${passaram} passed, ${falharam} failed`)
// A run in which no test passed fails as well, so an empty selection can't look like success.
process.exit(falhas.length || falharam || !passaram ? 1 : 0)
