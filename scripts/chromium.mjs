// Where this machine's Chromium is: the variable CHROMIUM, the search path, or the usual places.
import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'

const NOMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome.exe']
const LUGARES = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
]

export function chromium() {
  const pastas = (process.env.PATH ?? '').split(delimiter)
  const candidatos = [
    process.env.CHROMIUM,
    ...pastas.flatMap((pasta) => NOMES.map((nome) => join(pasta, nome))),
    ...LUGARES,
  ]
  return candidatos.find((caminho) => caminho && existsSync(caminho))
}
