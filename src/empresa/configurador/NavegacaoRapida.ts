import { BaseDadosFiltro, type Filtro, FiltroCondicao, FiltroOperacao } from '@/dados/db/BaseDadosFiltro'
import { ConfiguracoesPerfil } from '@/empresa/configuracoes/ConfiguracoesPerfil'
import { type OpcoesPesquisa, PesquisaPalavra } from './ConfiguracaoPesquisaProduto'

/** A search as the search bars hand it over. */
export interface Pesquisa {
  /** The text typed. */
  filtro: string
  /** Columns to search, with their tables: `Produto.Descricao`. */
  campos: string[]
  configuracao: OpcoesPesquisa
}

type Condicao = typeof FiltroCondicao.CONTEM | typeof FiltroCondicao.CONTEM_INICIO

/** The company's setting; anywhere in the field until it was read. */
let condicao: Condicao = FiltroCondicao.CONTEM

/** Filters of the word-by-word search. The filter given is never changed. */
export const NavegacaoRapida = {
  /** Adds to a copy of the filter: every word of the text stands in one of the columns. */
  getFiltro(filtro: Filtro | undefined, { filtro: texto, campos, configuracao }: Pesquisa): Filtro {
    const novo = BaseDadosFiltro.create(filtro)
    if (!texto?.trim() || !campos.length) return novo
    const primeira = configuracao?.pesquisaPalavra === PesquisaPalavra.PRIMEIRA
    for (const palavra of texto.trim().split(/ +/)) {
      novo.beginExpression()
      const termo = primeira ? FiltroCondicao.CONTEM_INICIO_PRIMEIRA_PALAVRA : condicao
      for (const campo of campos) {
        for (const escrita of escritas(palavra)) {
          novo.addFiltro(campo, termo, escrita).addOperacao(FiltroOperacao.OR)
          if (termo === FiltroCondicao.CONTEM_INICIO) {
            novo.addFiltro(campo, termo, `% ${escrita}`).addOperacao(FiltroOperacao.OR)
          }
        }
      }
      novo.endExpression().addOperacao(FiltroOperacao.AND)
    }
    return novo
  },

  getFiltroLimite(filtro: Filtro | undefined, limite: number): Filtro {
    return BaseDadosFiltro.create(filtro).setLimit(limite)
  },

  /** Whether a word must begin a word of the field, as the company's settings say. */
  carregaCondicaoFiltro(isContemInicio: boolean): void {
    condicao = isContemInicio ? FiltroCondicao.CONTEM_INICIO : FiltroCondicao.CONTEM
  },
}

const ACENTUADA = /[^\p{ASCII}]/u

/**
 * SQLite takes "A" for "a" but not "Ç" for "ç". So a word with accents is also sought in small letters, in capitals and,
 * where the accent comes first, with a capital in front.
 */
function escritas(palavra: string): string[] {
  if (!ACENTUADA.test(palavra)) return [palavra]
  const minuscula = palavra.toLowerCase()
  const [primeira = ''] = minuscula
  const escritas = [minuscula, palavra.toUpperCase()]
  if (ACENTUADA.test(primeira)) escritas.push(primeira.toUpperCase() + minuscula.slice(primeira.length))
  return [...new Set(escritas)]
}

ConfiguracoesPerfil.acompanhaPesquisa(NavegacaoRapida.carregaCondicaoFiltro)
