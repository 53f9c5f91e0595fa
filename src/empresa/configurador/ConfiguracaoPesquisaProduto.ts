import { guardaOpcao, leOpcoes } from '@/base/utils/registroGuardado'

export const PesquisaPalavra = {
  /** A word may match any word of a field. */
  TODAS: 1,
  /** Each word must be the beginning of a field. */
  PRIMEIRA: 2,
} as const

export interface OpcoesPesquisa {
  /** A member of `PesquisaPalavra`. */
  pesquisaPalavra: number
}

const PADROES: OpcoesPesquisa = { pesquisaPalavra: PesquisaPalavra.TODAS }

/** How the search bars match words, kept on the device under "ConfiguracaoPesquisa-" and the company's context. */
export const ConfiguracaoPesquisaProduto = {
  getConfiguracaoPesquisa(chave: string): OpcoesPesquisa {
    return leOpcoes(chave, PADROES)
  },

  saveConfiguracaoPesquisa<K extends keyof OpcoesPesquisa>(
    chave: string,
    configuracao: K,
    dado: OpcoesPesquisa[K],
  ): void {
    guardaOpcao(chave, PADROES, configuracao, dado)
  },
}
