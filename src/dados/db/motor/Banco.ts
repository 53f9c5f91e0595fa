import { type Arquivo, type Comando, ErroSQL, type Resultado, sqlite } from '@/plataforma/sqlite'

/** A write that waits longer for another's transaction fails, so that no screen hangs. */
const LIMITE_ESPERA = 30_000
const SQLITE_BUSY = 5

/** One database file: its only connection, opened on first use, and the order in which writers take turns on it. */
export class Banco {
  private arquivo?: Promise<Arquivo>
  private ocupado = false
  private readonly esperando: (() => void)[] = []

  constructor(readonly nome: string) {}

  async lote(comandos: Comando[]): Promise<(Resultado | ErroSQL)[]> {
    return (await this.abre()).lote(comandos)
  }

  /** A file that couldn't be opened has none: whoever wanted to write it gives his turn back. */
  async emTransacao(): Promise<boolean> {
    return (await this.arquivo)?.emTransacao() ?? false
  }

  /** Waits until no one else writes; `passaVez` ends the turn. */
  pegaVez(): Promise<void> {
    if (!this.ocupado) {
      this.ocupado = true
      return Promise.resolve()
    }
    return new Promise((resolve, reject) => {
      const entra = () => {
        clearTimeout(limite)
        resolve()
      }
      const limite = setTimeout(() => {
        this.esperando.splice(this.esperando.indexOf(entra), 1)
        reject(new ErroSQL('Outra gravação ainda está em andamento. Tente novamente em instantes.', SQLITE_BUSY))
      }, LIMITE_ESPERA)
      this.esperando.push(entra)
    })
  }

  passaVez(): void {
    const proximo = this.esperando.shift()
    if (proximo) proximo()
    else this.ocupado = false
  }

  async apaga(): Promise<void> {
    await this.pegaVez()
    try {
      const aberto = await this.arquivo
      this.arquivo = undefined
      await aberto?.fecha()
      await sqlite.apaga(this.nome)
    } finally {
      this.passaVez()
    }
  }

  private abre(): Promise<Arquivo> {
    if (!this.arquivo) {
      const arquivo = sqlite.abre(this.nome)
      this.arquivo = arquivo
      arquivo.catch(() => {
        if (this.arquivo === arquivo) this.arquivo = undefined
      })
    }
    return this.arquivo
  }
}

const bancos = new Map<string, Banco>()

export function buscaBanco(nome: string): Banco {
  let banco = bancos.get(nome)
  if (!banco) {
    banco = new Banco(nome)
    bancos.set(nome, banco)
  }
  return banco
}
