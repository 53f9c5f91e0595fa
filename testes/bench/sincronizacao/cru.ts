/** Worker with the shortest program that fills a phone: it fetches the pages named and stores their rows. */
import iniciaSqlite, { type BindableValue, type PreparedStatement } from '@sqlite.org/sqlite-wasm'
import type { DefinicaoEntidade } from '@/dados/db/Definicao'
import { Entidade } from '@/dados/db/Entidade'

import type { Registro } from '@/dados/db/Entidades'

const SERVICO = '/TVNKandoroWS/v2/'
const CABECALHOS = { contexto: 'lojamodelo', 'versao-app': '1', plataforma: 'Android', 'revisao-db': '42' }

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
    banco.exec(`CREATE TABLE ${info.nome} (${colunas}${chave === 'id' ? '' : `, PRIMARY KEY (${chave})`})`)
    tabelas.set(info.nome, { info, comando: banco.prepare(info.sql.insertOrUpdate) })
  }
  function grava(entidade: string, registros: Registro[]) {
    const { info, comando } = tabelas.get(entidade) ?? {}
    for (const registro of (info && registros) || []) {
      const valores = info?.colunas.map(({ variavel }) => (registro[variavel] ?? null) as BindableValue)
      comando?.bind(valores as BindableValue[]).stepReset()
      const chave = Object.fromEntries(info?.pk.map(({ variavel }) => [variavel, registro[variavel]]) ?? [])
      for (const [nome, filhos] of Object.entries(registro)) {
        if (Array.isArray(filhos))
          grava(
            nome,
            filhos.map((filho) => ({ ...chave, ...filho })),
          )
      }
    }
  }

  const inicio = performance.now()
  banco.exec('BEGIN')
  for (const definicao of (await busca('dicionario/estrutura?contexto=lojamodelo')).entidades) cria(definicao)
  for (const pagina of paginas) {
    const resposta = await busca(pagina)
    grava(pagina.split('?')[0] as string, resposta.data ?? resposta)
  }
  banco.exec('COMMIT')
  return { cru: performance.now() - inicio, linhas: banco.changes(true) }
}

async function busca(caminho: string) {
  return (await fetch(SERVICO + caminho, { headers: CABECALHOS })).json()
}
