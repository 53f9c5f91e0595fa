import { Falha } from '@/base/utils/Falha'
import type { Conexao } from './Conexao'
import type { DefinicaoEntidade } from './Definicao'
import { Entidade } from './Entidade'

const dicionarios = new Map<string, Map<string, Entidade>>()

/** The entities that each database file knows, by name. */
export const BaseDadosEntidade = {
  add(definicao: DefinicaoEntidade, conexao: Conexao): void {
    dicionario(conexao).set(definicao.nome, new Entidade(definicao))
  },

  /** An unknown name gives an empty descriptor, whose statements the database refuses. */
  get(nome: string, conexao: Conexao | undefined): Entidade {
    return dicionario(conexao).get(nome) ?? VAZIA
  },

  clear(conexao: Conexao): void {
    dicionario(conexao).clear()
  },

  /** Builds a descriptor without registering it. */
  create(definicao: DefinicaoEntidade): Entidade {
    return new Entidade(definicao)
  },

  isPossuiEntidade(nome: string, conexao: Conexao): boolean {
    return dicionario(conexao).has(nome)
  },

  getEntidadeNomes(conexao: Conexao): string[] {
    return [...dicionario(conexao).keys()]
  },
}

const VAZIA = new Entidade()

function dicionario(conexao: Conexao | undefined): Map<string, Entidade> {
  if (!conexao) throw new Falha('Não foi definido conexão')
  let entidades = dicionarios.get(conexao.name)
  if (!entidades) {
    entidades = new Map()
    dicionarios.set(conexao.name, entidades)
  }
  return entidades
}
