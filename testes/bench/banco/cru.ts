/** Worker with the shortest program that stores the rows: one prepared statement, bound row by row. */
import iniciaSqlite from '@sqlite.org/sqlite-wasm'
import { COLUNAS, criaLinha, QUANTIDADE } from './linhas'

self.onmessage = async () => {
  const sqlite3 = await iniciaSqlite()
  const pasta = await sqlite3.installOpfsSAHPoolVfs({ name: 'cru', clearOnInit: true })
  const banco = new pasta.OpfsSAHPoolDb('/cru.db')
  const linhas = Array.from({ length: QUANTIDADE }, (_, i) => Object.values(criaLinha(i)))
  banco.exec(`CREATE TABLE Produto (${COLUNAS.map(({ nome, tipo }) => `${nome} ${tipo}`)}, PRIMARY KEY (id_Produto))`)
  const inicio = performance.now()
  banco.exec('BEGIN')
  const comando = banco.prepare(`INSERT OR REPLACE INTO Produto VALUES (${COLUNAS.map(() => '?')})`)
  for (const linha of linhas) comando.bind(linha).stepReset()
  banco.exec('COMMIT')
  const tempo = performance.now() - inicio
  comando.finalize()
  banco.close()
  await pasta.removeVfs()
  self.postMessage(tempo)
}
