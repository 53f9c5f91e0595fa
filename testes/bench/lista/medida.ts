/**
 * A list of 20,000 products with three joined tables: what the app adds to its bare statement, and how long a slow
 * phone takes from the answer to the rows on the screen.
 */
import { criaEmpresa } from '@servidor/empresa'
import { abrePaginaTeste } from '../../ferramentas/pagina'
import type { Tabela } from './pagina'

const VOLTAS = 16
const TABELAS = ['Marca', 'Linha', 'GrupoProduto', 'Produto']

type Pagina = Record<string, (argumento?: unknown) => Promise<number>>

export default async function mede(): Promise<Record<string, number>> {
  const { page, encerra } = await abrePaginaTeste('testes/bench/lista/index.html')
  const roda = (funcao: string, argumento?: unknown) =>
    page.evaluate(([nome, valor]) => (globalThis as unknown as Pagina)[nome as string]?.(valor), [funcao, argumento])
  await roda('prepara', dadosEmpresa())
  const tempos = { medeLista: [] as number[], medeCru: [] as number[] }
  // Turn about, each first in its turn: the machine's moods and the other's garbage meet both.
  for (let volta = 0; volta < VOLTAS; volta++) {
    const ordem = volta % 2 ? (['medeLista', 'medeCru'] as const) : (['medeCru', 'medeLista'] as const)
    for (const qual of ordem) tempos[qual].push((await roda(qual)) as number)
  }
  const cdp = await page.context().newCDPSession(page)
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const pinturas: number[] = []
  for (let volta = 0; volta < VOLTAS; volta++) pinturas.push((await roda('medePintura')) as number)
  await encerra()
  // Whatever else runs on the machine only adds time.
  const [daLista, doCru] = [Math.min(...tempos.medeLista), Math.min(...tempos.medeCru)]
  return {
    'lista.consulta': daLista / doCru,
    'lista.consulta.ms': daLista,
    'lista.cru.ms': doCru,
    'lista.pintura': Math.min(...pinturas),
  }
}

function dadosEmpresa(): Tabela[] {
  const empresa = criaEmpresa({ clientes: 1, produtos: 20_000 })
  return empresa.dicionario.entidades
    .filter(({ nome }) => TABELAS.includes(nome))
    .map((definicao) => ({ definicao, linhas: [...empresa.linhas(definicao.nome)] }))
}
