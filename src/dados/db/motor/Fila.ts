import { ErroSQL, type Resultado, type Valor } from '@/plataforma/sqlite'
import { type Banco, buscaBanco } from './Banco'
import { type Andamento, type Instrucao, type Massa, rodaInstrucoes } from './instrucoes'

/** Statements that one message to the engine carries at most. */
const BASH_LIMIT = 1000
const ENCERRADA = 'A conexão foi encerrada antes da gravação.'

/**
 * The statements queued on one handle, and its transaction.
 *
 * On a transaction handle BEGIN comes with the first write, so that handles which only read stop no one. After a
 * failure inside the transaction everything on the handle fails until `desfaz` or `encerra`: never half a commit.
 */
export class Fila {
  private readonly banco: Banco
  private espera: Instrucao[] = []
  private relogio?: ReturnType<typeof setTimeout>
  private agendada = false
  private descarga: Promise<void> = Promise.resolve()
  private corrente: Promise<void> = Promise.resolve()
  private emTransacao = false
  private erro: unknown
  /** Rolled back since the last commit: a failed operation may still have writes under way, which mustn't be kept. */
  private desfeita = false
  private encerrada = false
  /** Writes made inside the transaction that must outlive its rollback. */
  private permanentes: Instrucao[] = []

  constructor(
    nome: string,
    private readonly transacional: boolean,
  ) {
    this.banco = buscaBanco(nome)
  }

  /** Queues a statement. Unless someone calls for it before, it goes once the present burst of calls is over. */
  enfileira(sql: string, valores: Valor[], escreve: boolean, massa?: Massa): Promise<Resultado> {
    this.relogio ??= setTimeout(() => void this.descarrega().catch(() => {}))
    return new Promise((resolve, reject) => {
      this.espera.push({ sql, valores, escreve, massa, permanente: false, resolve, reject })
    })
  }

  /** Runs what is queued; fails with the first failure. Calls made together share one message. */
  descarrega(): Promise<void> {
    this.paraRelogio()
    if (this.espera.length && !this.agendada) {
      this.agendada = true
      this.descarga = this.emSeguida(async () => {
        this.agendada = false
        const instrucoes = this.espera
        this.espera = []
        try {
          for (let i = 0; i < instrucoes.length; i += BASH_LIMIT) await this.roda(instrucoes.slice(i, i + BASH_LIMIT))
        } catch (erro) {
          // The slices after the failed one never run, and their callers wait too.
          for (const instrucao of instrucoes) instrucao.reject(erro)
          throw erro
        } finally {
          if (!this.agendada) this.descarga = Promise.resolve()
        }
      })
    }
    return this.descarga
  }

  /** Runs one statement ahead of what is queued. */
  executa(sql: string, valores: Valor[], escreve: boolean, permanente = false): Promise<Resultado> {
    return new Promise((resolve, reject) => {
      this.emSeguida(() => this.roda([{ sql, valores, escreve, permanente, resolve, reject }])).catch(() => {})
    })
  }

  /** Whether the file's only writing turn is here. */
  isEscrevendo(): boolean {
    return this.emTransacao && this.erro === undefined
  }

  async confirma(): Promise<void> {
    this.exigeTransacao()
    await this.descarrega()
    await this.emSeguida(async () => {
      if (this.erro) throw this.erro
      if (this.emTransacao) await this.confirmaTransacao()
      this.desfeita = false
    })
  }

  async desfaz(): Promise<void> {
    this.exigeTransacao()
    this.esquece('A gravação foi desfeita.')
    await this.emSeguida(async () => {
      this.desfeita = true
      await this.desfazTransacao()
    })
  }

  /** Keeps what ran, unless something failed. What is still queued, or comes later, doesn't run. */
  async encerra(): Promise<void> {
    if (!this.transacional) return
    this.esquece(ENCERRADA)
    await this.emSeguida(async () => {
      this.encerrada = true
      const manter = this.emTransacao && !this.erro && !this.desfeita
      if (manter) await this.confirmaTransacao().finally(() => this.desfazTransacao())
      else await this.desfazTransacao()
    })
  }

