import { Loading } from '@/base/mensagem/Loading'
import type { PerfilLogado } from '@/base/sessao/Sessao'
import { Falha } from '@/base/utils/Falha'
import { BaseDados } from '@/dados/db/BaseDados'
import { BaseDadosEntidade } from '@/dados/db/BaseDadosEntidade'
import type { Conexao } from '@/dados/db/Conexao'
import { EntidadeStatus } from '@/dados/db/EntidadeStatus'
import { doServidor } from '@/dados/db/Entidades'
import { baixaEntidade, baixaExcluidos } from './baixaEntidade'
import { excluiRegistros } from './excluiRegistros'
import { gravaRegistros } from './gravaRegistros'
import type { Entrada, Processador, RegistroBaixado } from './Processador'

const { MODIFICADO, EXECUTA_TOTAL } = EntidadeStatus

/** Records that are made ready at a time: the page must go on answering. */
const TAMANHO_LOTE = 500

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
    for (const pedida of this.entradas) {
      const entrada = semFilhasAusentes(pedida, conexao)
      const { entidade, importador } = entrada
      if (!BaseDadosEntidade.isPossuiEntidade(entidade, conexao)) continue
      Loading.exibeLoading(this.montaMensagemLoading(entrada))
      const situacao = situacoes.get(entidade)
      if (situacao === undefined) throw new Falha('Busca da entidade em processamento')
      if (situacao === EXECUTA_TOTAL) await esvazia(entrada, conexao)
      // Orders are asked for by a phone without any, and then come all the same.
      const total = (situacao === MODIFICADO || situacao === EXECUTA_TOTAL) && entidade !== 'Pedido'
      const desde = total || importador?.semData ? undefined : this.perfil.dataUltimaSincronizacao
      await this.importa(entrada, desde, conexao)
    }
    const conclusoes = new Set(this.entradas.map(({ importador }) => importador?.aoConcluir))
    for (const aoConcluir of conclusoes) await aoConcluir?.(conexao)
  }

  private async importa(entrada: Entrada, desde: string | undefined, conexao: Conexao): Promise<void> {
    const { entidade, importador = {} } = entrada
    const { idRepresentante } = this.perfil
    let paginas = 0
    for await (const recebidos of baixaEntidade(entrada, this.perfil, desde, conexao)) {
      const pagina = semRepetidos(entidade, recebidos, conexao)
      Loading.registroProcessadoTotal(++paginas + PAGINAS_PREVISTAS)
      Loading.registroProcessado(paginas)
      for (let i = 0; i < pagina.length; i += TAMANHO_LOTE) {
        const lote = pagina.slice(i, i + TAMANHO_LOTE)
        const registros = (await importador.antesGravar?.(lote, conexao)) ?? lote
        for (const registro of registros) registro.idRepresentanteKnd = idRepresentante
        await gravaRegistros(entidade, importador, registros, conexao)
      }
    }
    Loading.registroProcessadoTotal(paginas)
    Loading.registroProcessado(paginas)
    await importador.depoisGravar?.(conexao)
    if (!this.perfil.dataUltimaSincronizacao || importador.naoExecutaExclusao) return
    for (const nome of [...(importador.entidadesFilhas ?? []), entidade]) {
      const chaves = await baixaExcluidos(nome, this.perfil, conexao)
      if (chaves.length) await excluiRegistros(nome, importador, chaves, conexao)
    }
  }
}

/** Without the child entities that the company's dictionary lacks, or that don't name their parent any more. */
export function semFilhasAusentes({ importador = {}, ...entrada }: Entrada, conexao: Conexao): Entrada {
  const { entidadesFilhas, chaveFilhas = [] } = importador
  const presentes = entidadesFilhas?.filter((filha) => {
    const info = BaseDadosEntidade.get(filha, conexao)
    return chaveFilhas.every((campo) => info.getColunaNomeVariavel(campo))
  })
  return { ...entrada, importador: { ...importador, entidadesFilhas: presentes } }
}

/** The last record of each server id, where the phone gives numbers of its own: each record would get another one. */
function semRepetidos(entidade: string, registros: RegistroBaixado[], conexao: Conexao): RegistroBaixado[] {
  const { colunas, chaveNumerada } = BaseDadosEntidade.get(entidade, conexao)
  const campo = colunas[chaveNumerada]?.variavel
  if (!campo) return registros
  return [...new Map(registros.map((registro) => [Number(registro[campo]) || registro, registro])).values()]
}

/** What the dictionary asks of the next import, by entity: an `EntidadeStatus`. */
async function buscaSituacoes(conexao: Conexao): Promise<Map<unknown, unknown>> {
  const linhas = await BaseDados.execute('SELECT Nome, Status FROM Entidade', [], conexao)
  return new Map(linhas.map(({ Nome, Status }) => [Nome, Status]))
}

/** Once for the whole transaction: the supervised representatives' imports follow the profile's own. */
async function esvazia({ entidade, importador }: Entrada, conexao: Conexao): Promise<void> {
  const exclusao = BaseDados.excluirAll(doServidor(entidade), importador?.filtroEsvaziar, conexao)
  await Promise.all([exclusao, BaseDados.flushBash(conexao)])
  await BaseDados.execute('UPDATE Entidade SET Status = ? WHERE Nome = ?', [MODIFICADO, entidade], conexao)
}

function mensagemPadrao({ entidadeExibicao }: Entrada): string {
  return `Sincronizando...<br/><br/>${entidadeExibicao}`
}
