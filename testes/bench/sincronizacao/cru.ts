/**
 * Worker with the fastest known program that fills a phone: it stores the rows of each page as JSON through
 * `json_each` while the next page travels.
 */
import iniciaSqlite, { type PreparedStatement } from '@sqlite.org/sqlite-wasm'
import type { DefinicaoEntidade } from '@/dados/db/Definicao'
import { Entidade } from '@/dados/db/Entidade'

import type { Registro } from '@/dados/db/Entidades'

const SERVICO = '/TVNKandoroWS/v2/'
const CABECALHOS = { contexto: 'lojamodelo', 'versao-app': '1', plataforma: 'Android', 'revisao-db': '42' }

// A failure is thrown again from a timer, outside the promise chain, so that it reaches the page
// as the worker's error event; an unhandled rejection inside a worker would not.
self.onmessage = ({ data }: MessageEvent<string[]>) =>
  mede(data).then(self.postMessage, (erro) =>
    setTimeout(() => {
      throw erro
    }),
  )

async function mede(paginas: string[]) {
  const sqlite3 = await iniciaSqlite()
  const pasta = await sqlite3.installOpfsSAHPoolVfs({ name: 'cru', clearOnInit: true })
  const banco = new pasta.OpfsSAHPoolDb('/cru.db')
  const body = new URLSearchParams({ usuario: 'ana', senha: btoa('campo123') })
  await fetch(`${SERVICO}auth/login?contexto=lojamodelo`, { method: 'POST', body })

  const tabelas = new Map<string, { info: Entidade; comando: PreparedStatement }>()
  function cria(definicao: DefinicaoEntidade) {
    const info = new Entidade(definicao)
    const colunas = info.colunas.map(({ nome, tipo }) => `${nome} ${tipo}`)
    const chave = info.pk[0]?.autoIncrement ? 'id' : info.getPkNome()
    // The column array turns into text joined by commas. Where the key is the plain `id`, no key
    // clause is added here.
    banco.exec(`CREATE TABLE ${info.nome} (${colunas}${chave === 'id' ? '' : `, PRIMARY KEY (${chave})`})`)
    tabelas.set(info.nome, { info, comando: banco.prepare(info.sql.insertOrUpdateMassa.sql) })
  }
  // Stores one page, then calls itself for the lists nested in its records. A name without a
  // table, or an empty list, ends the recursion without a word.
  function grava(entidade: string, registros: Registro[]) {
    const tabela = tabelas.get(entidade)
    if (!tabela || !registros.length) return
    const { info, comando } = tabela
    // The statement tells values apart by position, so they follow the column order; a field that
    // a record lacks becomes null in the JSON.
    const linhas = registros.map((registro) => info.colunas.map(({ variavel }) => registro[variavel]))
    comando.bind([JSON.stringify(linhas)]).stepReset()
    // The first record decides which fields count as nested lists.
    for (const [nome, valor] of Object.entries(registros[0] as Registro)) {
      if (!Array.isArray(valor)) continue
      const filhos = registros.flatMap((registro) => {
        // Children receive the key of their parent, and their own fields win: parent key {
        // idProduto: 7 } and child { sequencia: 1 } give { idProduto: 7, sequencia: 1 }.
        const chave = Object.fromEntries(info.pk.map(({ variavel }) => [variavel, registro[variavel]]))
        return ((registro[nome] ?? []) as Registro[]).map((filho) => ({ ...chave, ...filho }))
      })
      grava(nome, filhos)
    }
  }

  // The clock leaves out the start of SQLite and the login, but includes the dictionary and the
  // final commit.
  const inicio = performance.now()
  banco.exec('BEGIN')
  for (const definicao of (await busca('dicionario/estrutura?contexto=lojamodelo')).entidades) cria(definicao)
  let proxima = busca(paginas[0] as string)
  for (const [i, pagina] of paginas.entries()) {
    const resposta = await proxima
    const seguinte = paginas[i + 1]
    // The next request leaves before the rows at hand are written, since `grava` blocks this
    // thread; it runs at most one page ahead.
    if (seguinte) proxima = busca(seguinte)
    grava(pagina.split('?')[0] as string, resposta.data ?? resposta)
  }
  banco.exec('COMMIT')
  // With `true` the count covers the whole connection, so nested rows are in it too.
  return { cru: performance.now() - inicio, linhas: banco.changes(true) }
}

async function busca(caminho: string) {
  return (await fetch(SERVICO + caminho, { headers: CABECALHOS })).json()
}
