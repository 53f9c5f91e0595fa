import type { PerfilLogado } from '@/base/sessao/Sessao'
import { Falha } from '@/base/utils/Falha'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'
import type { Entrada, RegistroBaixado } from './Processador'

const PAGE_SIZE = 500

/** Entities whose records the server puts into one answer. */
const ENTIDADES_SEM_PAGINACAO = [
  'ConfiguradorMobileListagem',
  'ConfiguradorMobileFormulario',
  'ContatoTelemarketingNovo',
]

export interface Baixa {
  /** The records page by page: the next page is on its way while the last one is being used. */
  paginas: AsyncIterable<RegistroBaixado[]>
  /** Keys that the server has deleted since the profile's last synchronisation, by entity, children first. */
  excluidos: Promise<[string, RegistroBaixado[]][]>
  /** Whoever gives up waits until nothing is on its way any more. */
  aguarda(): Promise<unknown>
}

/** Asks the server for an entity at once: on a phone the ways there and back take longer than the records. */
export function baixaEntidade(entrada: Entrada, perfil: PerfilLogado, desde?: string): Baixa {
  const { entidade } = entrada
  let pagina: Promise<Pagina> | undefined = isAplicaPaginacao(entidade).then((paginada) =>
    busca(entidade, paginada ? PAGE_SIZE : undefined),
  )
  const excluidos = buscaExcluidos(entrada, perfil)
  const aguarda = () => Promise.allSettled([pagina, excluidos])
  // Nobody asks for them before their turn, nor ever if another entity fails.
  void aguarda()
  return { paginas: paginas(), excluidos, aguarda }

  async function* paginas(): AsyncGenerator<RegistroBaixado[]> {
    while (pagina) {
      const { registros, proxima }: Pagina = await pagina
      pagina = proxima ? busca(proxima, PAGE_SIZE) : undefined
      void aguarda()
      yield registros
    }
  }

  async function busca(caminho: string, pageSize?: number): Promise<Pagina> {
    const { data } = await WebServiceBelvani.get(perfil, caminho, desde, pageSize)
    return { registros: exigeLista(data?.data ?? data), proxima: data?.links?.next }
  }
}

interface Pagina {
  registros: RegistroBaixado[]
  /** Where the next page is. */
  proxima?: string
}

async function buscaExcluidos(
  { entidade, importador }: Entrada,
  perfil: PerfilLogado,
): Promise<[string, RegistroBaixado[]][]> {
  const { dataUltimaSincronizacao } = perfil
  if (!dataUltimaSincronizacao || importador?.naoExecutaExclusao) return []
  const nomes = [...(importador?.entidadesFilhas ?? []), entidade]
  return Promise.all(
    nomes.map(async (nome) => {
      const { data } = await WebServiceBelvani.get(perfil, `${nome}/excluidos`, dataUltimaSincronizacao)
      return [nome, exigeLista(data)] satisfies [string, RegistroBaixado[]]
    }),
  )
}

/** Half an answer must not pass for an empty list. */
export function exigeLista<T = RegistroBaixado>(resposta: unknown): T[] {
  if (Array.isArray(resposta)) return resposta
  throw new Falha('A resposta do servidor veio incompleta.')
}

async function isAplicaPaginacao(entidade: string): Promise<boolean> {
  if (entidade === 'NotaFiscal') return Configuracoes.isModoIntegracaoNfPeriodo()
  return !ENTIDADES_SEM_PAGINACAO.includes(entidade)
}
