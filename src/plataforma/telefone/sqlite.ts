import { CapacitorSQLite, type CapacitorSQLitePlugin, SQLiteConnection } from '@capacitor-community/sqlite'
import { type Comando, ErroSQL, falhaAoAbrir, isLeitura, type Motor, type Resultado, type Valor } from '../sqlite'
import { comApelidos } from './apelidos'

/** The phone's native SQLite: the same modern version on every phone, in files that the system never empties. */
export function sqliteTelefone(plataforma: 'android' | 'ios', plugin: CapacitorSQLitePlugin = CapacitorSQLite): Motor {
  const conexoes = new SQLiteConnection(plugin)
  const liberados = new Map<string, Promise<void>>()
  const cria = async (nome: string) => {
    try {
      if (!liberados.has(nome)) liberados.set(nome, liberaDaPaginaAnterior(plugin, nome))
      await liberados.get(nome)
      return await conexoes.createConnection(nome, false, 'no-encryption', 1, false)
    } catch (erro) {
      const semPlugin = (erro as { code?: string }).code === 'UNIMPLEMENTED'
      throw falhaAoAbrir(semPlugin ? new ErroSQL('Plugin de acesso a base de dado SQLite não carregado!') : erro)
    }
  }

  return {
    async abre(nome) {
      const banco = await cria(nome)
      try {
        await banco.open()
        // A battery that dies right after a commit must not undo it: the journal's removal has to reach the disk too.
        await banco.run('PRAGMA synchronous = EXTRA', [], false)
      } catch (erro) {
        await conexoes.closeConnection(nome, false).catch(() => {})
        throw falhaAoAbrir(erro)
      }

      async function executa({ sql, valores }: Comando): Promise<Resultado> {
        const resultado: Resultado = { colunas: [], linhas: [], idInserido: 0, alteradas: 0 }
        if (sql === 'BEGIN') await banco.beginTransaction()
        else if (sql === 'COMMIT') await banco.commitTransaction()
        else if (sql === 'ROLLBACK') await desfaz()
        else {
          const comando = plataforma === 'ios' ? marcaInteiros(sql, valores) : sql
          if (isLeitura(sql)) {
            const { consulta, le } = comApelidos(comando)
            Object.assign(resultado, le((await banco.query(consulta, valores)).values ?? []))
          } else {
            // Before a plain DELETE the plugin reads the columns of every table.
            const { changes } = await banco.run(comando.replace(/^\s*DELETE\b/i, '/**/DELETE'), valores, false)
            resultado.idInserido = changes?.lastId ?? 0
            resultado.alteradas = changes?.changes ?? 0
          }
        }
        return resultado
      }

      /** The plugin goes on counting a transaction that a full disk has ended, on iOS even after this call. */
      async function desfaz(): Promise<void> {
        await banco.rollbackTransaction().catch((erro) => {
          if (!/no transaction is active/.test(erro.message)) throw erro
        })
      }

      return {
        async lote(comandos) {
          const resultados: (Resultado | ErroSQL)[] = []
          while (resultados.length < comandos.length && !(resultados.at(-1) instanceof ErroSQL)) {
            // Reads change nothing, so they needn't wait for each other's way back over the bridge.
            const restantes = comandos.slice(resultados.length)
            const leituras = restantes.findIndex(({ sql }) => !isLeitura(sql))
            const juntos = restantes.slice(0, leituras < 0 ? undefined : Math.max(leituras, 1))
            const respostas = await Promise.all(juntos.map((comando) => executa(comando).catch(traduz)))
            const falha = respostas.findIndex((resposta) => resposta instanceof ErroSQL)
            resultados.push(...respostas.slice(0, falha < 0 ? undefined : falha + 1))
          }
          return resultados
        },
        emTransacao: async () => (await banco.isTransactionActive()).result === true,
        fecha: () => conexoes.closeConnection(nome, false),
      }
    },

    async apaga(nome) {
      const banco = await cria(nome)
      try {
        await banco.delete()
      } finally {
        await conexoes.closeConnection(nome, false)
      }
    },
  }
}

/**
 * The native half outlives a reload of the page, with its connections and an open transaction. Closed with that
 * transaction standing, Android keeps the file locked. As a rule nothing was left, and both calls are refused.
 */
async function liberaDaPaginaAnterior(plugin: CapacitorSQLitePlugin, database: string): Promise<void> {
  await plugin.rollbackTransaction({ database }).catch(() => {})
  await plugin.closeConnection({ database, readonly: false }).catch(() => {})
}

/** On iOS every number arrives as a real: in a text column 12 would become "12.0". */
function marcaInteiros(sql: string, valores: Valor[]): string {
  let posicao = 0
  return sql.replace(/'[^']*'|"[^"]*"|\?/g, (trecho) => {
    if (trecho !== '?') return trecho
    // The plus keeps the column's own rules of comparison.
    return Number.isSafeInteger(valores[posicao++]) ? '+CAST(? AS INTEGER)' : trecho
  })
}

function traduz(erro: { message?: string }): ErroSQL {
  return new ErroSQL(erro.message ?? String(erro))
}
