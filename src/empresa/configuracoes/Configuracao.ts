/** What this phone remembers from one run to the next and no database holds. */
import type { PerfilLogado } from '@/base/sessao/Sessao'
import { guarda, leGuardado } from '@/base/utils/registroGuardado'

const CHAVE = 'Configuracao'

type DonoImagens = Pick<PerfilLogado, 'contexto' | 'usuario'>
export type EntidadeComImagens = 'Produto' | 'Combinacao'

interface Dados {
  ultimoPerfilLogado?: number
  /** By the profile's context and user, as its database is: another login of this phone has pictures of its own. */
  imagens?: Record<string, Partial<Record<EntidadeComImagens, number>>>
}

export const Configuracao = {
  /** `idPerfil` of the profile opened last. */
  getUltimoPerfilLogado(): number | undefined {
    return le().ultimoPerfilLogado
  },

  setUltimoPerfilLogado(idPerfil: number | undefined): void {
    guarda(CHAVE, { ...le(), ultimoPerfilLogado: idPerfil })
  },

  /** Where the download of pictures goes on; 0 or nothing means from the start. */
  getSequenciaUltimaTentativaSincronizacaoImagens(
    perfil: DonoImagens,
    entidade: EntidadeComImagens,
  ): number | undefined {
    return le().imagens?.[chaveImagens(perfil)]?.[entidade]
  },

  setSequenciaUltimaTentativaSincronizacaoImagens(
    perfil: DonoImagens,
    entidade: EntidadeComImagens,
    sequencia: number,
  ): void {
    const dados = le()
    const chave = chaveImagens(perfil)
    const posicoes = { ...dados.imagens?.[chave], [entidade]: sequencia }
    guarda(CHAVE, { ...dados, imagens: { ...dados.imagens, [chave]: posicoes } })
  },

  /** The next download of pictures begins at the start. */
  limpaSequenciasImagens(perfil: DonoImagens): void {
    const dados = le()
    guarda(CHAVE, { ...dados, imagens: { ...dados.imagens, [chaveImagens(perfil)]: {} } })
  },
}

function chaveImagens({ contexto, usuario }: DonoImagens): string {
  return `${contexto}/${usuario}`
}

function le(): Dados {
  return leGuardado<Dados>(CHAVE) ?? {}
}
