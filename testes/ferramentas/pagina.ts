import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { chromium, type Page } from 'playwright-core'
import { build } from 'vite'
import { chromium as caminhoChromium } from '../../scripts/chromium.mjs'
import { serveApp } from '../jornadas/app'
import { fotografaSeFalhar } from '../jornadas/fotos'

const raiz = fileURLToPath(new URL('../..', import.meta.url))

/** Builds one page of the tests, named by its path from the project's root, and opens it in a browser. */
export async function abrePaginaTeste(caminho: string) {
  const pasta = await mkdtemp(join(tmpdir(), 'vorn-pagina-'))
  const paginas = join(pasta, 'paginas')
  await build({
    root: raiz,
    logLevel: 'error',
    build: { outDir: paginas, rollupOptions: { input: join(raiz, caminho) } },
  })
  const servidor = await serveApp({ clientes: 1, produtos: 1 }, paginas)
  // A profile on the disk: a private window would keep its files in memory.
  const contexto = await chromium.launchPersistentContext(join(pasta, 'perfil'), { executablePath: caminhoChromium() })
  const abreAba = async (): Promise<Page> => {
    const aba = await contexto.newPage()
    aba.setDefaultTimeout(45_000)
    fotografaSeFalhar(aba)
    await aba.goto(new URL(caminho, servidor.endereco).href)
    return aba
  }
  return {
    page: await abreAba(),
    abreAba,
    async encerra() {
      await contexto.close()
      await servidor.fecha()
      await rm(pasta, { recursive: true, force: true })
    },
  }
}
