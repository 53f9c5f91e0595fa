/** The requests for an entity: its records page by page, and its deletions. */
import type { PerfilLogado } from '@/base/sessao/Sessao'
import type { Conexao } from '@/dados/db/Conexao'
import { Configuracoes } from '@/empresa/configuracoes/Configuracoes'
import { WebServiceBelvani } from '@/empresa/integracao/WebServiceBelvani'
import type { Entrada, RegistroBaixado } from './Processador'
import { recebeRegistros, respostaIncompleta } from './recebeRegistros'

const PAGE_SIZE = 500

/** Entities whose records the server puts into one answer. */
const ENTIDADES_SEM_PAGINACAO = [
  'ConfiguradorMobileListagem',
  'ConfiguradorMobileFormulario',
  'ContatoTelemarketingNovo',
]

interface Pagina {
  registros: RegistroBaixado[]
  /** Where the next page is. */
  proxima?: string
}

/** The next page is on its way while the last one is being used. */
export async function* baixaEntidade(
  { entidade, importador }: Entrada,
  perfil: PerfilLogado,
  desde: string | undefined,
  conexao: Conexao,
): AsyncGenerator<RegistroBaixado[]> {
  const pedidas = new Set<string>()
  let pagina: Promise<Pagina> | undefined = busca(entidade, (await isAplicaPaginacao(entidade)) ? PAGE_SIZE : undefined)
  try {
    while (pagina) {
      const { registros, proxima }: Pagina = await pagina
      pagina = proxima ? busca(proxima, PAGE_SIZE) : undefined
      // Its failure is met in the next round.
      pagina?.catch(() => {})
      yield registros
    }
  } finally {
    // A run that has failed leaves no request behind.
    await pagina?.catch(() => {})
  }

  async function busca(caminho: unknown, pageSize?: number): Promise<Pagina> {
    // A link that comes again would never end.
    if (typeof caminho !== 'string' || pedidas.has(caminho)) throw respostaIncompleta()
    pedidas.add(caminho)
    const { data } = await WebServiceBelvani.getDados(perfil, caminho, desde, pageSize)
    const registros = recebeRegistros(entidade, data?.data ?? data, conexao, importador?.entidadesFilhas)
    return { registros, proxima: data?.links?.next }
  }
}

/** Keys that the server has deleted since the profile's last synchronisation. */
export async function baixaExcluidos(
  entidade: string,
  perfil: PerfilLogado,
  conexao: Conexao,
): Promise<RegistroBaixado[]> {
  const { data } = await WebServiceBelvani.getDados(perfil, `${entidade}/excluidos`, perfil.dataUltimaSincronizacao)
  return recebeRegistros(entidade, data, conexao)
}

async function isAplicaPaginacao(entidade: string): Promise<boolean> {
  if (entidade === 'NotaFiscal') return Configuracoes.isModoIntegracaoNfPeriodo()
  return !ENTIDADES_SEM_PAGINACAO.includes(entidade)
}
