import { Loading } from '@/base/mensagem/Loading'
import type { PerfilLogado } from '@/base/sessao/Sessao'
import { Falha } from '@/base/utils/Falha'
import { BaseDados } from '@/dados/db/BaseDados'
import type { Conexao } from '@/dados/db/Conexao'
import { EntidadeStatus } from '@/dados/db/EntidadeStatus'
import { doServidor } from '@/dados/db/Entidades'
import { type Baixa, baixaEntidade } from './baixaEntidade'
import { excluiRegistros } from './excluiRegistros'
import { gravaRegistros } from './gravaRegistros'
import type { Entrada, Processador } from './Processador'

const { MODIFICADO, EXECUTA_TOTAL } = EntidadeStatus

/** Records that are made ready at a time: the page must go on answering. */
const TAMANHO_LOTE = 500

/** Entities that are on their way before their turn. */
const ADIANTADAS = 3

/** How many pages follow nobody knows: the bar slows down, but it never stands still. */
const PAGINAS_PREVISTAS = 10

/**
 * Brings the company's data into the profile's database, one entity after another.
 *
 * ```ts
 * const importador = Importador.create(perfil)
 * for (const nome of nomes) importador.add(catalogo.find(nome))
 * await importador.processa(conexao)
 * ```
 */
export const Importador = {
  create(perfil: PerfilLogado, montaMensagemLoading: (entrada: Entrada) => string = mensagemPadrao): Importacao {
    return new Importacao(perfil, montaMensagemLoading)
  },
}

export class Importacao {
  private readonly entradas: Entrada[] = []

  constructor(
    readonly perfil: PerfilLogado,
    readonly montaMensagemLoading: (entrada: Entrada) => string,
  ) {}

  /** Nothing given, nothing added. */
  add(entrada?: Entrada): void {
    if (entrada) this.entradas.push(entrada)
  }

  addKnd(entidade: string, entidadeExibicao: string, importador?: Processador): void {
    this.add({ entidade, entidadeExibicao, importador })
  }

  /**
   * Writes on the caller's transaction handle and ends at the first failure; commit, rollback and messages are the
   * caller's, who has also lent the handle to the settings.
   */
  async processa(conexao: Conexao): Promise<void> {
    const situacoes = await buscaSituacoes(conexao)
    for await (const [entrada, baixa] of this.baixas(situacoes)) {
      Loading.exibeLoading(this.montaMensagemLoading(entrada))
      if (situacoes.get(entrada.entidade) === EXECUTA_TOTAL) await esvazia(entrada.entidade, conexao)
      await this.importa(entrada, baixa, conexao)
    }
    const conclusoes = new Set(this.entradas.map(({ importador }) => importador?.aoConcluir))
    for (const aoConcluir of conclusoes) await aoConcluir?.(conexao)
  }

  /** The entities in order, each with what the server sends of it; the next ones are on their way meanwhile. */
  private async *baixas(situacoes: Map<unknown, unknown>): AsyncGenerator<[Entrada, Baixa]> {
    const emCurso: Baixa[] = []
    let pedidas = 0
    try {
      for (const [i, entrada] of this.entradas.entries()) {
        for (const proxima of this.entradas.slice(pedidas, i + 1 + ADIANTADAS)) {
          emCurso.push(this.baixa(proxima, situacoes.get(proxima.entidade)))
          pedidas++
        }
        yield [entrada, emCurso[0] as Baixa]
        emCurso.shift()
      }
    } finally {
      await Promise.all(emCurso.map((baixa) => baixa.aguarda()))
    }
  }

  private baixa(entrada: Entrada, situacao: unknown): Baixa {
    if (situacao === undefined) throw new Falha('Busca da entidade em processamento')
    // Orders are asked for by a phone without any, and then come all the same.
    const total = (situacao === MODIFICADO || situacao === EXECUTA_TOTAL) && entrada.entidade !== 'Pedido'
    return baixaEntidade(entrada, this.perfil, total ? undefined : this.perfil.dataUltimaSincronizacao)
  }

  private async importa({ entidade, importador = {} }: Entrada, baixa: Baixa, conexao: Conexao): Promise<void> {
    const { idRepresentante } = this.perfil
    let paginas = 0
    for await (const pagina of baixa.paginas) {
      Loading.registroProcessadoTotal(++paginas + PAGINAS_PREVISTAS)
      Loading.registroProcessado(paginas)
      for (let i = 0; i < pagina.length; i += TAMANHO_LOTE) {
        const lote = pagina.slice(i, i + TAMANHO_LOTE)
        const registros = (await importador.antesGravar?.(lote, conexao)) ?? lote
        for (const registro of registros) registro.idRepresentanteKnd = idRepresentante
        await gravaRegistros(entidade, importador, registros, conexao)
      }
    }
    await importador.depoisGravar?.(conexao)
    for (const [nome, chaves] of await baixa.excluidos) {
      if (chaves.length) await excluiRegistros(nome, importador, chaves, conexao)
    }
  }
}

/** What the dictionary asks of the next import, by entity: an `EntidadeStatus`. */
async function buscaSituacoes(conexao: Conexao): Promise<Map<unknown, unknown>> {
  const linhas = await BaseDados.execute('SELECT Nome, Status FROM Entidade', [], conexao)
  return new Map(linhas.map(({ Nome, Status }) => [Nome, Status]))
}

/** Once for the whole transaction: the supervised representatives' imports follow the profile's own. */
async function esvazia(entidade: string, conexao: Conexao): Promise<void> {
  await Promise.all([BaseDados.excluirAll(doServidor(entidade), undefined, conexao), BaseDados.flushBash(conexao)])
  await BaseDados.execute('UPDATE Entidade SET Status = ? WHERE Nome = ?', [MODIFICADO, entidade], conexao)
}

function mensagemPadrao({ entidadeExibicao }: Entrada): string {
  return `Sincronizando...<br/><br/>${entidadeExibicao}`
}
