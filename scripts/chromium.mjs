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
  return [process.env.CHROMIUM, procuraPrograma(NOMES), ...LUGARES].find((caminho) => caminho && existsSync(caminho))
}

/** The first program on the search path that bears one of these names. */
export function procuraPrograma(nomes) {
  const pastas = (process.env.PATH ?? '').split(delimiter)
  return pastas.flatMap((pasta) => nomes.map((nome) => join(pasta, nome))).find(existsSync)
}