  private async roda(instrucoes: Instrucao[]): Promise<void> {
    const escreve = instrucoes.some((instrucao) => instrucao.escreve)
    try {
      if (this.erro) throw this.erro
      if (escreve && this.encerrada) throw new ErroSQL(ENCERRADA)
      if (!escreve) await this.le(instrucoes)
      else if (this.transacional) await this.escreveNaTransacao(instrucoes)
      else await this.escreveAvulso(instrucoes)
    } catch (erro) {
      if (this.emTransacao || (this.transacional && escreve)) this.erro = erro
      // Those that ran have their result already.
      for (const instrucao of instrucoes) instrucao.reject(erro)
      throw erro
    }
  }

  /** Outside a transaction a read that fails leaves the others alone. */
  private async le(instrucoes: Instrucao[]): Promise<void> {
    let falha: ErroSQL | undefined
    let restantes = instrucoes
    while (restantes.length) {
      const andamento = await rodaInstrucoes(this.banco, restantes)
      entrega(andamento)
      const { feitos, erro, recusado } = andamento
      if (erro && this.emTransacao) throw erro
      recusado?.reject(erro)
      falha ??= erro
      restantes = restantes.filter((instrucao) => instrucao !== recusado && !feitos.has(instrucao))
    }
    if (falha) throw falha
  }

  private async escreveNaTransacao(instrucoes: Instrucao[]): Promise<void> {
    const inicia = !this.emTransacao
    if (inicia) await this.banco.pegaVez()
    this.emTransacao = true
    const andamento = await rodaInstrucoes(this.banco, instrucoes, inicia ? ['BEGIN'] : [])
    entrega(andamento)
    if (andamento.erro) throw andamento.erro
    this.permanentes.push(...instrucoes.filter((instrucao) => instrucao.permanente))
  }

  /** All or nothing; the results are given once it is committed. */
  private async escreveAvulso(instrucoes: Instrucao[]): Promise<void> {
    await this.banco.pegaVez()
    try {
      const [antes, depois] = instrucoes.length > 1 ? [['BEGIN'], ['COMMIT']] : []
      const andamento = await rodaInstrucoes(this.banco, instrucoes, antes, depois)
      if (andamento.erro) {
        if (await this.banco.emTransacao()) await this.comanda('ROLLBACK')
        throw andamento.erro
      }
      entrega(andamento)
    } finally {
      this.banco.passaVez()
    }
  }

  private async confirmaTransacao(): Promise<void> {
    try {
      await this.comanda('COMMIT')
    } catch (erro) {
      this.erro = erro
      throw erro
    }
    this.libera()
  }

  private async desfazTransacao(): Promise<void> {
    if (!this.emTransacao) {
      this.erro = undefined
      return
    }
    // A full disk, for one, has ended the transaction already.
    if (await this.banco.emTransacao()) await this.comanda('ROLLBACK')
    try {
      for (const { sql, valores } of this.permanentes) await this.comanda(sql, valores)
    } finally {
      this.libera()
    }
  }

  private libera(): void {
    this.permanentes = []
    this.erro = undefined
    this.emTransacao = false
    this.banco.passaVez()
  }

  private async comanda(sql: string, valores: Valor[] = []): Promise<void> {
    const [resposta] = await this.banco.lote([{ sql, valores }])
    if (resposta instanceof ErroSQL) throw resposta
  }

  private paraRelogio(): void {
    clearTimeout(this.relogio)
    this.relogio = undefined
  }

  private esquece(mensagem: string): void {
    this.paraRelogio()
    const erro = new ErroSQL(mensagem)
    for (const instrucao of this.espera.splice(0)) instrucao.reject(erro)
  }

  private exigeTransacao(): void {
    if (!this.transacional) throw new ErroSQL('A conexão não tem transação.')
  }

  /** One thing at a time on a handle, in the order of the calls, whatever became of the one before. */
  private emSeguida(acao: () => Promise<void>): Promise<void> {
    const feita = this.corrente.then(acao)
    this.corrente = feita.catch(() => {})
    return feita
  }
}

function entrega({ feitos }: Andamento): void {
  for (const [instrucao, resultado] of feitos) instrucao.resolve(resultado)
}
