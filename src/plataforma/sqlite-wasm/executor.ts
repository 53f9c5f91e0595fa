import type { Database, PreparedStatement, Sqlite3Static } from '@sqlite.org/sqlite-wasm'
import { type Comando, ErroSQL, type Resultado, type Valor } from './contrato'

/** Runs statements on one connection of SQLite compiled to WebAssembly; shared by the browser's worker and Node. */
export class Executor {
  constructor(
    private readonly sqlite3: Sqlite3Static,
    private readonly banco: Database,
  ) {}

  lote(comandos: Comando[]): (Resultado | ErroSQL)[] {
    const resultados: (Resultado | ErroSQL)[] = []
    for (const comando of comandos) {
      try {
        resultados.push(this.executa(comando))
      } catch (erro) {
        resultados.push(new ErroSQL((erro as Error).message, (erro as { resultCode?: number }).resultCode))
        break
      }
    }
    return resultados
  }

  emTransacao(): boolean {
    return (
      (this.sqlite3.capi as unknown as { sqlite3_get_autocommit(banco: Database): number }).sqlite3_get_autocommit(
        this.banco,
      ) === 0
    )
  }

  fecha(): void {
    this.banco.close()
  }

  private executa({ sql, valores }: Comando): Resultado {
    const comando: PreparedStatement = this.banco.prepare(sql)
    try {
      if (valores.length) comando.bind(valores)
      const linhas: Valor[][] = []
      while (comando.step()) linhas.push(comando.get([]) as Valor[])
      return {
        colunas: comando.columnCount ? comando.getColumnNames() : [],
        linhas,
        idInserido: Number(this.sqlite3.capi.sqlite3_last_insert_rowid(this.banco)),
        alteradas: Number(this.banco.changes()),
      }
    } finally {
      comando.finalize()
    }
  }
}
