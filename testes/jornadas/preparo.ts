/** Builds the app once for all journeys, with the pages' own address as the company's. */
import { build } from 'vite'
import { empresaDemonstracao } from '../../servidor/vite.ts'
import { PASTA } from './app.ts'

export default async function preparo() {
  await build({
    logLevel: 'error',
    plugins: [empresaDemonstracao()],
    build: { outDir: PASTA, emptyOutDir: true },
  })
}
