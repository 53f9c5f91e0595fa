/** Worker with the fastest known program that stores the rows: thousands at a time, as JSON through `json_each`. */
import iniciaSqlite from '@sqlite.org/sqlite-wasm'
import { COLUNAS, criaLinha, FATIA, QUANTIDADE } from './linhas'

// On a message, fills a new table with the rows of linhas.ts in one transaction and posts back the
// milliseconds from BEGIN until COMMIT is done. Loading the engine, building the rows and creating
// the table stay outside that time, while turning each slice into JSON counts.
self.onmessage = async () => {
  const sqlite3 = await iniciaSqlite()
  const pasta = await sqlite3.installOpfsSAHPoolVfs({ name: 'cru', clearOnInit: true })
  const banco = new pasta.OpfsSAHPoolDb('/cru.db')
  const linhas = Array.from({ length: QUANTIDADE }, (_, i) => Object.values(criaLinha(i)))
  banco.exec(`CREATE TABLE Produto (${COLUNAS.map(({ nome, tipo }) => `${nome} ${tipo}`)}, PRIMARY KEY (id_Produto))`)
  const inicio = performance.now()
  banco.exec('BEGIN')
  const comando = banco.prepare(
    `INSERT OR REPLACE INTO Produto SELECT ${COLUNAS.map((_, i) => `value->>${i}`)} FROM json_each(?)`,
  )
  // 100,000 rows in slices of 3,000 make 34 runs, the last with 1,000 rows.
  for (let i = 0; i < linhas.length; i += FATIA) comando.bind([JSON.stringify(linhas.slice(i, i + FATIA))]).stepReset()
  banco.exec('COMMIT')
  const tempo = performance.now() - inicio
  comando.finalize()
  banco.close()
  await pasta.removeVfs()
  self.postMessage(tempo)
}
