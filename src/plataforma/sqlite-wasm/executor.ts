import iniciaSqlite, { type Database, type PreparedStatement, type Sqlite3Static } from '@sqlite.org/sqlite-wasm'
import { type Comando, ErroSQL, type Resultado, type Valor } from './contrato'

/** Prepared statements that stay ready: a batch repeats few texts many times. */
const PREPARADOS = 20

/** Runs statements on one connection of SQLite compiled to WebAssembly; shared by the browser's worker and Node. */
export class Executor {
  private readonly preparados = new Map<string, PreparedStatement>()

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
        const { message, resultCode } = erro as { message: string; resultCode?: number }
        resultados.push(new ErroSQL(message, resultCode))
        break
      }
    }
    return resultados
  }

  emTransacao(): boolean {
    // The package's types leave this function out.
    const capi = this.sqlite3.capi as unknown as { sqlite3_get_autocommit(banco: Database): number }
    return capi.sqlite3_get_autocommit(this.banco) === 0
  }

  fecha(): void {
    for (const preparado of this.preparados.values()) preparado.finalize()
    this.preparados.clear()
    this.banco.close()
  }

  private executa({ sql, valores }: Comando): Resultado {
    const preparado = this.prepara(sql)
    try {
      if (valores.length) preparado.bind(valores)
      valores.forEach((valor, i) => {
        // The package would store a whole number beyond 64 bits as another one.
        if (Number.isInteger(valor) && !Number.isSafeInteger(valor)) {
          this.sqlite3.capi.sqlite3_bind_double(preparado, i + 1, valor as number)
        }
      })
      const linhas: Valor[][] = []
      while (preparado.step()) linhas.push(preparado.get([]) as Valor[])
      return {
        colunas: preparado.columnCount ? preparado.getColumnNames() : [],
        linhas,
        idInserido: Number(this.sqlite3.capi.sqlite3_last_insert_rowid(this.banco)),
        alteradas: Number(this.banco.changes()),
      }
    } finally {
      preparado.reset(true)
    }
  }

  private prepara(sql: string): PreparedStatement {
    let preparado = this.preparados.get(sql)
    this.preparados.delete(sql)
    preparado ??= this.banco.prepare(sql)
    // The last one used is the last to go.
    this.preparados.set(sql, preparado)
    if (this.preparados.size > PREPARADOS) {
      const [maisAntigo] = this.preparados as unknown as [[string, PreparedStatement]]
      maisAntigo[1].finalize()
      this.preparados.delete(maisAntigo[0])
    }
    return preparado
  }
}

export function carregaSqlite(): Promise<Sqlite3Static> {
  // Every failure reaches its caller; the package would write it to the console too.
  Object.assign(globalThis, { sqlite3ApiConfig: { warn: () => {} } })
  return iniciaSqlite()
}
