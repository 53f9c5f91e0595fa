import { Configuracoes } from '@/modulos/configuracoes/Configuracoes'
import { WebServiceBelvani } from '@/modulos/integracao/WebServiceBelvani'
import type { PerfilLogado } from '@/modulos/sessao/Sessao'
import { Falha } from '@/modulos/utils/Falha'
import type { Registro } from './Processador'

const PAGE_SIZE = 500

/** Entities whose records the server puts into one answer. */
const ENTIDADES_SEM_PAGINACAO = [
  'ConfiguradorMobileListagem',
  'ConfiguradorMobileFormulario',
  'ContatoTelemarketingNovo',
]

/** The records of an entity, page by page. The next page is on its way while the last one is being used. */
export async function* baixaPaginas(
  perfil: PerfilLogado,
  entidade: string,
  desde?: Date | string,
): AsyncGenerator<Registro[]> {
  let pagina: Promise<Pagina> | undefined = busca(entidade, (await isAplicaPaginacao(entidade)) ? PAGE_SIZE : undefined)
  while (pagina) {
    const { registros, proxima }: Pagina = await pagina
    pagina = proxima ? busca(proxima, PAGE_SIZE) : undefined
    // Whoever uses the records may fail first and never ask for it.
    pagina?.catch(() => {})
    yield registros
  }

  async function busca(caminho: string, pageSize?: number): Promise<Pagina> {
    const { data } = await WebServiceBelvani.get(perfil, caminho, desde, pageSize)
    return { registros: exigeLista(data?.data ?? data), proxima: data?.links?.next }
  }
}

interface Pagina {
  registros: Registro[]
  /** Where the next page is. */
  proxima?: string
}

/** Half an answer must not pass for an empty list. */
export function exigeLista(resposta: unknown): Registro[] {
  if (Array.isArray(resposta)) return resposta
  throw new Falha('A resposta do servidor veio incompleta.')
}

async function isAplicaPaginacao(entidade: string): Promise<boolean> {
  if (entidade === 'NotaFiscal') return Configuracoes.isModoIntegracaoNfPeriodo()
  return !ENTIDADES_SEM_PAGINACAO.includes(entidade)
}
