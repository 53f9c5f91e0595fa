/** What the app adds to the bare engine when it stores 100,000 rows, as an import does. */
import { abrePaginaTeste } from '../../ferramentas/pagina.ts'

const VOLTAS = 5

export default async function mede(): Promise<Record<string, number>> {
  const { page, encerra } = await abrePaginaTeste('testes/bench/banco/index.html')
  const roda = (programa: string) =>
    page.evaluate((nome) => (globalThis as unknown as Record<string, () => Promise<number>>)[nome]?.() ?? 0, programa)
  const cru: number[] = []
  const aplicativo: number[] = []
  // Turn about, so that the machine's moods meet both.
  for (let volta = 0; volta < VOLTAS; volta++) {
    cru.push(await roda('medeCru'))
    aplicativo.push(await roda('medeAplicativo'))
  }
  await encerra()
  const [doApp, doCru] = [mediana(aplicativo), mediana(cru)]
  return { 'banco.gravacao': doApp / doCru, 'banco.gravacao.ms': doApp, 'banco.cru.ms': doCru }
}

const mediana = (valores: number[]) => [...valores].sort((a, b) => a - b)[valores.length >> 1] as number
