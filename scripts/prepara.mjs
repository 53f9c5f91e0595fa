// Brings a fresh clone to the point where the checks can run: packages, and a browser where this machine can get one.
// The browser is Chromium, or WebKit with the argument `webkit`.
import { spawnSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { chromium, procuraPrograma } from './chromium.mjs'

const NAVEGADORES = {
  chromium: {
    isPresente: chromium,
    pacotes: 'chromium fonts-liberation',
    falta: 'No Chromium found for the browser journeys: install one, or name it in the variable CHROMIUM.',
  },
  webkit: {
    isPresente: () => ['WPEWebDriver', 'cog', 'weston'].every((nome) => procuraPrograma([nome])),
    pacotes: 'wpewebkit-driver cog weston libgl1-mesa-dri libegl-mesa0 libgles2 fonts-liberation',
    falta: 'The WebKit journey needs Linux with the programs WPEWebDriver, cog and weston, and Mesa to draw with.',
  },
}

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

const { isPresente, pacotes, falta } = NAVEGADORES[process.argv[2] ?? 'chromium']
if (!isPresente()) {
  if (process.platform === 'linux' && process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    executa('apt-get', ['update', '-qq'])
    executa('apt-get', ['install', '-y', '-qq', '--no-install-recommends', ...pacotes.split(' ')])
  }
  if (!isPresente()) {
    console.error(`${falta}\nOn Debian 12, as root: apt-get install ${pacotes}`)
    process.exit(1)
  }
}
