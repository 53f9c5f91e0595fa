// Brings a fresh clone to the point where the checks can run: packages, and a Chromium where this machine can get one.
import { spawnSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { chromium } from './chromium.mjs'

const raiz = fileURLToPath(new URL('..', import.meta.url))
const executa = (comando, argumentos) =>
  spawnSync(comando, argumentos, {
    cwd: raiz,
    stdio: 'inherit',
    shell: process.platform === 'win32',
    // Nobody is there to answer a package's questions.
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
  }).status === 0

const instalado = `${raiz}node_modules/.package-lock.json`
if (!existsSync(instalado) || statSync(instalado).mtimeMs < statSync(`${raiz}package-lock.json`).mtimeMs) {
  if (!executa('npm', ['install', '--no-audit', '--no-fund'])) process.exit(1)
}

if (!chromium()) {
  if (process.platform === 'linux' && process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    executa('apt-get', ['update', '-qq'])
    executa('apt-get', ['install', '-y', '-qq', '--no-install-recommends', 'chromium', 'fonts-liberation'])
  }
  if (!chromium()) {
    console.error('No Chromium found for the browser journeys: install one, or name it in the variable CHROMIUM.')
    process.exit(1)
  }
}
